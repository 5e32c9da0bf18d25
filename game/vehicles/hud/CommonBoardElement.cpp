/*
 * Decides whether a HUD element is visible from the number of runs, the upgrades, the current
 * board and the fortune wheel. Begin runs once, from OnStart or from an earlier Show or Hide, and
 * checks the run and upgrade rules first. If they let the element through, it subscribes to the
 * events that change its visibility. Board and wheel events all end in HandleBoardShow, which
 * picks Show or Hide.
 */
#include "game/vehicles/hud/CommonBoardElement.h"

#include "game/core/flow/GameManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car_2d/Car2DParameters.h"

using namespace engine;

bool CommonBoardElement::ShoudHideAnimForAttempts() {
    return IsHiddenByAttempts() || (showWhenNoUpgrades && IsHiddenByUpgrades());
}

bool CommonBoardElement::IsHiddenByAttempts() {
    if (showFromGameAttempts <= 0) return false;
    if (ignoreInReview && TQPluginsBinding::IsReady() && TQPluginsBinding::IsInReview()) {
        // Turns the run limit off for the rest of this component's life, so the review state is
        // not asked for again.
        showFromGameAttempts = -1;
        return false;
    }
    auto* game = GameManager::Instance();
    const int attempts = useEndAttempts ? game->AttemptsEndCounter() : game->AttemptsCounter();
    // With a limit of 3, two runs hide the element and three show it. Four show it too, unless the
    // count has to match exactly.
    return showOnlyOnThisAttempts ? attempts != showFromGameAttempts : attempts < showFromGameAttempts;
}

bool CommonBoardElement::IsHiddenByUpgrades() const {
    auto* wallet = CoinsManager::Instance();
    // Without a wallet the player counts as having no coins.
    const int64_t coins = wallet ? wallet->CoinsValue() : 0;
    // Generic because the 2D and the other upgrade manager are separate types that answer the same
    // questions. At a lowest price of 100, 99 coins hide the element and 100 do not.
    const auto isHiddenBy = [coins](const auto& upgrades) {
        return upgrades.AnyUpgradesWasClicked() || coins < upgrades.GetCurrentMinUpgradePrice() ||
               (upgrades.hideUpgradesButtonsOnEveryNewLevel && GameManager::Instance()->AttemptsPerLevel() == 0);
    };
    // The 2D manager goes first if it exists; with neither manager, upgrades hide nothing.
    if (const auto* upgrades2D = Car2DParameters::Instance()) return isHiddenBy(*upgrades2D);
    const auto* upgrades = CarParameterManager::Instance();
    return upgrades && isHiddenBy(*upgrades);
}

void CommonBoardElement::Begin() {
    if (started) return;
    // Has to be set before the rules are applied, since Show and Hide call Begin again and would
    // otherwise recurse.
    started = true;
    myAnim = Get<GuiRectAnim>();
    auto* boards = BoardManager::Instance();
    // Leaves before anything is subscribed, so no later board or wheel event brings the element
    // back.
    if (ShoudHideAnimForAttempts()) return Hide();
    if (boards) {
        boards->OnBoardShow.Subscribe(this, &CommonBoardElement::HandleBoardShow);
        // Applies the current board at once instead of waiting for the next change.
        HandleBoardShow(boards->currentBoard);
    }
    if (hideWhenFortuneWheel) {
        FortuneWheelPopup::ShowEvent.Subscribe(this, &CommonBoardElement::FortuneWheelPopupShow);
        FortuneWheelPopup::HideEvent.Subscribe(this, &CommonBoardElement::FortuneWheelPopupHide);
    }
    if (hideWithAnyUpgrade)
        for (auto* event : {&Car2DParameters::EngineUpgradeEvent, &Car2DParameters::BoostUpgradeEvent,
                            &Car2DParameters::CoinsBonusUpgradeEvent})
            event->Subscribe(this, &CommonBoardElement::AnyUpgradeEvent);
}

// Takes back every subscription Begin may have made, without checking which of them the settings
// really led to.
void CommonBoardElement::StopListening() {
    if (auto* boards = BoardManager::Instance())
        boards->OnBoardShow.Unsubscribe(this, &CommonBoardElement::HandleBoardShow);
    FortuneWheelPopup::ShowEvent.Unsubscribe(this, &CommonBoardElement::FortuneWheelPopupShow);
    FortuneWheelPopup::HideEvent.Unsubscribe(this, &CommonBoardElement::FortuneWheelPopupHide);
    for (auto* event : {&Car2DParameters::EngineUpgradeEvent, &Car2DParameters::BoostUpgradeEvent,
                        &Car2DParameters::CoinsBonusUpgradeEvent})
        event->Unsubscribe(this, &CommonBoardElement::AnyUpgradeEvent);
}

void CommonBoardElement::OnDestroy() {
    StopListening();
}

void CommonBoardElement::Show() {
    Begin();
    if (myAnim) myAnim->Show();
}

void CommonBoardElement::Hide() {
    Begin();
    if (myAnim) myAnim->Hide();
}

void CommonBoardElement::HandleBoardShow(BoardManager::Board board) {
    if (ignoreBoardWaitForPM && board == BoardManager::Board::waitForPM) return;
    const bool isBehindWheel = hideWhenFortuneWheel && FortuneWheelPopup::IsShowed;
    const bool isItsBoard = std::ranges::find(showOnBoards, board) != showOnBoards.end();
    if (isItsBoard && !isBehindWheel && DebugController::GetDebugValue(DebugValueType::HUD_ENABLED))
        Show();
    else
        Hide();
}

// Judges the current board again. Both wheel events can share this because HandleBoardShow reads
// IsShowed itself, which must therefore hold the new state by the time the event is raised.
void CommonBoardElement::FortuneWheelPopupShow() {
    if (auto* boards = BoardManager::Instance()) HandleBoardShow(boards->currentBoard);
}

void CommonBoardElement::FortuneWheelPopupHide() {
    FortuneWheelPopupShow();
}

// Listening stops before the element hides, so a later board cannot show it again. Begin does not
// resubscribe, as it has already run.
void CommonBoardElement::AnyUpgradeEvent(int) {
    StopListening();
    Hide();
}

DESCRIBE(CommonBoardElement, Component) {
    FIELDS(useEndAttempts, showOnlyOnThisAttempts, ignoreInReview, showFromGameAttempts, showWhenNoUpgrades,
           hideWhenFortuneWheel, hideWithControlls, hideWithAnyUpgrade, showOnBoards, ignoreBoardWaitForPM);
    OPERATIONS(Show, Hide);
}
