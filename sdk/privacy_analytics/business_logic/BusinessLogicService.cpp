/*
 * Connects the trackers with the services that feed them. At the start it creates the trackers,
 * looks up the services, asks for remote values and conversion data, and subscribes the handlers
 * last; at the stop it unsubscribes them and lets go of the services. Remote values pass through
 * TakeRemoteValues to all three trackers, while purchases are filtered before they reach the
 * revenue tracking. A service that is missing is skipped wherever it would be used.
 */
#include "sdk/privacy_analytics/business_logic/BusinessLogicService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Attribution::ConversionStatus;

namespace Quorvane::BusinessLogic {

using Configuration::BusinessLogicConfigNode;

void BusinessLogicService::OnInitialize() {
    configNode = Core::Config()->GetConfigNode<BusinessLogicConfigNode>(BusinessLogicConfigNode::ConfigKey);
    // The trackers come first, because the steps below use them without a null check:
    // ApplyConfiguration when remote values come, and ReadConversionData at once.
    iapRevenueTracking = std::make_shared<IapRevenueTracking>(configNode);
    adImpressionTracking = std::make_shared<AdImpressionTracking>(configNode);
    analyticsTracking = std::make_shared<BasicAnalyticsTracking>(configNode);
    if (auto* analytics = Core::GetService<Firebase::IFirebaseService>())
        analytics->HasConsentChanged.Subscribe(analyticsTracking, &BasicAnalyticsTracking::OnConsentChanged);

    storeService = Core::GetService<IStoreService>();
    attributionService = Core::GetService<Attribution::IAttributionService>();
    // Without the import the reference stays null, so FetchRemoteValues and SwitchHandlers pass
    // over it and the trackers keep the settings from their constructors.
    if (configNode->importFirebaseConfig)
        firebaseRemoteConfigService = Core::GetService<Firebase::IFirebaseRemoteConfigService>();
    FetchRemoteValues();
    ReadConversionData();
    // Has to come before SwitchHandlers, which subscribes only to the controllers found by then.
    FindAdUnits();
    SwitchHandlers(true);
}

void BusinessLogicService::OnDeinitialize() {
    // Goes first, since it reaches the events through the references cleared below. The trackers
    // are kept, so custom impressions and purchases still reach them after a stop.
    SwitchHandlers(false);
    storeService = nullptr;
    attributionService = nullptr;
    firebaseRemoteConfigService = nullptr;
    adService = nullptr;
    interstitialController = nullptr;
    rewardedController = nullptr;
    bannerController = nullptr;
}

/// The first question starts the ads. They may fail without stopping the SDK.
void BusinessLogicService::FindAdUnits() {
    adService = Core::GetService<Advertisements::IAdvertisementsService>();
    if (!adService) return;
    try {
        // If one of these calls throws, the controllers found before it stay usable and the later
        // ones stay null, which SwitchHandlers accepts.
        interstitialController = adService->GetInterstitialController();
        rewardedController = adService->GetRewardedController();
        bannerController = adService->GetBannerController();
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} :: {1} :: {2}", "BusinessLogicService", "FindAdUnits", error.what());
    }
}

void BusinessLogicService::SwitchHandlers(bool on) {
    // One helper serves both directions, so each subscription is undone with the same owner and
    // method that made it. A handler added below is therefore removed at the stop without further
    // code.
    const auto bind = [on](auto& event, const auto& owner, auto method) {
        on ? event.Subscribe(owner, method) : event.Unsubscribe(owner, method);
    };
    if (firebaseRemoteConfigService)
        bind(firebaseRemoteConfigService->RemoteConfigUpdated, this, &BusinessLogicService::TakeRemoteValues);
    if (storeService) {
        bind(storeService->PurchaseUpdated, this, &BusinessLogicService::PurchaseUpdated);
        bind(storeService->SubscriptionUpdated, this, &BusinessLogicService::SubscriptionUpdated);
    }
    if (attributionService) {
        bind(attributionService->ConversionDataReceived, analyticsTracking,
             &BasicAnalyticsTracking::ConversionDataReceived);
        bind(attributionService->ConversionDataFailed, analyticsTracking, &BasicAnalyticsTracking::ConversionDataFail);
    }
    if (adService) bind(adService->AdImpression, adImpressionTracking, &AdImpressionTracking::TrackAdImpression);
    if (interstitialController) {
        bind(interstitialController->WillShow, this, &BusinessLogicService::InterstitialWillShow);
        bind(interstitialController->Finished, this, &BusinessLogicService::InterstitialFinished);
        // The click handler is subscribed by InterstitialWillShow and not here. Switching off
        // removes it in case the service stops in the middle of a show.
        if (!on) interstitialController->Clicked.Unsubscribe(this, &BusinessLogicService::InterstitialClicked);
    }
    if (rewardedController) {
        bind(rewardedController->WillShow, this, &BusinessLogicService::RewardedWillShow);
        bind(rewardedController->Ready, this, &BusinessLogicService::RewardedReady);
        bind(rewardedController->Finished, this, &BusinessLogicService::RewardedFinished);
        if (!on) rewardedController->Clicked.Unsubscribe(this, &BusinessLogicService::RewardedClicked);
    }
    if (bannerController) bind(bannerController->Clicked, this, &BusinessLogicService::BannerClicked);
}

void BusinessLogicService::TrackCustomAdImpression(const Advertisements::IAdImpressionInfo& impression) {
    // Before the first start there is no tracker, and the impression is dropped without an error.
    if (adImpressionTracking) adImpressionTracking->TrackAdImpression(impression);
}
void BusinessLogicService::TrackCustomPurchase(double revenue, const std::string& currency,
                                               const std::string& contentId) {
    if (iapRevenueTracking) iapRevenueTracking->TrackCustomPurchase(revenue, currency, contentId);
}

// Remote values

void BusinessLogicService::FetchRemoteValues() {
    if (!firebaseRemoteConfigService) return;
    const engine::Ref self = this;
    // The answer may come later, so both callbacks test the reference before they use it. On
    // failure the settings are applied all the same, with whatever remoteConfig holds: null if no
    // values have ever come.
    firebaseRemoteConfigService->FetchRemoteConfig(
        [self](const RemoteValues& values) {
            if (self) self->TakeRemoteValues(values, {});
        },
        [self] {
            if (self) self->ApplyConfiguration();
        });
}

// Serves both the first fetch and later updates. The list of changed names is ignored, because the
// trackers are always given the whole set again.
void BusinessLogicService::TakeRemoteValues(RemoteValues values, std::vector<std::string>) {
    remoteConfig = values;
    ApplyConfiguration();
}

void BusinessLogicService::ApplyConfiguration() {
    iapRevenueTracking->SetConfiguration(configNode, remoteConfig);
    adImpressionTracking->SetConfiguration(configNode, remoteConfig);
    analyticsTracking->SetConfiguration(configNode, remoteConfig);
}

// Purchases

void BusinessLogicService::PurchaseUpdated(const PurchaseReport& purchase) {
    // Subscriptions are left to SubscriptionUpdated. If the store reports one completed
    // subscription through both events, it is tracked once, by the other handler. Restored
    // purchases are left out, as they bring no new revenue.
    if (!purchase.isCompleted || purchase.isRestored || purchase.isSubscription) return;
    Log::InfoFormat("{0} :: {1} :: PurchaseUpdated {2}, BaseCost => {3}", "BusinessLogicService", "PurchaseUpdated",
                    purchase.productId, purchase.baseCost);
    iapRevenueTracking->TrackPurchase(purchase);
}

void BusinessLogicService::SubscriptionUpdated(const PurchaseReport& purchase) {
    if (!purchase.isCompleted || !purchase.isSubscription) return;
    Log::InfoFormat("{0} :: {1} :: SubscriptionUpdated {2}, BaseCost => {3}", "BusinessLogicService",
                    "SubscriptionUpdated", purchase.productId, purchase.baseCost);
    iapRevenueTracking->TrackPurchase(purchase);
}

// Where the install came from

void BusinessLogicService::ReadConversionData() {
    if (!attributionService) return;
    // Covers an answer that came before this service started. With Received but no data, an empty
    // set is passed on, so the tracker is called in either case.
    switch (attributionService->ConversionDataStatus()) {
        case ConversionStatus::Received:
            analyticsTracking->ConversionDataReceived(
                attributionService->ConversionData().value_or(Attribution::IAttributionService::Data()));
            break;
        case ConversionStatus::Failed:
            analyticsTracking->ConversionDataFail("Error conversion status have status failed.");
            break;
        case ConversionStatus::Unspecified:  // they come through the event
            // Sets the ad network to "unknown" until the event brings an answer. SwitchHandlers
            // subscribes to that event later in OnInitialize.
            return analyticsTracking->ExpectConversionData();
        default:
            analyticsTracking->ConversionDataFail("Unexpected conversion status encountered.");
    }
}

DESCRIBE(IBusinessLogicService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(BusinessLogicService, IBusinessLogicService) {
    // OnInitialize looks up attribution, remote config and ads, so they have to be ready before it
    // runs. The names are plain strings that the compiler doesn't check: renaming one of these
    // types means changing it here too.
    MARK(InitializeAfterServicesAttribute{
        "Quorvane.Attribution.IAttributionService", "Quorvane.Facebook.IFacebookService",
        "Quorvane.Firebase.IFirebaseRemoteConfigService", "Quorvane.Advertisements.IAdvertisementsService",
        "Quorvane.TikTokAppEvents.ITikTokAppEventsService"});
}

}  // namespace Quorvane::BusinessLogic
