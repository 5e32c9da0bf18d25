/*
 * Starts the immersive ads on top of the mobile ads SDK. Initialize begins at once if that SDK
 * runs, else it waits for GoogleMobileAdsInitialized; both ways lead to StartImmersive. The static
 * flag outlasts the service, so a later instance finds the work done and neither starts it again
 * nor raises the event.
 */
#include "sdk/ads/google/GoogleImmersiveInGameAdsService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::GoogleMobileAdsNative {

using GoogleMobileAds::GoogleMobileAdsService;

void GoogleImmersiveInGameAdsService::Initialize() {
    isInitialized = true;
    if (googleImmersiveInGameAdsSdkInitialized)
        return Log::Info("Google Immersive In Game Ads SDK is already initialized.");
    googleMobileAdsService = Core::GetService<GoogleMobileAdsService>();
    if (GoogleMobileAdsService::GoogleMobileAdsSdkInitialized()) return StartImmersive();
    if (googleMobileAdsService)
        googleMobileAdsService->GoogleMobileAdsInitialized.Subscribe(this,
                                                                     &GoogleImmersiveInGameAdsService::StartImmersive);
}

void GoogleImmersiveInGameAdsService::Deinitialize() {
    if (googleMobileAdsService)
        googleMobileAdsService->GoogleMobileAdsInitialized.Unsubscribe(
            this, &GoogleImmersiveInGameAdsService::StartImmersive);
    isInitialized = false;
}

void GoogleImmersiveInGameAdsService::StartImmersive() {
    // Unsubscribing first keeps a later raise from starting it twice; after a direct call from
    // Initialize there is no subscription to remove.
    if (googleMobileAdsService)
        googleMobileAdsService->GoogleMobileAdsInitialized.Unsubscribe(
            this, &GoogleImmersiveInGameAdsService::StartImmersive);
    // The service may be gone when the answer comes, so the Ref is tested before the event, while
    // the static flag is set either way.
    engine::MobileAds::StartImmersive([self = engine::Ref(this)] {
        Log::Info("Google Immersive In Game Ads initialized successfully.");
        if (self) self->GoogleInGameAdsInitialized.Raise();
        googleImmersiveInGameAdsSdkInitialized = true;
    });
}

DESCRIBE(GoogleImmersiveInGameAdsService, ICoreService) {
    MARK(RequiredServicesAttribute{"Quorvane.GoogleMobileAds.GoogleMobileAdsService"});
}

}  // namespace Quorvane::GoogleMobileAdsNative
