/*
 * Drives several small pieces of screen behaviour that don't call one another. The labels and the
 * level picture are set in a single call, while the blinking image and the swinging width advance
 * in OnUpdate from a stored time or width. The fading panel runs as a routine that is started on
 * each enabling and ends by switching its own object off.
 */
#include "engine/core/Clock.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiImage.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/level/ui/AutoFadeCanvasGroup.h"
#include "game/level/ui/ButtonBlink.h"
#include "game/level/ui/ButtonLabels.h"
#include "game/level/ui/RectTransformWidthAnimator.h"
#include "game/level/ui/SceneSpriteSetter.h"
#include "game/level/ui/SetLocalPositionAtAwake.h"

using namespace engine;

void ButtonLabels::SetSymmetrical(bool symmetrical) {
    SceneObject& labels = trans ? *trans : *Host();
    labels.SetLocalPosition(symmetrical ? symmetricLocalPos : asymmetricLocalPos);
    labels.SetLocalScale(symmetrical ? symmetricLocalScale : asymmetricLocalScale);
}

void ButtonBlink::OnStart() {
    // The first flip comes a full interval after the start, not in the first frame.
    nextBlinkTime = Clock::RealTime() + blinkInterval;
}

void ButtonBlink::OnUpdate() {
    const double now = Clock::RealTime();
    if (nextBlinkTime >= now) return;
    // Intervals missed in a long frame are dropped: after a pause of 2 s with an interval of 0.75
    // s, the image flips once.
    nextBlinkTime = now + blinkInterval;
    if (auto* image = Get<UiImage>()) image->SetEnabled(!image->IsEnabled());
}

static void SetUsable(UiGroup& panel, bool usable) {
    panel.interactable = panel.blocksInput = usable;
}

void AutoFadeCanvasGroup::OnEnable() {
    auto* panel = Get<UiGroup>();
    panel->alpha = 1;
    SetUsable(*panel, true);
    // The exchange returns the old value and sets the flag in one step, so only the first enabling
    // sees false and gets firstDelay.
    const bool isFirst = !std::exchange(hasBeenEnabled, true);
    if (disableInNextAnim && !isFirst) disableInNextAnim->SetActive(false);
    StartRoutine(FadeAndDisable(isFirst ? firstDelay : nextDelay));
}

// The wait and the fade use the same clock, so with useUnscaledTime off both follow game time.
Routine AutoFadeCanvasGroup::FadeAndDisable(float delay) {
    if (useUnscaledTime)
        co_await RealSeconds(delay);
    else
        co_await Seconds(delay);
    const Ref<UiGroup> panel = Get<UiGroup>();
    SetUsable(*panel, false);
    // The fade starts from the alpha found after the wait, so a value changed meanwhile causes no
    // jump.
    const float before = panel->alpha;
    for (float elapsed = 0; elapsed < fadeDuration;) {
        // Time is added before the alpha is set, so the last pass reaches 0. With a fadeDuration
        // of 2, 0.5 s leaves 0.75 of the starting alpha.
        elapsed += useUnscaledTime ? Clock::UnscaledFrameTime() : Clock::FrameTime();
        panel->alpha = before * (1 - Clamp01(elapsed / fadeDuration));
        co_await NextFrame();
    }
    panel->alpha = 0;
    Host()->SetActive(false);
}

void RectTransformWidthAnimator::OnEnable() {
    if (!rectTransform) rectTransform = Get<UiRect>();
    // The width at this moment becomes the middle of the swing.
    originalWidth = rectTransform->ExtraSize().x;
}

void RectTransformWidthAnimator::OnUpdate() {
    const Vector2 size = rectTransform->ExtraSize();
    const float widest = originalWidth * changePercent / 100;
    // The time is held between 0.001 and 0.1 s, so a long frame can move the width by no more than
    // a tenth of a second's worth.
    const float step = widest * Clamp(Clock::UnscaledFrameTime(), 0.001f, 0.1f) * speed;
    // The edge is tested before the step, so the width may pass it by up to one step; the frame
    // that finds it passed only turns the direction.
    const bool isOnTheWay = increasing ? size.x < originalWidth + widest : size.x > originalWidth - widest;
    if (isOnTheWay)
        rectTransform->SetExtraSize({size.x + (increasing ? step : -step), size.y});
    else
        increasing = !increasing;
}

void SceneSpriteSetter::SetSpriteForCurrentScene() {
    if (spritesByScene.empty()) return Log::Warning("[SceneSpriteSetter] Tablica spritesByScene jest pusta.");
    const int last = int(spritesByScene.size()) - 1;
    // With 5 sprites, level index 7 is clamped to 4 and shows the last one.
    if (auto* image = Get<UiImage>())
        image->sprite = spritesByScene[Clamp(LevelSelectController::CurrentLevelIndex(), 0, last)];
}

DESCRIBE(ButtonLabels, Component) {
    FIELDS(symmetricLocalPos, symmetricLocalScale, asymmetricLocalPos, asymmetricLocalScale, trans);
}
DESCRIBE(ButtonBlink, Component) {
    FIELDS(blinkInterval);
}
DESCRIBE(AutoFadeCanvasGroup, Component) {
    FIELDS(firstDelay, nextDelay, fadeDuration, useUnscaledTime, disableInNextAnim);
}
DESCRIBE(RectTransformWidthAnimator, Component) {
    FIELDS(rectTransform, changePercent, speed);
}
DESCRIBE(SetLocalPositionAtAwake, Component) {
    FIELDS(awakeLocalPos);
}
DESCRIBE(SceneSpriteSetter, Component) {
    FIELDS(spritesByScene);
    OPERATIONS(SetSpriteForCurrentScene);
}
