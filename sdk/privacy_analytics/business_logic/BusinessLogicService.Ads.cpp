/*
 * Turns the events of the ad controllers into calls on analyticsTracking. SwitchHandlers connects
 * the lasting handlers, while the click handlers of rewarded ads and interstitials are connected
 * only from the start of a show until its first click or its end. Banners have no such cycle, so
 * their click handler stays connected for as long as the service runs.
 */
#include "sdk/privacy_analytics/business_logic/BusinessLogicService.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/ads/core/IAdUnitProvider.h"
#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/foundation/logging/Log.h"

using namespace Quorvane::Advertisements;

namespace Quorvane::BusinessLogic {

static void LogCall(const char* handler) {
    Log::InfoFormat("{0} :: {1}", "BusinessLogicService", handler);
}

void BusinessLogicService::TrackClick(const char* handler, const IAdUnitControllerBase& controller) {
    const auto provider = controller.CurrentProvider();
    // The cast asks for the provider's actual type. It also gives null when there is no current
    // provider, so such a click counts as one from the mediation.
    analyticsTracking->TrackAdClick(dynamic_cast<ICrossPromoProvider*>(provider.get()) != nullptr);
    Log::InfoFormat("{0} :: {1} :: Current Provider Type => {2}", "BusinessLogicService", handler, ClassName(provider));
}

void BusinessLogicService::TrackResult(const char* adType, const IAdResult& result) {
    if (result.WasSuccess)
        analyticsTracking->TrackAdDisplay(adType, result.Placement);
    else
        analyticsTracking->TrackAdFail(adType, result.Placement);
}

void BusinessLogicService::RewardedReady() {
    analyticsTracking->TrackAdFill("rewarded");
}

// One click counts for each show.

void BusinessLogicService::RewardedWillShow() {
    LogCall("RewardedWillShow");
    rewardedController->Clicked.Subscribe(this, &BusinessLogicService::RewardedClicked);
}
void BusinessLogicService::RewardedClicked() {
    // Unsubscribes before tracking, so further clicks in the same show are not counted.
    rewardedController->Clicked.Unsubscribe(this, &BusinessLogicService::RewardedClicked);
    TrackClick("RewardedClicked", *rewardedController);
}
void BusinessLogicService::RewardedFinished(IRewardedAdResult& result) {
    LogCall("RewardedFinished");
    // Needed for a show without a click: the subscription would otherwise last into the next show,
    // where RewardedWillShow subscribes again.
    rewardedController->Clicked.Unsubscribe(this, &BusinessLogicService::RewardedClicked);
    TrackResult("rewarded", result);
}

void BusinessLogicService::InterstitialWillShow() {
    LogCall("InterstitialWillShow");
    interstitialController->Clicked.Subscribe(this, &BusinessLogicService::InterstitialClicked);
}
void BusinessLogicService::InterstitialClicked() {
    interstitialController->Clicked.Unsubscribe(this, &BusinessLogicService::InterstitialClicked);
    TrackClick("InterstitialClicked", *interstitialController);
}
void BusinessLogicService::InterstitialFinished(IInterstitialAdResult& result) {
    LogCall("InterstitialFinished");
    // Does nothing new after a click, but ends the subscription of a show that nobody clicked.
    interstitialController->Clicked.Unsubscribe(this, &BusinessLogicService::InterstitialClicked);
    TrackResult("interstitial", result);
}

void BusinessLogicService::BannerClicked() {
    TrackClick("BannerClicked", *bannerController);
}

}  // namespace Quorvane::BusinessLogic
