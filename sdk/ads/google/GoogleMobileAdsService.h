#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::GoogleMobileAds {

/// Starts the network behind the ads inside the game's world.
class GoogleMobileAdsService : public CoreService<> {
public:
    engine::Event<> GoogleMobileAdsInitialized;

    static bool GoogleMobileAdsSdkInitialized() { return googleMobileAdsSdkInitialized; }
    void OpenAdInspector();

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    static inline engine::Static<bool> googleMobileAdsSdkInitialized = false;
};

}  // namespace Quorvane::GoogleMobileAds

namespace Quorvane::GoogleMobileAdsNative {

/// Starts that network's pictures in the world.
class GoogleImmersiveInGameAdsService : public CoreService<> {
public:
    engine::Event<> GoogleInGameAdsInitialized;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    void StartImmersive();
};

}  // namespace Quorvane::GoogleMobileAdsNative
