/*
 * Starts the mobile ads SDK once consent allows it. Initialize prepares the test devices and goes
 * on to FollowConsent, which applies the present choice and then listens for changes. ApplyConsent
 * decides between starting and waiting, and StartSdk ends in SdkStarted. The two static flags
 * belong to the app's run and not to one service, so a new service can join a start that is under
 * way or finished.
 */
#include "sdk/ads/google/GoogleMobileAdsService.h"

#include "engine/core/Describe.h"
#include "sdk/ads/google/GoogleMobileAdsConfigNode.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using engine::MobileAds;
using engine::MobileAdsConfig;
using Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;

namespace Quorvane::GoogleMobileAds {

void GoogleMobileAdsService::Initialize() {
    if (googleMobileAdsSdkInitialized) {
        Log::Info("Google Mobile Ads SDK is already initialized.");
        isInitialized = true;
        // The SDK needs no second start, but this service must still carry later consent changes
        // into the SDK's settings.
        return FollowConsent();
    }
    const auto node = Core::Config()->GetConfigNode<GoogleMobileAdsConfigNode>(GoogleMobileAdsConfigNode::ConfigKey);
    if (node->disableService) {
        Log::Info("GoogleMobileAds Service is disabled.");
        // A disabled service counts as initialized, although it starts nothing and raises no
        // event.
        isInitialized = true;
        return;
    }
    if (node->registerTestDevices) {
        // Builds on the present settings, because a fresh object would lack what was set before,
        // such as the personalization.
        MobileAdsConfig config = MobileAds::Config().value_or(MobileAdsConfig());
        config.testDevices = node->testAndroidDevices;
        MobileAds::SetConfig(config);
    }
    FollowConsent();
}

void GoogleMobileAdsService::FollowConsent() {
    consentService = Core::GetService<Privacy::IConsentService>();
    if (!consentService) return Log::Error("Consent service is not available.");
    // A choice made before this point may bring no further event, so the present status is applied
    // as well as later changes.
    ManageConsent();
    consentService->ConsentChanged.Subscribe(this, &GoogleMobileAdsService::ConsentChanged);
}

void GoogleMobileAdsService::Deinitialize() {
    if (consentService) consentService->ConsentChanged.Unsubscribe(this, &GoogleMobileAdsService::ConsentChanged);
    consentService = nullptr;
    isInitialized = false;
}

void GoogleMobileAdsService::ConsentChanged(ConsentType kind) {
    if (kind == ConsentType::Legal) ManageConsent();
}

void GoogleMobileAdsService::ManageConsent() {
    if (ApplyConsent()) StartSdk();
}

static void SetPersonalization(bool isAllowed) {
    using enum MobileAdsConfig::Personalization;
    MobileAdsConfig config = MobileAds::Config().value_or(MobileAdsConfig());
    config.personalization = isAllowed ? Enabled : Disabled;
    MobileAds::SetConfig(config);
}

bool GoogleMobileAdsService::ApplyConsent() {
    const ConsentStatus status = consentService->GetConsentStatus(AdMobUsercentricsServiceId);
    switch (status) {
        case ConsentStatus::Granted:
        case ConsentStatus::Denied:
            SetPersonalization(status == ConsentStatus::Granted);
            return true;
        case ConsentStatus::Unavailable:
            // Without a status the SDK starts in either case; personalization is switched off if
            // the player was asked, else left as it is.
            if (consentService->DidAskForConsent(ConsentType::Legal)) SetPersonalization(false);
            return true;
        case ConsentStatus::Unknown:
            // No choice yet, so the start waits until a change of the Legal kind leads here again.
            return false;
    }
    Log::ErrorFormat("Unknown consent status: '{0}' for Google Ads.", status);
    return false;
}

void GoogleMobileAdsService::StartSdk() {
    // Consent can change several times. Once a start has begun, a further change only sets the
    // personalization in ApplyConsent.
    if (googleMobileAdsSdkInitialized || googleMobileAdsSdkInitializationInProgress) return;
    googleMobileAdsSdkInitializationInProgress = true;
    MobileAds::Start(&GoogleMobileAdsService::SdkStarted);
}

/// The service that began the start may have given way to another one.
void GoogleMobileAdsService::SdkStarted() {
    Log::Info("Google Mobile Ads SDK initialized successfully.");
    googleMobileAdsSdkInitializationInProgress = false;
    googleMobileAdsSdkInitialized = true;
    // Null when no service is registered by now; the flags are already set, so the next Initialize
    // finds the SDK running.
    auto* service = Core::GetService<GoogleMobileAdsService>();
    if (!service) return;
    service->isInitialized = true;
    service->GoogleMobileAdsInitialized.Raise();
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
