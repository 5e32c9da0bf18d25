#include "sdk/ads/google/GoogleMobileAdsService.h"

#include "engine/core/Describe.h"
#include "engine/outside/MobileAds.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::GoogleMobileAds {

void GoogleMobileAdsService::OnInitialize() {
    MobileAds::Start([self = Ref(this)] {
        googleMobileAdsSdkInitialized = true;
        if (self) self->GoogleMobileAdsInitialized.Raise();
    });
}

void GoogleMobileAdsService::OpenAdInspector() {
    MobileAds::OpenInspector([](std::optional<std::string> error) {
        if (error) Log::WarningFormat("Ad Inspector not displayed due to {0}.", *error);
    });
}

DESCRIBE(GoogleMobileAdsService, ICoreService) {
    MARK(RequiredServicesAttribute{"Quorvane.Privacy.IConsentService"});
}

}  // namespace Quorvane::GoogleMobileAds

namespace Quorvane::GoogleMobileAdsNative {

using GoogleMobileAds::GoogleMobileAdsService;

void GoogleImmersiveInGameAdsService::OnInitialize() {
    if (GoogleMobileAdsService::GoogleMobileAdsSdkInitialized()) return StartImmersive();
    if (auto* ads = Core::GetService<GoogleMobileAdsService>())
        ads->GoogleMobileAdsInitialized.Subscribe(this, &GoogleImmersiveInGameAdsService::StartImmersive);
}

void GoogleImmersiveInGameAdsService::StartImmersive() {
    MobileAds::StartImmersive([self = Ref(this)] {
        if (self) self->GoogleInGameAdsInitialized.Raise();
    });
}

DESCRIBE(GoogleImmersiveInGameAdsService, ICoreService) {
    MARK(RequiredServicesAttribute{"Quorvane.GoogleMobileAds.GoogleMobileAdsService"});
}

}  // namespace Quorvane::GoogleMobileAdsNative
