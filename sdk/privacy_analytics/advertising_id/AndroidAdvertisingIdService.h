#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"

namespace Quorvane::AdvertisingId::Android {

/// Asks the phone each time.
class AndroidAdvertisingIdService : public CoreService<IAdvertisingIdService> {
public:
    engine::Task<AdvertisingIdInfo> GetAdvertisingIdInfoAsync() override;
    Privacy::ConsentStatus GetCachedConsentStatus() const override { return cached.ConsentStatus; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    AdvertisingIdInfo cached;
};

}  // namespace Quorvane::AdvertisingId::Android
