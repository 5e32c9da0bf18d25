#pragma once
#include "sdk/ads/google/GoogleMobileAdsService.h"

namespace Quorvane::GoogleMobileAdsNative {

/// Starts the network's pictures in the game's world as soon as the network runs; the service itself starts at once.
class GoogleImmersiveInGameAdsService : public ICoreService, public engine::Object {
public:
    engine::Event<> GoogleInGameAdsInitialized;

    static bool GoogleImmersiveInGameAdsSdkInitialized() { return googleImmersiveInGameAdsSdkInitialized; }

    bool IsInitialized() const override { return isInitialized; }
    void Initialize() override;
    void Deinitialize() override;

private:
    void StartImmersive();

    engine::Ref<GoogleMobileAds::GoogleMobileAdsService> googleMobileAdsService;
    bool isInitialized = false;

    static inline engine::Static<bool> googleImmersiveInGameAdsSdkInitialized = false;
};

}  // namespace Quorvane::GoogleMobileAdsNative
