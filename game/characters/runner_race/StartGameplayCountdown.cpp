/*
 * Runs the countdown of a starting run as one routine that awaits smaller ones for growing, fading
 * and shaking the text. Waits and animations go by real or unscaled time, because the game clock
 * may stand at 0 meanwhile and scaled time would not advance. The parts share the object's scale
 * and the text's colour, so each begins with what the one before has left. The object is switched
 * off when the routine or the run ends.
 */
#include "game/characters/runner_race/StartGameplayCountdown.h"

#include "engine/audio/AudioClip.h"
#include "engine/math/Random.h"
#include "engine/ui/UiText.h"
#include "game/characters/sound/AudioSourcePool.h"
#include "game/level/RunStart.h"

using namespace engine;

void StartGameplayCountdown::OnCreate() {
    countdownText = Get<UiText>();
    countdownText->SetText("");
}

void StartGameplayCountdown::OnStart() {
    AtRunStart(this, &StartGameplayCountdown::OnGameplayStart);
    AtRunEnd(this, &StartGameplayCountdown::OnGameplayStop);
}

void StartGameplayCountdown::OnGameplayStart() {
    StartRoutine(Countdown());
}

/// A run can be given up before it has begun.
void StartGameplayCountdown::OnGameplayStop() {
    // While the object is active, the countdown may still be holding the clock at 0. Once it has
    // switched itself off, the time scale is no longer its to change.
    if (setTimescaleTo0 && Host()->IsActive()) Clock::SetTimeScale(1);
    Host()->SetActive(false);
}

static void PlayFlat(AudioClip* clip, float volume, float pitch) {
    if (auto* pool = AudioSourcePool::Instance()) pool->PlayClip2D(clip, volume, pitch);
}

Routine StartGameplayCountdown::Countdown() {
    co_await RealSeconds(0.01);
    if (setTimescaleTo0) Clock::SetTimeScale(0);
    OnCountdownStart.Raise();
    PlayFlat(audioClips[0], 0.1f, 1);
    co_await Step("3", 1);
    PlayFlat(audioClips[1], 0.3f, 1.05f);
    co_await Step("2", 1.33f);
    PlayFlat(audioClips[2], 0.6f, 1.1f);
    co_await Step("1", 1.67f);
    PlayFlat(audioClips[3], 0.5f, 1);
    // The clock runs again before the event goes out, so its handlers find the game in motion.
    Clock::SetTimeScale(1);
    OnCountdownEnd.Raise();
    co_await Go();
    Host()->SetActive(false);
}

// The steps; their parts are shares of the interval.

void StartGameplayCountdown::ShowText(const std::string& text, const Color& color) {
    countdownText->SetText(text);
    countdownText->color = color.WithAlpha(1);
    Host()->SetLocalScale({});
}

Routine StartGameplayCountdown::Step(std::string text, float scale) {
    ShowText(text, Color::White);
    // The three shares add up to 1: an interval of 1 second has 0.35 of growing, 0.4 of rest and
    // 0.25 of shrinking to nothing.
    co_await Grow(0.35f * countDownInterval, scale);
    co_await RealSeconds(0.4f * countDownInterval);
    co_await FadeTo(0.25f * countDownInterval, 0);
}

Routine StartGameplayCountdown::Go() {
    ShowText("GO!", goColor);
    co_await Grow(0.35f * countDownInterval, 1);
    co_await FadeTo(0.35f * countDownInterval, 2.5f);
    co_await ScreenShakeUI(0.3f * countDownInterval, 30);
}

// Starts at 1 - 2.70158 + 1.70158 = 0, peaks near 1.1 at about t = 0.58 and settles at 1.
float StartGameplayCountdown::EaseOutBack(float t) {
    const float left = t - 1;
    return 1 + 2.70158f * left * left * left + 1.70158f * left * left;
}

Routine StartGameplayCountdown::Grow(float duration, float scale) {
    for (float elapsed = 0; elapsed < duration;) {
        // Time is added before drawing, so the last pass reaches a share of exactly 1 and the full
        // scale. A duration of 0 skips the loop and with it the division.
        elapsed += Clock::UnscaledFrameTime();
        Host()->SetLocalScale(Vector3::One * (scale * EaseOutBack(Clamp01(elapsed / duration))));
        co_await NextFrame();
    }
}

/// Vanishes on the way to so many times its size.
Routine StartGameplayCountdown::FadeTo(float duration, float times) {
    const Vector3 from = Host()->LocalScale();
    for (float elapsed = 0; elapsed < duration;) {
        elapsed += Clock::UnscaledFrameTime();
        // Fast at first: halfway through, faded is 1 - 0.25 = 0.75 and the alpha is already down
        // to 0.25.
        const float left = 1 - Clamp01(elapsed / duration), faded = 1 - left * left;
        Host()->SetLocalScale(Lerp(from, from * times, faded));
        countdownText->color.a = 1 - faded;
        co_await NextFrame();
    }
}

Routine StartGameplayCountdown::ScreenShakeUI(float duration, float magnitude) {
    const Vector3 rest = Host()->LocalPosition();
    auto& random = Random::Shared();
    for (float elapsed = 0; elapsed < duration; elapsed += Clock::UnscaledFrameTime()) {
        const float x = random.Range(-1.0f, 1.0f), y = random.Range(-1.0f, 1.0f);
        // Measured from the resting place and not from the last offset, so the shaking cannot make
        // the text drift.
        Host()->SetLocalPosition(rest + Vector3(x, y) * magnitude);
        co_await NextFrame();
    }
    Host()->SetLocalPosition(rest);
}

DESCRIBE(StartGameplayCountdown, Component) {
    FIELDS(countDownInterval, audioClips, setTimescaleTo0, OnCountdownStart, OnCountdownEnd, goColor);
}
