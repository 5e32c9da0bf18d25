/*
 * Shows a cross-promotion ad on certain boards and removes it on all others. A routine waits until
 * the start logo is gone and the services are ready, then follows the board events. When no ad is
 * available yet, a second routine polls for one and calls Show again. Hide cancels that wait, so
 * at most one of waiting and showing is under way for the current board.
 */
#include "game/economy/offers/CrossPromoPlacement.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/StartLogoController.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "sdk/foundation/core/Core.h"

using namespace engine;

void CrossPromoPlacement::OnStart() {
    StartRoutine(FollowBoards(), "FollowBoards", WhenHidden::GoOn);  // it may be hidden while the app is in review
}

Routine CrossPromoPlacement::FollowBoards() {
    while (StartLogoController::IsShowed) co_await NextFrame();
    while (!TQPluginsBinding::IsReady()) co_await NextFrame();
    while (!Core::IsInitialized()) co_await NextFrame();
    co_await NextFrame();
    const auto* upgrades = CarParameterManager::Instance();
    // Only ever switched on here; a placement that already has it set keeps it.
    if (upgrades && upgrades->hideUpgradesButtonsOnEveryNewLevel) hideInFirstAttemptPerLevel = true;
    auto* boards = BoardManager::Instance();
    if (!boards) co_return;
    boards->OnBoardShow.Subscribe(this, &CrossPromoPlacement::HandleBoardShow);
    // A board may have opened during the waits above, before the subscription, so the current one
    // is handled by hand.
    HandleBoardShow(boards->CurrentBoard());
}

void CrossPromoPlacement::HandleBoardShow(BoardManager::Board board) {
    if (!GameTutorial::IsAnyTutorialEnabled && CanShowCrosspromo() && IsBoardWithCrosspromo(board))
        Show();
    else
        Hide();
}

bool CrossPromoPlacement::IsBoardWithCrosspromo(BoardManager::Board board) const {
    return std::ranges::count(ItsBoards(), board) > 0;
}

// Delivery editions skip the attempt counts. Elsewhere, with disableAtAttemptsEnd at 3, two
// finished attempts are too few and three are enough. Without a GameManager the answer is no.
static bool HasPlayedEnough(const CrossPromoPlacement& placement) {
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup)) return true;
    auto* game = GameManager::Instance();
    return game && game->AttemptsCounter() >= 1 && game->AttemptsEndCounter() >= placement.disableAtAttemptsEnd &&
           (!placement.hideInFirstAttemptPerLevel || game->AttemptsPerLevel() >= 1);
}

bool CrossPromoPlacement::CanShowCrosspromo() const {
    return !MultiProject::MultiProjectTypeConfig::ItsChineseBuild() && !TQPluginsBinding::IsInReview() &&
           Device::IsOnline() && HasPlayedEnough(*this) && DebugController::AllowsAds() && IsSwitchedOn();
}

void CrossPromoPlacement::Show() {
    // Checked again although HandleBoardShow did so, because WaitForAd comes here later, when the
    // connection or other conditions may have changed. A placement that already holds an ad keeps
    // it.
    if (!CanShowCrosspromo() || HoldsAd()) return;
    auto* service = Core::GetService<CrossPromoService>();
    if (!service) return;
    if (service->IsAdAvailable(unit))
        ShowContent(*service);
    else if (!waiting.IsRunning())
        waiting = StartRoutine(WaitForAd());
}

Routine CrossPromoPlacement::WaitForAd() {
    for (;;) {
        co_await RealSeconds(0.5);  // result pages stop the game's time
        auto* service = Core::GetService<CrossPromoService>();
        if (!service) co_return;
        if (service->IsAdAvailable(unit)) break;
    }
    // Cleared before Show, which starts a new wait only if none is running and may need one if the
    // ad has gone again. It also keeps Hide from stopping the routine that is just finishing.
    waiting = {};
    Show();
}

void CrossPromoPlacement::Hide() {
    // The wait ends first, so it cannot bring up an ad after the board has changed. The exchange
    // leaves the handle empty for the next Show.
    StopRoutine(std::exchange(waiting, {}));
    DropAd();
    if (contentAnim) contentAnim->Hide();
}

DESCRIBE(CrossPromoPlacement, Component) {
    FIELDS(contentAnim, hideInFirstAttemptPerLevel, disableAtAttemptsEnd);
    OPERATIONS(Show, Hide);
}
