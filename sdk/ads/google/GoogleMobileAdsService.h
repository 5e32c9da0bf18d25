#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/outside/MobileAds.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

namespace Quorvane::GoogleMobileAds {

/// Starts the network behind the ads inside the game's world, once the player's choice about it is known.
/// The network runs until the app ends.
class GoogleMobileAdsService : public ICoreService, public engine::Object {
public:
    /// The network's entry in the consent platform.
    static constexpr const char* AdMobUsercentricsServiceId = "r7rvuoyDz";

    engine::Event<> GoogleMobileAdsInitialized;

    static bool GoogleMobileAdsSdkInitialized() { return googleMobileAdsSdkInitialized; }

    /// Only when the network runs or is switched off.
    bool IsInitialized() const override { return isInitialized; }
    void Initialize() override;
    void Deinitialize() override;
    void OpenAdInspector();

private:
    void FollowConsent();
    void ConsentChanged(Privacy::ConsentType kind);
    void ManageConsent();
    /// Whether the network may start.
    bool ApplyConsent();
    void StartSdk();
    static void SdkStarted();

    engine::Ref<Privacy::IConsentService> consentService;
    bool isInitialized = false;

    static inline engine::Static<bool> googleMobileAdsSdkInitializationInProgress = false,
                                       googleMobileAdsSdkInitialized = false;
};

}  // namespace Quorvane::GoogleMobileAds
