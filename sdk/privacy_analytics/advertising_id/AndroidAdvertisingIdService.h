/*
 * Supplies the Android half of the advertising identifier: the base class decides when to fetch,
 * and this one calls Java and reports back.
 */
#pragma once
#include "sdk/privacy_analytics/advertising_id/AdvertisingIdService.h"

namespace Quorvane::AdvertisingId::Android {

class AndroidAdvertisingIdService : public AdvertisingIdService {
protected:
    void FetchAdvertisingIdInfo() override;

private:
    void AdvertisingIdInfoReceived(bool isLimitAdTrackingEnabled, const std::string& id,
                                   const std::string& errorMessage);
};

}  // namespace Quorvane::AdvertisingId::Android
