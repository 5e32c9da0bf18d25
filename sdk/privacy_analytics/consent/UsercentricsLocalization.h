#pragma once
#include <optional>

#include "engine/core/Static.h"
#include "engine/core/Task.h"
#include "sdk/privacy_analytics/consent/UsercentricsLocalizationResult.h"

namespace Quorvane::Privacy::Usercentrics {

/// Where the user is, as the consent platform sees it.
class UsercentricsLocalization {
public:
    /// The first answer, also an error, holds for the whole run. A second question during the first fails.
    static engine::Task<UsercentricsLocalizationResult> GetCountryAndRegion();

private:
    static inline engine::Static<std::optional<engine::Task<UsercentricsLocalizationResult>>> lookup;
};

}  // namespace Quorvane::Privacy::Usercentrics
