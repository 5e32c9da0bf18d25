/*
 * Runs a timed boost of earnings that a rewarded video starts. The stored start time decides
 * whether a boost is on, so a boost survives a restart, and the parity of the stored count of
 * finished boosts decides between double and triple. HandleBoardShow updates the badges and the
 * offer button for the board on screen. EnableDoubleEarnings stores the start and calls Init,
 * which starts CountDown, and that closes the boost through EndBoost.
 */
#include "game/economy/wallet/DoubleEarningsManager.h"

#include <array>

#include "engine/math/Numbers.h"
#include "engine/ui/UiText.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/bridge/TimeUtils.h"

using namespace engine;

using Board = BoardManager::Board;

void DoubleEarningsManager::OnStart() {
    DisableAllBadges();
    if (text) text->SetText("");
    SetAllActive(buttonActivatorBadge, false);
    TQPluginsBinding::VideoRewardedEvent.Subscribe(this, &DoubleEarningsManager::LengthenForVideo);
    if (BoardManager* boards = BoardManager::Instance()) {
        boards->OnBoardShow.Subscribe(this, &DoubleEarningsManager::HandleBoardShow);
        // The subscription tells of later boards, so the one already on screen is handled here.
        HandleBoardShow(boards->CurrentBoard());
    }
    // Until the bridge is ready everybody counts as a reviewer, who gets no offer.
    if (TQPluginsBinding::IsInstanceExists() && !TQPluginsBinding::IsReady())
        TQPluginsBinding::InitializationEvent.Subscribe(this, &DoubleEarningsManager::OfferAgain);
}

// Decides again for the board on screen, because CanShowButton may answer differently once the
// bridge is ready.
void DoubleEarningsManager::OfferAgain() {
    if (const BoardManager* boards = BoardManager::Instance()) HandleBoardShow(boards->CurrentBoard());
}

void DoubleEarningsManager::LengthenForVideo(TQPluginsBinding::BonusType bonus, bool itsFromTicket) {
    using enum TQPluginsBinding::BonusType;
    // The video that starts a boost, more_income, is not in the list, so it doesn't lengthen its
    // own boost.
    static constexpr std::array lengthening{result_page, upgrade_engine, upgrade_boost, upgrade_bonus, specialHit};
    if (!itsFromTicket && std::ranges::count(lengthening, bonus) > 0) AddTime(30);
}

int DoubleEarningsManager::SecondsLeft() {
    return Utils::TimeUtils::GetSecondsLeft(EnableTime(), doubleEarningsDuration);
}

bool DoubleEarningsManager::DoubleEarningsIsOn() {
    return EnableTime() != 0 && SecondsLeft() > 0;
}

// The offer comes at attempts 2, 3, 5, 7 and 9 and at each one from 10 on; 0, 1, 4, 6 and 8 go
// without.
bool DoubleEarningsManager::CanShowButton() const {
    const int attempts = GameManager::Instance()->AttemptsPerLevel();
    return !TQPluginsBinding::IsInReview() && attempts >= 2 && (attempts == 2 || attempts % 2 == 1 || attempts > 9);
}

void DoubleEarningsManager::ButtonAction() {
    // Pressing the button changes no state here: the boost starts in the handler passed along with
    // the video.
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::more_income,
                                Handler<>(this, &DoubleEarningsManager::EnableDoubleEarnings));
}

void DoubleEarningsManager::EnableDoubleEarnings() {
    EventManager::SendEvent("ENABLE_DOUBLE_EARNINGS");
    // CountDown may still be in its last waits. Left alone, it would later set the new start time
    // to 0. Ending the old boost here also moves the completed counter on before Init reads its
    // parity.
    if (countdown.IsRunning() && !DoubleEarningsIsOn()) {  // the counters still show the end of the last one
        StopRoutine(countdown);
        EndBoost();
    }
    // The start has to be stored before Init, which starts the countdown only for a boost that is
    // on.
    SetEnableTime(GameManager::GetNowSeconds());
    Init();
    HideButton();
}

// Moving the start forward lengthens what is left: with 100 seconds to go, 30 more make it 130.
// Without a running boost nothing happens, so a start of 0 keeps meaning none.
void DoubleEarningsManager::AddTime(int sec) {
    if (DoubleEarningsIsOn()) SetEnableTime(EnableTime() + sec);
}

// Serves both the offer and the running boost, and may be called again at each board. After a
// restart it also resumes the countdown from the stored start.
void DoubleEarningsManager::Init() {
    if (text) text->SetText("(" + std::to_string(RoundToInt(float(doubleEarningsDuration) / 60)) + " min)");
    if (size_t(multiplierActivator) < buttonActivatorBadge.size() && buttonActivatorBadge[size_t(multiplierActivator)])
        buttonActivatorBadge[size_t(multiplierActivator)]->SetActive(true);
    // No finished boost gives double, one gives triple, two give double again. The counter moves
    // in EndBoost, so repeated calls during one boost pick the same multiplier.
    const bool isTriple = DoubleEarningsCompletedCounter() % 2 != 0;
    multiplierValue = isTriple ? MultiplierValue::triple : MultiplierValue::doubleUp;
    SetAllActive(isTriple ? multiplierBadgesX3 : multiplierBadgesX2, true);
    if (!DoubleEarningsIsOn()) return;
    SetAllActive(isTriple ? multiplierBadgesX3onlyIfOn : multiplierBadgesX2onlyIfOn, true);
    if (doubleEarningsCommonIndicator) doubleEarningsCommonIndicator->Show();
    // Init runs at many board changes; this check keeps a second countdown from ending the same
    // boost twice.
    if (!countdown.IsRunning()) countdown = StartRoutine(CountDown());
}

void DoubleEarningsManager::WriteCounters(const std::string& time) const {
    for (const auto& counter : multiplierResultPageCounters)
        if (counter) counter->SetText(time);
}

Routine DoubleEarningsManager::CountDown() {
    // The time left is read anew each second, so seconds from AddTime show up in a running
    // countdown. The loop goes on at 0 and leaves below it, so the zero is shown too.
    do {
        WriteCounters(GameManager::GetTimeString(SecondsLeft()));
        co_await RealSeconds(1);
    } while (SecondsLeft() >= 0);
    WriteCounters(";(");
    co_await RealSeconds(0.75);
    EndBoost();
}

// Called by CountDown at its end, or by EnableDoubleEarnings after it has stopped that routine.
// multiplierValue keeps the value of the ended boost until the next Init.
void DoubleEarningsManager::EndBoost() {
    if (doubleEarningsCommonIndicator) doubleEarningsCommonIndicator->Hide();
    SetEnableTime(0);
    DisableAllBadges();
    DoubleEarningsCompleted();
}

void DoubleEarningsManager::DoubleEarningsCompleted() {
    SetDoubleEarningsCompletedCounter(DoubleEarningsCompletedCounter() + 1);
}

void DoubleEarningsManager::ShowButton() {
    if (buttonRectAnim) buttonRectAnim->Show();
}

void DoubleEarningsManager::HideButton() {
    if (buttonRectAnim) buttonRectAnim->Hide();
}

void DoubleEarningsManager::DisableAllBadges() {
    SetAllActive(multiplierBadgesX2, false);
    SetAllActive(multiplierBadgesX3, false);
    const BoardManager* boards = BoardManager::Instance();
    const Board board = boards ? boards->CurrentBoard() : Board::none;
    // These two boards keep the badges of a boost that runs out while they are on screen.
    if (board == Board::resultPage || board == Board::waitForPM) return;
    SetAllActive(multiplierBadgesX2onlyIfOn, false);
    SetAllActive(multiplierBadgesX3onlyIfOn, false);
}

// HandleBoardShow starts and stops the waiting routine by this name.
static constexpr const char* WaitingForPreGameplay = "HideButtonWithPreGameplay";

void DoubleEarningsManager::HandleBoardShow(Board board) {
    if (!DebugController::GetDebugValue(DebugValueType::HUD_ENABLED)) return HideButton();
    if (board == Board::resultPage) {
        Init();
        return HideButton();
    }
    const PreGameplayBoard* preGameplay = PreGameplayBoard::Instance();
    // Away from the play menu the indicator and the button go, but a running boost keeps counting.
    if (board != Board::playMenu) {
        if (doubleEarningsCommonIndicator) doubleEarningsCommonIndicator->Hide();
        if (preGameplay) StopRoutine(WaitingForPreGameplay);
        return HideButton();
    }
    Init();
    // Init has already set the badges, so just the button is left to decide: there is no offer
    // over the pre-gameplay board or during a boost.
    if ((preGameplay && preGameplay->isShown) || DoubleEarningsIsOn()) return HideButton();
    if (preGameplay) StartRoutine(HideButtonWithPreGameplay(), WaitingForPreGameplay);
    if (CanShowButton()) ShowButton();
}

// Looks once a frame until the pre-gameplay board covers the menu or another board replaces it.
// The board is fetched anew each time because it may have gone between frames.
Routine DoubleEarningsManager::HideButtonWithPreGameplay() {
    while (BoardManager::Instance()->CurrentBoard() == Board::playMenu) {
        const PreGameplayBoard* preGameplay = PreGameplayBoard::Instance();
        if (preGameplay && preGameplay->isShown) {
            HideButton();
            break;
        }
        co_await NextFrame();
    }
}

ENUM(DoubleEarningsManager::MultiplierValue, doubleUp, triple);
ENUM(DoubleEarningsManager::MultiplierActivator, RV, installCP);

DESCRIBE(DoubleEarningsManager, Component) {
    FIELDS(doubleEarningsDuration, multiplierActivator, buttonActivatorBadge, text, buttonRectAnim, multiplierBadgesX2,
           multiplierBadgesX3, multiplierBadgesX2onlyIfOn, multiplierBadgesX3onlyIfOn, doubleEarningsCommonIndicator,
           multiplierResultPageCounters);
    OPERATIONS(ButtonAction);
}
