#pragma once
#include "sdk/privacy_analytics/attribution/IAttributionService.h"

namespace Quorvane::Attribution::AppsFlyer {

/// What the provider says about the link that the app was opened by.
struct DeepLinkResult {
    DeepLinkStatus status = DeepLinkStatus::Error;
    IAttributionService::Data deepLink;  ///< of a found one
    std::string error;                   ///< "TIMEOUT", "NETWORK", "HTTP_STATUS_CODE" or "UNEXPECTED"

    /// Of `{"status":"FOUND","deepLink":{...}}`, `{"status":"NOT_FOUND"}` or `{"status":"ERROR","error":"NETWORK"}`.
    /// Anything else is an unexpected error.
    static DeepLinkResult Read(const std::string& response);
};

}  // namespace Quorvane::Attribution::AppsFlyer
