#pragma once
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/consent/Consent.h"

namespace Quorvane::AdvertisingId {

struct AdvertisingIdInfo {
    bool IsSupported = false;
    std::string Id;
    Privacy::ConsentStatus ConsentStatus = Privacy::ConsentStatus::Unknown;  ///< granted: ads may be tracked
    std::string ErrorMessage;
};

/// The phone's identifier for advertisers.
class IAdvertisingIdService : public ICoreService {
public:
    engine::Event<Privacy::ConsentStatus> ConsentStatusChanged;

    virtual engine::Task<AdvertisingIdInfo> GetAdvertisingIdInfoAsync() = 0;
    virtual Privacy::ConsentStatus GetCachedConsentStatus() const = 0;
};

}  // namespace Quorvane::AdvertisingId
