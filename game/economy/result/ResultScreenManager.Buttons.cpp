#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/scoring/MultiplierIndicator.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using ClipType = SfxManager::ClipType;
using EventType = EventManager::EventType;
using Utils::RemoteValue;

static void Slide(GuiRectAnim* panel, bool isIn) {
    if (panel) isIn ? panel->Show() : panel->Hide();
}

// Revealing the buttons

void ResultScreenManager::ShowVideoControls() {
    Slide(multiplierContentAnim, true);
    Slide(videoButtonAnim, true);
    PlaySfx(ClipType::buttonSlide);
}

/// In place of the offer.
void ResultScreenManager::ShowWatchedVideo() {
    Slide(multiplierContentAnim, true);
    Slide(videoButtonAnim, false);
    Slide(videoAdRewardAnim, true);
    PlaySfx(ClipType::buttonSlide);
}

Routine ResultScreenManager::RevealButtons() {
    const bool isInReview = TQPluginsBinding::IsInReview();
    const float collectDelay = RemoteValue::GetParameter("_GAME_RESULT_COLLECT_DELAY", COLLECT_BUTTON_DELAY_DEFAULT);
    const float nextDelay = isInReview ? 0 : RemoteValue::GetParameter("_GAME_NEXT_LEVEL2_BUTTON_DELAY", 1.0f);
    if (!showMultiplierWithDistance && !isInReview) ShowVideoControls();
    if (useNextLevelProgressAnim) {
        co_await RevealGetButton(isInReview ? std::min(collectDelay, 0.5f) : collectDelay);
    } else if (!finishedLevel) {
        co_await RevealGetButton(isInReview ? 0 : collectDelay);
    } else if (firstTimeLevelUnlocked) {
        const bool isGetOnly = ProjectTypeHelper::Is({Edition00});
        const float delay = !isGetOnly ? nextDelay : isInReview ? std::min(collectDelay, 0.25f) : collectDelay;
        if (delay > 0.001f) co_await Seconds(delay);
        if (isGetOnly) {
            Slide(nextLevelButtonAnim, false);
            Slide(nextLevelButton2Anim, false);
            Slide(getButtonAnim, true);
        } else {
            const Panel& nextLevel = nextLevelButtonAnim ? nextLevelButtonAnim : nextLevelButton2Anim;
            Slide(nextLevel ? nextLevel : getButtonAnim, true);
        }
        if (HasAutomaticVideoReward()) GiveAutomaticVideoReward();
    } else if (nextLevelButton2Anim) {
        if (nextDelay > 0.001f) co_await Seconds(nextDelay);
        Slide(getButtonAnim, false);
        Slide(nextLevelButton2Anim, true);
        PlaySfx(ClipType::buttonSlide);
    } else {
        if (!isInReview && collectDelay > 0.001f) co_await Seconds(collectDelay);
        if (getButtonOffset) getButtonOffset->SetLocalPosition({-275, 0, 0});
        co_await RevealGetButton(0);
    }
    if (!showMultiplierWithDistance && isInReview) {
        co_await Seconds(1);
        ShowVideoControls();
    }
    co_await Seconds(0.45);
}

Routine ResultScreenManager::RevealGetButton(float delay) {
    if (delay > 0.001f) co_await Seconds(delay);
    Slide(nextLevelButton2Anim, false);
    Slide(getButtonAnim, true);
    co_await Seconds(0.15);
    PlaySfx(ClipType::buttonSlide);
}

// The page comes back, mostly after a video

void ResultScreenManager::ArrangeButtons() {
    if (videoAdWasUsed)
        ArrangeButtonsAfterVideo();
    else
        ArrangeButtonsBeforeVideo();
}

void ResultScreenManager::ArrangeButtonsAfterVideo() {
    Slide(getButtonAnim, false);
    if (useNextLevelProgressAnim) {
        Slide(nextLevelButtonAnim, true);
        Slide(continueButtonAnim, true);
    } else if (!finishedLevel) {
        Slide(continueButtonAnim, true);
        Slide(nextLevelButtonAnim, false);
        Slide(nextLevelButton2Anim, false);
    } else if (firstTimeLevelUnlocked && nextLevelButtonAnim) {
        Slide(continueButtonAnim, false);
        Slide(nextLevelButtonAnim, true);
        Slide(nextLevelButton2Anim, false);
    } else {
        if (!firstTimeLevelUnlocked) {
            if (getButtonOffset) getButtonOffset->SetLocalPosition({-275, 0, 0});
            if (nextLevelButtonOffset) nextLevelButtonOffset->SetLocalPosition({-275, -190, 0});
        }
        Slide(nextLevelButtonAnim, false);
        Slide(nextLevelButton2Anim, true);
        Slide(continueButtonAnim, !nextLevelButton2Anim);
    }
    ShowWatchedVideo();
}

void ResultScreenManager::ArrangeButtonsBeforeVideo() {
    const bool isNewLevel = finishedLevel && firstTimeLevelUnlocked;
    if (useNextLevelProgressAnim) {
        Slide(nextLevelButtonAnim, true);
        Slide(getButtonAnim, true);
    } else if (!finishedLevel) {
        Slide(nextLevelButtonAnim, false);
        Slide(nextLevelButton2Anim, false);
        Slide(getButtonAnim, true);
    } else if (isNewLevel && nextLevelButtonAnim) {
        Slide(getButtonAnim, false);
        Slide(nextLevelButtonAnim, true);
        Slide(nextLevelButton2Anim, false);
    } else {
        const bool isGetOnly = !nextLevelButton2Anim || (isNewLevel && ProjectTypeHelper::Is({Edition00}));
        Slide(nextLevelButtonAnim, false);
        Slide(nextLevelButton2Anim, !isGetOnly);
        Slide(getButtonAnim, isGetOnly);
    }
    if (isNewLevel && HasAutomaticVideoReward()) {
        GiveAutomaticVideoReward();
        PlaySfx(ClipType::buttonSlide);
    } else {
        ShowVideoControls();
        Slide(videoAdRewardAnim, false);
    }
    Slide(continueButtonAnim, false);
}

bool ResultScreenManager::HasAutomaticVideoReward() const {
    return ProjectTypeHelper::Is({Edition04, Edition06}) && LevelSelectController::CurrentLevelIndex() > 1;
}

void ResultScreenManager::GiveAutomaticVideoReward() {
    AddVideoReward();
    Slide(multiplierContentAnim, false);
    Slide(videoButtonAnim, false);
    Slide(videoAdRewardAnim, true);
}

// What the buttons do

void ResultScreenManager::ForgetVideo() const {
    if (videoAdWasUsed) TQPluginsBinding::ResetResultScreenVideoCounter();
}

void ResultScreenManager::AdvanceLevel() {
    auto* levels = LevelSelectController::Instance();
    if (std::exchange(needToIncreaseCurrentLevelIndex, false) && levels)
        levels->SetCurrentLevel(levels->CurrentSelectedLevelIndex() + 1);
}

/// Levels with variants advance when they are unlocked.
bool ResultScreenManager::AdvanceFinishedLevel() {
    if (useNextLevelProgressAnim || !finishedLevel) return false;
    AdvanceLevel();
    return true;
}

void ResultScreenManager::ButtonGet() {
    PlaySfx(ClipType::buttonDown);
    ForgetVideo();
    AddResultCoins(EventType::RESULT_GET, false);
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    if (AdvanceFinishedLevel()) TQPluginsBinding::showInterstitialAd = false;
    GameManager::Instance()->RestartLevel();
}

void ResultScreenManager::ButtonContinue() {
    PlaySfx(ClipType::buttonDown);
    ForgetVideo();
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    TQPluginsBinding::showInterstitialAd = false;
    AdvanceFinishedLevel();
    GameManager::Instance()->RestartLevel();
}

void ResultScreenManager::ButtonNextLevel() {
    auto* levels = LevelSelectController::Instance();
    if (levels && levels->CanShowVideoContentForUnlockNextLevel())
        levels->TryUnlockNextLevelByVideo();
    else
        LoadNextLevel();
}

void ResultScreenManager::LoadNextLevel() {
    PlaySfx(ClipType::buttonDown);
    TQPluginsBinding::ResetResultScreenVideoCounter();
    if (itsFreeRewardVideo)
        AddCoinsForVideo(EventType::RESULT_GET, false);
    else
        AddResultCoins(EventType::RESULT_GET, false);
    AdvanceLevel();
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    TQPluginsBinding::showInterstitialAd = false;
    GameManager::Instance()->RestartLevel();
}

void ResultScreenManager::ButtonVideoAd() {
    PlaySfx(ClipType::buttonDown);
    StopRoutine(sequence);
    if (!multiplierIndicator || multiplierIndicator->MultiplierTypeID() <= 0) return ButtonVideoAdAction();
    multiplierIndicator->StopCounter(true);
    currentVideoMultiplier = multiplierIndicator->GetCurrentMultiplier();
    WriteVideoReward();
    CancelCalls(&ResultScreenManager::ButtonVideoAdAction);  // a second press asks for no second video
    CallAfter(itsFreeRewardVideo ? 0.625 : 1.25, &ResultScreenManager::ButtonVideoAdAction);
}

void ResultScreenManager::ButtonVideoAdAction() {
    videoWasHidePopup = false;
    if (!itsFreeRewardVideo) {
        videoAdWasUsed = true;
        TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::result_page);
        return;
    }
    AddCoinsForVideo(EventType::RESULT_GET, false);
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    if (AdvanceFinishedLevel()) TQPluginsBinding::showInterstitialAd = false;
    TQPluginsBinding::ResetResultScreenVideoCounter();
    GameManager::Instance()->RestartLevel();
}

void ResultScreenManager::AddVideoReward() {
    if (!std::exchange(videoWasHidePopup, true)) ArrangeButtons();
    if (multiplierIndicator) {
        multiplierIndicator->StopCounter(true);
        multiplierIndicator->DisableInputBlockers();
    }
    Slide(multiplierContentAnim, true);
    Slide(videoButtonAnim, false);
    AddCoinsForVideo(EventType::RESULT_MULTIPLIER, true);
}

void ResultScreenManager::VideoAdCancelOrFail() {
    videoAdWasUsed = false;
    // Refused at once, without a waiting screen: the press had stopped the sequence that brings the other buttons.
    const auto* boards = BoardManager::Instance();
    if (boards && boards->CurrentBoardIs(BoardManager::Board::resultPage)) ArrangeButtons();
    if (multiplierIndicator) multiplierIndicator->StartCounter(true);
}
