#pragma once
#include <string>

#include "sdk/privacy_analytics/consent/ConsentStatus.h"

namespace Quorvane::AdvertisingId {

struct AdvertisingIdInfo {
    bool IsSupported = false;
    std::string Id;
    Privacy::ConsentStatus ConsentStatus = Privacy::ConsentStatus::Unknown;  ///< granted: ads may be tracked
    std::string ErrorMessage;                                                ///< empty when there was none
};

}  // namespace Quorvane::AdvertisingId
