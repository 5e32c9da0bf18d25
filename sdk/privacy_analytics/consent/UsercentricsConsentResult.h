#pragma once
#include <string_view>

#include "sdk/privacy_analytics/consent/ConsentViewResult.h"

namespace Quorvane::Privacy::Usercentrics {

struct UsercentricsConsent {
    std::string templateId;  ///< of one data-processing service
    bool status = false;     ///< accepted
};

/// The consent platform's answer, as it sends it.
struct UsercentricsConsentResult {
    std::optional<std::vector<UsercentricsConsent>> consents = std::vector<UsercentricsConsent>();
    bool shouldCollectConsent = false;  ///< the platform still wants an answer

    /// Throws for anything but such an answer.
    static UsercentricsConsentResult FromResponseJsonString(std::string_view text);
    ConsentViewResult ToConsentViewResult() const;
};

}  // namespace Quorvane::Privacy::Usercentrics
