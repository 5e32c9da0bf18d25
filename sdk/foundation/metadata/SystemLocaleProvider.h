#pragma once
#include <string>

#include "engine/core/Static.h"
#include "engine/text/Locale.h"

namespace Quorvane::Metadata {

/// The language and region of the phone's system, read once when the app loads.
class SystemLocaleProvider {
public:
    /// The invariant one until then.
    static const engine::Locale& CultureInfo();
    /// Two capital letters; may be empty.
    static std::string RegionInfo();

    static void Initialize();

private:
    static inline engine::Static<const engine::Locale*> cultureInfo = nullptr;
    static inline engine::Static<std::string> regionInfo;
};

}  // namespace Quorvane::Metadata
