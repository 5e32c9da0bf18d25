/*
 * Leads the popup that asks for a rating, from settings to the button that closes it. OnStart
 * listens to the boards, has Init read the remote settings once the plugin bridge is ready, and
 * starts ShowWhenDue, which opens the popup when the logo and other overlays are gone.
 * CanShowRateMe applies the rules on tutorials, settings and attempt counts, but ShowWhenDue goes
 * by the popup type queued in GameManager. The stored "rated" value ends the asking, and
 * boardToBack holds the board to return to from ShowRateMeBoard until HideRateMeBoard.
 */
#include "game/economy/result/RateMeController.h"

#include "engine/storage/SettingsStore.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/StartLogoController.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/economy/result/ResultScreenLoopNotif.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/world_ads/GoogleImmersiveAdsBinding.h"

using namespace engine;
using Board = BoardManager::Board;
using PopupType = GameManager::PopupTypeEnum;
using Utils::RemoteValue;

bool RateMeController::Rated() {
    return SettingsStore::GetInt("rated") == 1;
}

void RateMeController::SetRated(bool rated) {
    SettingsStore::SetInt("rated", rated ? 1 : 0);
}

void RateMeController::OnStart() {
    boards = BoardManager::Instance();
    if (boards) {
        boards->OnBoardShow.Subscribe(this, &RateMeController::HandleBoardShow);
        boards->OnBoardHide.Subscribe(this, &RateMeController::HandleBoardHide);
    }
    // If the bridge isn't ready yet, the fields keep their described values until its event runs
    // Init.
    if (TQPluginsBinding::IsReady())
        Init();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &RateMeController::Init);
    StartRoutine(ShowWhenDue(), "ShowWhenDue");
}

// Undoes the subscriptions of OnStart. Init is removed as well, because its event may still be to
// come.
void RateMeController::OnDisable() {
    if (boards) {
        boards->OnBoardShow.Unsubscribe(this, &RateMeController::HandleBoardShow);
        boards->OnBoardHide.Unsubscribe(this, &RateMeController::HandleBoardHide);
    }
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &RateMeController::Init);
}

void RateMeController::Init() {
    // Each field's present value goes in as the fallback, and `auto&` lets one lambda serve both
    // the bool and the int settings.
    const auto read = [](const char* key, auto& setting) { setting = RemoteValue::GetParameter(key, setting); };
    read("_GAME_RATE_ME_ENABLED", ENABLE_RATE_ME);
    read("_GAME_RATE_ME_WITH_STARS", SHOW_RATE_POPUP_WITH_STARS);
    read("_GAME_RATE_ME_FIRST_ATTEMPT", FIRST_RATE_ME_POPUP_ATTEMPT);
    read("_GAME_RATE_ME_ATTEMPT_INTERVAL", RATE_ME_POPUP_ATTEMPT_INTERVAL);
    read("_GAME_RATE_ME_ONLY_ON_WIN", SHOW_ONLY_ON_WIN);
}

/// Queued at the end of the last run, before the scene was loaded anew.
Routine RateMeController::ShowWhenDue() {
    co_await NextFrame();
    while (StartLogoController::IsShowed) co_await NextFrame();
    co_await NextFrame();
    // One popup is enough: behind a wheel that was queued before, it keeps its place for the next time.
    if (FortuneWheelPopup::IsShowed || GameManager::PopupType() != PopupType::RateMe) co_return;
    co_await NextFrame();
    while (MysteryBoxPanel::IsShowed || ResultScreenLoopNotif::IsShowed) co_await NextFrame();
    forceShowRateMe = false;
    ShowRateMeBoard();
}

bool RateMeController::CanShowRateMe() const {
    auto* game = GameManager::Instance();
    if (!game || MultiProject::MultiProjectTypeConfig::ItsChineseBuild() || GameTutorial::IsAnyTutorialEnabled ||
        !ENABLE_RATE_ME || TQPluginsBinding::IsInReview() || Rated())
        return false;
    // A forced request skips the attempt count, but not the conditions above.
    if (forceShowRateMe) return true;
    if (SHOW_ONLY_ON_WIN || FIRST_RATE_ME_POPUP_ATTEMPT == -1) return false;
    const int later = game->AttemptsCounter() - FIRST_RATE_ME_POPUP_ATTEMPT;
    const int interval = RATE_ME_POPUP_ATTEMPT_INTERVAL;
    // With a first attempt of 10 and an interval of 15 this holds at 10, 25 and 40; at 24, `later`
    // is 14 and it doesn't. An interval of -1 or 0 leaves just attempt 10, and testing for 0 first
    // keeps it out of the modulo.
    return later == 0 || (later > 0 && interval != -1 && interval != 0 && later % interval == 0);
}

void RateMeController::TryForceRateMeOnNextAttempt() {
    if (SHOW_ONLY_ON_WIN) forceShowRateMe = true;
}

void RateMeController::ShowRateMeBoard() {
    if (!boards) return;
    // Taken before ShowBoard, while currentBoard is still the board that the popup covers.
    boardToBack = boards->currentBoard;
    boards->ShowBoard(Board::rateMe);
}

void RateMeController::HandleBoardShow(Board board) {
    if (board != Board::rateMe) return;
    GoogleImmersiveAdsBinding::OnSetBoardsInteractionsEventInvoke(false);
    forceShowRateMe = false;
    SetAllActive(rateMeWithStars, SHOW_RATE_POPUP_WITH_STARS);
    SetAllActive(rateMeWithoutStars, !SHOW_RATE_POPUP_WITH_STARS);
}

void RateMeController::HideRateMeBoard() {
    GoogleImmersiveAdsBinding::OnSetBoardsInteractionsEventInvoke(true);
    GameManager::PopupTypeShowed(PopupType::RateMe);
    // Going back to rateMe would open the popup again, as when ShowRateMeBoard was called while it
    // was already up; the play menu takes the place of both boards.
    if (boardToBack == Board::waitForPM || boardToBack == Board::rateMe)
        boardToBack = GameManager::liveOps ? Board::liveOps_playMenu : Board::playMenu;
    if (boards) boards->ShowBoard(boardToBack);
}

void RateMeController::ButtonClose() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    HideRateMeBoard();
    SetRated(true);
}

// Leaves the stored value alone, so a later attempt can ask again.
void RateMeController::ButtonLater() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    HideRateMeBoard();
}

void RateMeController::ButtonRateUs() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    // Without a bridge no page opens, yet the popup still closes and counts as rated.
    if (auto* bridge = TQPluginsBinding::Instance()) bridge->DisplayAppReviewPage();
    HideRateMeBoard();
    SetRated(true);
}

DESCRIBE(RateMeController, Component) {
    FIELDS(ENABLE_RATE_ME, SHOW_RATE_POPUP_WITH_STARS, FIRST_RATE_ME_POPUP_ATTEMPT, RATE_ME_POPUP_ATTEMPT_INTERVAL,
           SHOW_ONLY_ON_WIN, rateMeWithStars, rateMeWithoutStars);
    OPERATIONS(ButtonClose, ButtonLater, ButtonRateUs);
}
