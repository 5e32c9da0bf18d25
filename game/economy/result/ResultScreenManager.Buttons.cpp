/*
 * Handles the buttons of the result page: their timed entrance, their layout when the page comes
 * back, and what a press does. RevealButtons brings them in with delays, while ArrangeButtons sets
 * them at once, going by videoAdWasUsed. A press on the video button stops the needle, fixes the
 * multiplier and then asks for the video, which ends in AddVideoReward or VideoAdCancelOrFail. The
 * buttons that leave the page settle the coins first, then prepare what follows the run, and
 * restart the level last.
 */
#include "game/economy/result/ResultScreenManager.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/OptionalParts.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using ClipType = SfxManager::ClipType;
using EventType = EventManager::EventType;
using Utils::RemoteValue;

// Revealing the buttons

/// A video multiplies what was won.
void ResultScreenManager::ShowVideoControls() {
    // With nothing won there is nothing to multiply, so no offer appears.
    if (BaseTotal() == 0 || !needToAddResultCoinsForVideo) return;
    Slide(video.multiplierContentAnim, true);
    Slide(video.videoButtonAnim, true);
    PlaySfx(ClipType::buttonSlide);
}

/// In place of the offer.
void ResultScreenManager::ShowWatchedVideo() {
    Slide(video.multiplierContentAnim, true);
    Slide(video.videoButtonAnim, false);
    Slide(video.videoAdRewardAnim, true);
    PlaySfx(ClipType::buttonSlide);
}

// The branches go from special to general: progress animation, lost run, newly unlocked level,
// then a level unlocked before. The order matters, since the later ones rely on the earlier ones
// having been ruled out.
Routine ResultScreenManager::RevealButtons() {
    const bool isInReview = TQPluginsBinding::IsInReview();
    const float collectDelay =
        RemoteValue::GetParameter("_GAME_RESULT_COLLECT_DELAY", buttons.COLLECT_BUTTON_DELAY_DEFAULT);
    const float nextDelay = isInReview ? 0 : RemoteValue::GetParameter("_GAME_NEXT_LEVEL2_BUTTON_DELAY", 1.0f);
    // This and the block near the end exclude each other, so the offer comes before the other
    // buttons or a second after them, not twice. With showMultiplierWithDistance neither runs.
    if (!video.showMultiplierWithDistance && !isInReview) ShowVideoControls();
    if (nextLevel.useNextLevelProgressAnim) {
        // The cap only shortens: 2 seconds become 0.5, while 0.3 stays.
        co_await RevealGetButton(isInReview ? std::min(collectDelay, 0.5f) : collectDelay);
    } else if (!finishedLevel) {
        co_await RevealGetButton(isInReview ? 0 : collectDelay);
    } else if (firstTimeLevelUnlocked) {
        const bool isGetOnly = ProjectTypeHelper::Is({Edition00});
        const float delay = !isGetOnly ? nextDelay : isInReview ? std::min(collectDelay, 0.25f) : collectDelay;
        if (delay > 0.001f) co_await Seconds(delay);
        if (isGetOnly) {
            Slide(nextLevel.nextLevelButtonAnim, false);
            Slide(nextLevel.nextLevelButton2Anim, false);
            Slide(buttons.getButtonAnim, true);
        } else {
            // Takes the first panel that is set: next-level button, second next-level button, then
            // the get button.
            const Panel& next =
                nextLevel.nextLevelButtonAnim ? nextLevel.nextLevelButtonAnim : nextLevel.nextLevelButton2Anim;
            Slide(next ? next : buttons.getButtonAnim, true);
        }
        if (HasAutomaticVideoReward()) GiveAutomaticVideoReward();
    } else if (nextLevel.nextLevelButton2Anim) {
        if (nextDelay > 0.001f) co_await Seconds(nextDelay);
        Slide(buttons.getButtonAnim, false);
        Slide(nextLevel.nextLevelButton2Anim, true);
        PlaySfx(ClipType::buttonSlide);
    } else {
        if (!isInReview && collectDelay > 0.001f) co_await Seconds(collectDelay);
        if (buttons.getButtonOffset) buttons.getButtonOffset->SetLocalPosition({-275, 0, 0});
        co_await RevealGetButton(0);
    }
    if (!video.showMultiplierWithDistance && isInReview) {
        co_await Seconds(1);
        ShowVideoControls();
    }
    co_await Seconds(0.45);
}

Routine ResultScreenManager::RevealGetButton(float delay) {
    // A delay of zero, or a float remainder near it, skips the wait.
    if (delay > 0.001f) co_await Seconds(delay);
    Slide(nextLevel.nextLevelButton2Anim, false);
    Slide(buttons.getButtonAnim, true);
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

// The get button goes in all cases. Each branch then leaves a way on, either a next-level button
// or the continue button.
void ResultScreenManager::ArrangeButtonsAfterVideo() {
    Slide(buttons.getButtonAnim, false);
    if (nextLevel.useNextLevelProgressAnim) {
        Slide(nextLevel.nextLevelButtonAnim, true);
        Slide(buttons.continueButtonAnim, true);
    } else if (!finishedLevel) {
        Slide(buttons.continueButtonAnim, true);
        Slide(nextLevel.nextLevelButtonAnim, false);
        Slide(nextLevel.nextLevelButton2Anim, false);
    } else if (firstTimeLevelUnlocked && nextLevel.nextLevelButtonAnim) {
        Slide(buttons.continueButtonAnim, false);
        Slide(nextLevel.nextLevelButtonAnim, true);
        Slide(nextLevel.nextLevelButton2Anim, false);
    } else {
        // A new level without nextLevelButtonAnim also lands in this branch; it keeps its button
        // offsets.
        if (!firstTimeLevelUnlocked) {
            if (buttons.getButtonOffset) buttons.getButtonOffset->SetLocalPosition({-275, 0, 0});
            if (nextLevel.nextLevelButtonOffset) nextLevel.nextLevelButtonOffset->SetLocalPosition({-275, -190, 0});
        }
        Slide(nextLevel.nextLevelButtonAnim, false);
        Slide(nextLevel.nextLevelButton2Anim, true);
        // Continue steps in when there is no second next-level button to show.
        Slide(buttons.continueButtonAnim, !nextLevel.nextLevelButton2Anim);
    }
    ShowWatchedVideo();
}

void ResultScreenManager::ArrangeButtonsBeforeVideo() {
    const bool isNewLevel = finishedLevel && firstTimeLevelUnlocked;
    if (nextLevel.useNextLevelProgressAnim) {
        Slide(nextLevel.nextLevelButtonAnim, true);
        Slide(buttons.getButtonAnim, true);
    } else if (!finishedLevel) {
        Slide(nextLevel.nextLevelButtonAnim, false);
        Slide(nextLevel.nextLevelButton2Anim, false);
        Slide(buttons.getButtonAnim, true);
    } else if (isNewLevel && nextLevel.nextLevelButtonAnim) {
        Slide(buttons.getButtonAnim, false);
        Slide(nextLevel.nextLevelButtonAnim, true);
        Slide(nextLevel.nextLevelButton2Anim, false);
    } else {
        // The get button and the second next-level button take turns: exactly one of them is asked
        // to slide in here.
        const bool isGetOnly = !nextLevel.nextLevelButton2Anim || (isNewLevel && ProjectTypeHelper::Is({Edition00}));
        Slide(nextLevel.nextLevelButtonAnim, false);
        Slide(nextLevel.nextLevelButton2Anim, !isGetOnly);
        Slide(buttons.getButtonAnim, isGetOnly);
    }
    if (isNewLevel && HasAutomaticVideoReward()) {
        GiveAutomaticVideoReward();
        PlaySfx(ClipType::buttonSlide);
    } else {
        ShowVideoControls();
        Slide(video.videoAdRewardAnim, false);
    }
    Slide(buttons.continueButtonAnim, false);
}

bool ResultScreenManager::HasAutomaticVideoReward() const {
    // The index has to be 2 or higher, so indices 0 and 1 get no automatic reward.
    return ProjectTypeHelper::Is({Edition04, Edition06}) && LevelSelectController::CurrentLevelIndex() > 1;
}

void ResultScreenManager::GiveAutomaticVideoReward() {
    // Has to come before the slides, because AddVideoReward slides the multiplier content in and
    // this method wants it out.
    AddVideoReward();
    Slide(video.multiplierContentAnim, false);
    Slide(video.videoButtonAnim, false);
    Slide(video.videoAdRewardAnim, true);
}

// What the buttons do

void ResultScreenManager::AdvanceLevel() {
    auto* levels = LevelSelectController::Instance();
    // The exchange clears the flag as it reads it, so a second call doesn't skip a level. From
    // index 4 the first call selects 5 and the next leaves it there.
    if (std::exchange(needToIncreaseCurrentLevelIndex, false) && levels)
        levels->SetCurrentLevel(levels->CurrentSelectedLevelIndex() + 1);
}

/// Levels with variants advance when they are unlocked.
bool ResultScreenManager::AdvanceFinishedLevel() {
    // True means that the level was finished, even if AdvanceLevel had no step left to make.
    // Callers use it to drop the interstitial.
    if (nextLevel.useNextLevelProgressAnim || !finishedLevel) return false;
    AdvanceLevel();
    return true;
}

void ResultScreenManager::ButtonGet() {
    PlaySfx(ClipType::buttonDown);
    AddResultCoins(EventType::RESULT_GET, false);
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    // Comes after PrepareRateMeOrInterstitial, so that this value is the one that stands at the
    // restart. After a lost run the flag is left as it was.
    if (AdvanceFinishedLevel()) TQPluginsBinding::showInterstitialAd = false;
    GameManager::Instance()->RestartLevel();
}

void ResultScreenManager::ButtonContinue() {
    PlaySfx(ClipType::buttonDown);
    CoinsManager::Promise(0);  // it stands for a sum that was taken
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    TQPluginsBinding::showInterstitialAd = false;
    AdvanceFinishedLevel();
    GameManager::Instance()->RestartLevel();
}

void ResultScreenManager::ButtonNextLevel() {
    auto* levels = LevelSelectController::Instance();
    // A next level that can be unlocked by video takes that path, and nothing is paid or restarted
    // by this press.
    if (levels && levels->CanShowVideoContentForUnlockNextLevel())
        levels->TryUnlockNextLevelByVideo();
    else
        LoadNextLevel();
}

void ResultScreenManager::LoadNextLevel() {
    PlaySfx(ClipType::buttonDown);
    // One or the other: a free reward pays the sum of the video in place of the plain result.
    if (itsFreeRewardVideo)
        PayWithoutVideo();
    else
        AddResultCoins(EventType::RESULT_GET, false);
    if (!nextLevel.useNextLevelProgressAnim) AdvanceLevel();
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    TQPluginsBinding::showInterstitialAd = false;
    GameManager::Instance()->RestartLevel();
}

void ResultScreenManager::ButtonVideoAd() {
    PlaySfx(ClipType::buttonDown);
    // Otherwise the entrance could go on sliding buttons in behind the video. VideoAdCancelOrFail
    // has to make up for the part cut off.
    StopRoutine(sequence);
    if (!video.multiplierIndicator || video.multiplierIndicator->MultiplierTypeID() <= 0) return ButtonVideoAdAction();
    // Must precede GetCurrentMultiplier, since the slot isn't final until the needle has been
    // stopped.
    video.multiplierIndicator->StopCounter(true);
    currentVideoMultiplier = video.multiplierIndicator->GetCurrentMultiplier();
    WriteVideoReward();
    CancelCalls(&ResultScreenManager::ButtonVideoAdAction);  // a second press asks for no second video
    // The wait leaves time to see where the needle stopped. Another press starts it anew, as the
    // pending call was cancelled above.
    CallAfter(itsFreeRewardVideo ? 0.625 : 1.25, &ResultScreenManager::ButtonVideoAdAction);
}

void ResultScreenManager::ButtonVideoAdAction() {
    // Cleared for each request, so that AddVideoReward arranges the page again.
    videoWasHidePopup = false;
    if (!itsFreeRewardVideo) {
        // Set before the request, because a refusal can call VideoAdCancelOrFail at once; set
        // afterwards, it would overwrite the false written there.
        videoAdWasUsed = true;
        TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::result_page,
                                    Handler<>(this, &ResultScreenManager::AddVideoReward),
                                    Handler<>(this, &ResultScreenManager::VideoAdCancelOrFail));
        return;
    }
    PayWithoutVideo();
    GameManager::Instance()->PrepareRateMeOrInterstitial();
    if (AdvanceFinishedLevel()) TQPluginsBinding::showInterstitialAd = false;
    GameManager::Instance()->RestartLevel();
}

/// The next free one comes after as many watched videos again.
void ResultScreenManager::PayWithoutVideo() {
    AddCoinsForVideo(EventType::RESULT_GET, false);
    TQPluginsBinding::ResetResultScreenVideoCounter();
}

void ResultScreenManager::AddVideoReward() {
    // The flag is already true when ArrangeButtons runs. That matters because ArrangeButtons can
    // lead back here through GiveAutomaticVideoReward, and the inner call must not arrange once
    // more.
    if (!std::exchange(videoWasHidePopup, true)) ArrangeButtons();
    if (video.multiplierIndicator) {
        // An automatic reward arrives without a press on the video button, so the needle may still
        // be swinging here.
        video.multiplierIndicator->StopCounter(true);
        video.multiplierIndicator->DisableInputBlockers();
    }
    Slide(video.multiplierContentAnim, true);
    Slide(video.videoButtonAnim, false);
    AddCoinsForVideo(EventType::RESULT_MULTIPLIER, true);
    // The plain result is still owed and the next-level button will add it, so it is promised
    // until then.
    if (needToAddResultCoins && DoesNextLevelPayAfterVideo()) CoinsManager::Promise(BaseTotal(), totalGemsReward);
}

/// Elsewhere only the way on without coins is left.
bool ResultScreenManager::DoesNextLevelPayAfterVideo() const {
    if (itsFreeRewardVideo) return false;  // it would have paid what the video has
    if (nextLevel.useNextLevelProgressAnim) return bool(nextLevel.nextLevelButtonAnim);
    // Mirrors the branches of ArrangeButtonsAfterVideo that bring in a next-level button; a change
    // to one needs the same change in the other.
    return finishedLevel && ((firstTimeLevelUnlocked && nextLevel.nextLevelButtonAnim) || nextLevel.nextLevelButton2Anim);
}

void ResultScreenManager::VideoAdCancelOrFail() {
    // Reset first, so that ArrangeButtons picks the layout with the offer still open.
    videoAdWasUsed = false;
    // Refused at once, without a waiting screen: the press had stopped the sequence that brings the other buttons.
    const auto* boards = BoardManager::Instance();
    if (boards && boards->CurrentBoardIs(BoardManager::Board::resultPage)) ArrangeButtons();
    // The bool selects the overload that resumes the swing; an int would be taken as a reward
    // value.
    if (video.multiplierIndicator) video.multiplierIndicator->StartCounter(true);
}
