/*
 * Runs the timed reveal of the result page as a chain of routines: first the sums, then the
 * progress towards the next vehicle, then the buttons. BoardAnimation awaits them one after
 * another, except CoinsVideoMultiplierCor, which runs beside it under its own name until
 * CoinsButtonVideoAd stops it. Level and progress come from fields filled before the start, so
 * raising the stored level here does not change what the page shows.
 */
#include "game/racing/match/MatchRaceResultScreen.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/result/RateMeController.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/RisingTicks.h"
#include "game/services/promotion/LocalNotificationBinding.h"

// Revealing the page.

using namespace engine;
using ClipType = SfxManager::ClipType;

Routine MatchRaceResultScreen::BoardAnimation() {
    co_await NextFrame();  // until the end of this level has been reported
    if (itsVictory) CountVictory();
    co_await Seconds(0.5);
    co_await WaitForFinishAnim();
    PlaySfx(ClipType::resultPageShow);
    multiplierIndicator->StartCounter();
    StartRoutine(CoinsVideoMultiplierCor(), "CoinsVideoMultiplierCor");
    ShowAll(panelAnims);
    co_await Seconds(0.25);
    co_await ShowSum(rewardAnim);
    co_await ShowSum(totalRewardAnim);
    co_await ShowUnlockProgress();
    if (auto* notifications = LocalNotificationBinding::Instance()) notifications->TryRegisterPush();
    if (IsProgressOffered()) {
        videoButtonAnim->Show();
        PlaySfx(ClipType::buttonSlide);
        co_await Seconds(0.5);
    }
    coinsVideoButtonAnim->Show();
    PlaySfx(ClipType::buttonSlide);
    float delay = Utils::RemoteValue::GetParameter(COLLECT_BUTTON_DELAY, COLLECT_BUTTON_DELAY_DEFAULT);
    if (TQPluginsBinding::IsInReview()) delay = std::min(delay, 0.5f);
    // The get button comes last; until this delay is over only the video offers stand there. Zero
    // or less skips the wait.
    if (delay > 0) co_await Seconds(delay);
    getButtonAnim->Show();
}

/// The winner rolls out first, unless the player has seen enough.
Routine MatchRaceResultScreen::WaitForFinishAnim() {
    // Held input ends the wait at once. Otherwise it takes at least half a second, and longer
    // while the finish animation runs.
    const double earliest = Clock::Time() + 0.5;
    while (!Input::AnyHeld() && (Clock::Time() < earliest || CarTypeController::Instance()->IsFinishAnim))
        co_await NextFrame();
}

Routine MatchRaceResultScreen::ShowSum(Panel panel) {
    if (!panel) co_return;
    panel->Show();
    co_await Seconds(0.25);
}

void MatchRaceResultScreen::CountVictory() const {
    if (auto* rating = RateMeController::Instance()) rating->TryForceRateMeOnNextAttempt();
    auto* race = CarTypeController::Instance();
    race->SetCurrentLevel(race->CurrentLevel() + 1);
}

Routine MatchRaceResultScreen::ShowUnlockProgress() {
    if (canUnlockAnyCar && itsVictory) {
        // currentLevelProgress is still the share from before the race, so the bar visibly grows
        // although the new share is already stored.
        co_await ImageAnimAdd(currentLevelProgress, addLevelProgress);
        co_await Seconds(0.125);
        co_return;
    }
    if (canUnlockAnyCar) unlockImageAnim->Show();
    co_await Seconds(0.375);
}

// From 0.3 with 0.2 to add, the target is 0.5, and at the default speed of 0.4 a second the bar
// takes about half a second. Held input jumps to the target, and only a full bar plays the closing
// animations and sound.
Routine MatchRaceResultScreen::ImageAnimAdd(float from, float add) {
    constexpr int FramesPerTick = 5;
    const float target = Clamp01(from + add);
    ShowProgress(from);
    unlockImageAnim->Show();
    co_await Seconds(0.5);
    RisingTicks ticks;
    for (int frame = 0; from < target && !Input::AnyHeld(); ++frame) {
        from += Clock::FrameTime() * unlockImageButtonSpeed;
        ShowProgress(std::min(from, target));
        if (frame % FramesPerTick == 0) ticks.Play();
        co_await NextFrame();
    }
    ShowProgress(target);
    if (target < 1) co_return;
    for (const auto& anim : unlockImageDoneAnims) anim->Enable();
    PlaySfx(ClipType::upgrade);
}

/// The offer follows the needle.
Routine MatchRaceResultScreen::CoinsVideoMultiplierCor() {
    while (true) {
        SetCoinsVideoMultiplier(multiplierIndicator->GetCurrentMultiplier());
        co_await NextFrame();
    }
}
