#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"

namespace Quorvane::AdvertisingId {

/// Asks the phone each time; whoever asks meanwhile gets the same answer. Main thread only.
class AdvertisingIdService : public CoreService<IAdvertisingIdService> {
public:
    engine::Task<AdvertisingIdInfo> GetAdvertisingIdInfoAsync() override;
    Privacy::ConsentStatus GetCachedConsentStatus() const override;

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

    /// Starts the question; `OnAdvertisingIdInfoReceived` gets the answer.
    virtual void FetchAdvertisingIdInfo() = 0;
    void OnAdvertisingIdInfoReceived(const AdvertisingIdInfo& info);

private:
    std::optional<engine::Completion<AdvertisingIdInfo>> awaitedAnswer;
    std::optional<AdvertisingIdInfo> cachedAdvertisingIdInfo;  // the last one that changed the status
};

}  // namespace Quorvane::AdvertisingId
