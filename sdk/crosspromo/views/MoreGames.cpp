/*
 * Forwards requests for the page with all other apps to the current MoreGamesController and raises
 * the ad's events when told how the page fared. Show starts a task that nobody waits for; OnShown,
 * OnShowFailed and OnHidden then bring the outcome. After OnHidden or Destroy the ad can't be
 * shown again.
 */
#include "sdk/crosspromo/views/MoreGames.h"

#include "engine/math/Guid.h"
#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/views/MoreGamesController.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

MoreGames::MoreGames() : uid(engine::NewGuid()) {}

bool MoreGames::IsDownloaded() const {
    const auto controller = MoreGamesController::Current();
    return controller && controller->IsDownloaded();
}

std::shared_ptr<IAdInfo> MoreGames::DisplayedAdInfo() {
    Log::Warning("More Games do not support DisplayedAdInfo.");
    // An empty object rather than null, so callers can read it without a check.
    return std::make_shared<CrossPromo::DisplayedAdInfo>();
}

void MoreGames::AddTrackingParam(const std::string&, const std::string&) {
    Log::Warning("More Games do not support additional parameters.");
}

void MoreGames::Show() {
    (void)ShowPage();
}

engine::Task<> MoreGames::ShowPage() {
    // Held in the coroutine, so the ad outlives its wait for the controller even if the caller
    // drops it.
    const auto self = shared_from_this();
    // This path raises no event: the log alone tells of it.
    if (isDestroyed) {
        Log::Warning("More Games ad is already destroyed, cannot reuse");
        co_return;
    }
    try {
        const auto controller = MoreGamesController::Current();
        if (!controller) throw std::logic_error("the cross-promotion has stopped");
        co_await controller->ShowMoreGames();
    } catch (const std::exception& error) {
        // Errors must end here, as Show discards the task and couldn't pass them on.
        Log::WarningFormat("MoreGames Exception during show: {0}", error.what());
        ShowFailed.Raise();
    }
}

void MoreGames::OnShown() {
    Log::InfoFormat("MoreGames invoking shown {0}", uid);
    Shown.Raise();
}

void MoreGames::OnShowFailed() {
    Log::InfoFormat("MoreGames invoking show failed {0}", uid);
    ShowFailed.Raise();
}

void MoreGames::OnHidden() {
    Log::InfoFormat("MoreGames invoking hidden {0}", uid);
    isDestroyed = true;  // first: who hears of the end may ask for the next one at once
    Hidden.Raise();
}

}  // namespace Quorvane::CrossPromo
