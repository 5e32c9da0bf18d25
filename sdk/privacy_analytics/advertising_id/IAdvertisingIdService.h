#pragma once
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/advertising_id/AdvertisingIdInfo.h"

namespace Quorvane::AdvertisingId {

/// The phone's identifier for advertisers.
class IAdvertisingIdService : public ICoreService {
public:
    engine::Event<Privacy::ConsentStatus> ConsentStatusChanged;

    /// Asks the phone, or joins a question under way.
    virtual engine::Task<AdvertisingIdInfo> GetAdvertisingIdInfoAsync() = 0;
    /// `Unknown` before the first answer.
    virtual Privacy::ConsentStatus GetCachedConsentStatus() const = 0;
};

}  // namespace Quorvane::AdvertisingId
