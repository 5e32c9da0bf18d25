#include "sdk/privacy_analytics/business_logic/BusinessLogicService.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/ads/core/IAdUnitProvider.h"
#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/foundation/logging/Log.h"

using namespace Quorvane::Advertisements;

namespace Quorvane::BusinessLogic {

using Self = BusinessLogicService;

static void LogCall(const char* handler) {
    Log::InfoFormat("{0} :: {1}", "BusinessLogicService", handler);
}

void Self::TrackClick(const char* handler, const IAdUnitControllerBase& controller) {
    const auto provider = controller.CurrentProvider();
    analyticsTracking->TrackAdClick(dynamic_cast<ICrossPromoProvider*>(provider.get()) != nullptr);
    Log::InfoFormat("{0} :: {1} :: Current Provider Type => {2}", "BusinessLogicService", handler, ClassName(provider));
}

void Self::TrackResult(const char* adType, const IAdResult& result) {
    if (result.WasSuccess)
        analyticsTracking->TrackAdDisplay(adType, result.Placement);
    else
        analyticsTracking->TrackAdFail(adType, result.Placement);
}

void Self::RewardedReady() {
    analyticsTracking->TrackAdFill("rewarded");
}

// One click counts for each show.

void Self::RewardedWillShow() {
    LogCall("RewardedWillShow");
    rewardedController->Clicked.Subscribe(this, &Self::RewardedClicked);
}
void Self::RewardedClicked() {
    rewardedController->Clicked.Unsubscribe(this, &Self::RewardedClicked);
    TrackClick("RewardedClicked", *rewardedController);
}
void Self::RewardedFinished(IRewardedAdResult& result) {
    LogCall("RewardedFinished");
    rewardedController->Clicked.Unsubscribe(this, &Self::RewardedClicked);
    TrackResult("rewarded", result);
}

void Self::InterstitialWillShow() {
    LogCall("InterstitialWillShow");
    interstitialController->Clicked.Subscribe(this, &Self::InterstitialClicked);
}
void Self::InterstitialClicked() {
    interstitialController->Clicked.Unsubscribe(this, &Self::InterstitialClicked);
    TrackClick("InterstitialClicked", *interstitialController);
}
void Self::InterstitialFinished(IInterstitialAdResult& result) {
    LogCall("InterstitialFinished");
    interstitialController->Clicked.Unsubscribe(this, &Self::InterstitialClicked);
    TrackResult("interstitial", result);
}

void Self::BannerClicked() {
    TrackClick("BannerClicked", *bannerController);
}

}  // namespace Quorvane::BusinessLogic
