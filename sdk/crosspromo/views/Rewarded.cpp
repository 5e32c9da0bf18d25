/*
 * Implements the rewarded full-screen ad: which library class shows it, how its clicks reach the
 * service, and how its end is told. Both a page that closes and a plain Hide() end in
 * HideWithResult, which stores the result and raises the events.
 */
#include "sdk/crosspromo/views/Rewarded.h"

#include "engine/text/Parse.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/views/RewardedController.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

FullscreenAd::Library Rewarded::GetLibrary() const {
    return {"rewarded", "com.halvorn.crosspromotion.WebViewRewarded", "ShowRewarded",
            &RewardedController::HandleAdEvent};
}

void Rewarded::Click() {
    StartClick([](CrossPromoService& service, auto info) { return service.ExecuteClickAsync(AdUnit::Rewarded, info); },
               [this](bool isDealtWith) {
                   // Set before the event, so a listener finds the outcome. Clicked is raised even
                   // if the click was not dealt with.
                   currentlyDisplayedAdInfo.SetAlreadyClicked(isDealtWith);
                   Clicked.Raise();
               },
               [](const std::string& error) { Log::ErrorFormat("[CP] Exception during click: {0}", error); });
}

void Rewarded::Click(const std::string& appId, const std::vector<std::string>& clickEndpoints) {
    StartSplitClick(appId, clickEndpoints,
                    [](const std::string& error) { Log::ErrorFormat("[CP] Exception during click: {0}.", error); });
}

void Rewarded::OnPageClosed(const std::string& data) {
    // Text that can't be parsed as a bool counts as false, so no reward is due.
    HideWithResult(engine::ParseBool(data).value_or(false));
}

void Rewarded::HideWithResult(bool reward) {
    // `self` keeps the ad alive until the next frame. The fields are set before the events, so a
    // listener that asks GrantReward() gets the final answer.
    CallInNextFrame([this, self = shared_from_this(), reward] {
        isDestroyed = true;
        grantReward = reward;
        HiddenWithResult.Raise(reward);
        Hidden.Raise();
    });
}

}  // namespace Quorvane::CrossPromo
