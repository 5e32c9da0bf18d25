/*
 * Decides whether a crashed run may go on, saves the moment to resume from and runs the popup with
 * its countdown. A yes hides the popup and asks for a video; success marks the attempt as resumed
 * and loads the main scene again, failure brings the offer back. A no ends the run, and so does
 * the countdown if it may close the popup. SaveReviveTime has to come before CanUseRevive, which
 * judges the saved time.
 */
#include "game/racing/track_race/ReviveController.h"

#include "engine/core/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/UiImage.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/PanelsBelow.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/upgrades/SimpleTutorial.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using Utils::RemoteValue;

static void EndRun() {
    if (auto* game = GameManager::Instance()) game->EndGameplay();
}

void ReviveController::OnCreate() {
    SceneSingleton::OnCreate();
    CollectPanels(*this, guiRectAnims, guiImageAnims);
    // Fills the lists first, as the two calls after it hide just what is in them.
    HideAllImmediately(guiRectAnims);
    HideAllImmediately(guiImageAnims);
    Host()->SetLocalPosition({});
}

// A resumed attempt gets no second offer. The saved time already lies reviveBackTime before the
// crash and must still be at least that long: with 0.75, a crash at 1.2 s saves 0.45 and is
// refused, one at 1.6 s saves 0.85 and passes.
bool ReviveController::CanUseRevive() const {
    const auto* racer = GameplayAnimController::Instance();
    auto* game = GameManager::Instance();
    const bool isTutorialOver = !SimpleTutorial::IsTutorialOnScene || (game && game->AttemptsEndCounter() > 1);
    return useRevive && !ItsRevive && !GameManager::skipWasUsed && !TQPluginsBinding::IsInReview() && isTutorialOver &&
           ReviveTime >= reviveBackTime && racer && racer->CurrentNormalizedTime < 0.995f && racer->IsDestroyed();
}

void ReviveController::SaveReviveTime() {
    const auto* racer = GameplayAnimController::Instance();
    if (!racer) return;
    // Can fall below zero after a very early crash; CanUseRevive then refuses it, so only the
    // clock is clamped.
    ReviveTime = racer->CurrentTime - reviveBackTime;
    ReviveClock = std::max(racer->RaceTimer() - reviveBackTime, 0.0f);
    if (const auto* results = ResultScreenManager::Instance()) ReviveReward = results->totalReward;
    OpponentIndicatorController::SaveTimeForRevive(reviveBackTime);
}

void ReviveController::ResetRevive() {
    ItsRevive = false;
    ReviveTime = 0;
    ReviveLap = 0;
    ReviveReward = 0;
    TriedLevel = -1;
    OpponentIndicatorController::ResetTimeForRevive();
}

void ReviveController::ShowReviewPopup() {
    if (std::exchange(isPopupShowed, true)) return;
    ShowAll(guiRectAnims);
    ShowAll(guiImageAnims);
    PlaySfx(SfxManager::ClipType::buttonSlide);
    StartTimer();
    OnShowEvent.Raise();
}

void ReviveController::HideReviewPopup() {
    if (!std::exchange(isPopupShowed, false)) return;
    // Stopped here so that the countdown can't end the run while the video plays.
    StopTimer();
    HideAll(guiRectAnims);
    HideAll(guiImageAnims);
    OnHideEvent.Raise();
}

void ReviveController::ButtonYES() {
    HideReviewPopup();
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::game_revive,
                                Handler<>(this, &ReviveController::DoReviveSuccess),
                                Handler<>(this, &ReviveController::DoReviveFail));
}

void ReviveController::ButtonNO() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    HideReviewPopup();
    EndRun();
}

void ReviveController::DoReviveSuccess() {
    ItsRevive = true;
    // Zero stands for nothing saved, so the moment is taken now, while the crashed racer still
    // exists; loading the scene comes last for the same reason.
    if (ReviveTime == 0) SaveReviveTime();
    if (auto* levels = LevelSelectController::Instance(); levels && levels->IsOneTry())
        TriedLevel = levels->CurrentSelectedLevelIndex();
    EventManager::LogGameplayEvent(EventManager::EventType::REVIVE);
    Scenes::Load("Main");
}

void ReviveController::DoReviveFail() {
    CallAfter(0.05, &ReviveController::OfferAgain);
}

void ReviveController::OfferAgain() {
    auto* boards = BoardManager::Instance();
    if (boards && boards->CurrentBoardIs(BoardManager::Board::gamePlay)) boards->HideControlls();
    // After ButtonYES the popup is hidden, so this is the usual way. If it is still open, only the
    // countdown starts over and the event is raised again.
    if (!isPopupShowed) return ShowReviewPopup();
    StartTimer();
    OnShowEvent.Raise();
}

void ReviveController::StartTimer() {
    if (!useTimer) return;
    // Two countdowns at once would both move the bar and could both end the run.
    StopRoutine(timer);
    timer = StartRoutine(CountDown(), "CountDown");
}

void ReviveController::StopTimer() {
    if (useTimer) StopRoutine(timer);
}

// Inactive panels don't count, so they can't hold up the countdown.
bool ReviveController::IsAnyPanelMoving() const {
    const auto isMoving = [](const auto& panel) { return panel && panel->Host()->IsActive() && panel->IsAnimating(); };
    return std::ranges::any_of(guiRectAnims, isMoving) || std::ranges::any_of(guiImageAnims, isMoving);
}

Routine ReviveController::CountDown() {
    const float length = RemoteValue::GetParameter("_GAME_REVIVE_POPUP_TIMER_COUNT", timerCount);
    const bool canClose = RemoteValue::GetParameter("_GAME_REVIVE_POPUP_TIMER_CAN_CLOSE", timerClosePopup);
    // Half a second or less means no countdown: the bar jumps to its end, the end animations stand
    // finished and the popup stays open, even if canClose is set. It also keeps the division by
    // length away from zero.
    const bool isCounting = length > 0.5f;
    ShowProgress(isCounting ? 0 : 1, false);
    for (AnimatedObject* anim : timerEndAnimsWhenNoClose)
        if (anim) isCounting ? anim->SetStartPosition() : anim->SetEndPosition();
    if (!isCounting) co_return;
    while (IsAnyPanelMoving()) co_await NextFrame();
    while (QuestionPopup::IsShowed) co_await NextFrame();
    co_await Seconds(0.1);
    // Taken after the waiting, so that the player gets the full length once the panels stand
    // still.
    const double start = Clock::Time();
    for (float progress = 0; progress <= 1; progress = float(Clock::Time() - start) / length) {
        ShowProgress(progress, true);
        co_await NextFrame();
    }
    // The loop leaves as soon as progress exceeds 1, without showing that value; this sets the bar
    // exactly to its end.
    ShowProgress(1, true);
    if (canClose) {
        HideReviewPopup();
        EndRun();
        co_return;
    }
    // The popup stays open and the run waits for a button.
    for (AnimatedObject* anim : timerEndAnimsWhenNoClose)
        if (anim) anim->Enable();
}

void ReviveController::ShowProgress(float progress, bool canTick) {
    const double now = Clock::Time();
    // Ticks get denser and higher towards the end: halfway, the default ranges give 0.1875 s
    // between them and a pitch of 1.
    if (canTick && timerTickSound != SfxClipType::flag && now > nextTick) {
        nextTick = now + Lerp(timerTickSoundInterval.x, timerTickSoundInterval.y, progress);
        if (auto* sounds = SfxManager::Instance())
            sounds->PlaySound(timerTickSound, 1, Lerp(timerTickPitch.x, timerTickPitch.y, progress));
    }
    for (UiImage* image : timerProgress)
        if (image) image->fill = timerInverseFill ? 1 - progress : progress;
}

DESCRIBE(ReviveController, Component) {
    FIELDS(useRevive, reviveBackTime, guiRectAnims, guiImageAnims, useTimer, timerCount, timerClosePopup,
           timerEndAnimsWhenNoClose, timerProgress, timerInverseFill, timerTickSound, timerTickPitch,
           timerTickSoundInterval);
    OPERATIONS(ButtonYES, ButtonNO);
}
