/*
 * Each enabling makes the panel opaque and usable, then starts a routine that waits, fades it out
 * and switches its object off. The header's OnDisable stops that routine, so a panel hidden midway
 * begins afresh the next time.
 */
#include "game/level/ui/AutoFadeCanvasGroup.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiGroup.h"

using namespace engine;

static void SetUsable(UiGroup& panel, bool usable) {
    panel.interactable = panel.blocksInput = usable;
}

void AutoFadeCanvasGroup::OnEnable() {
    auto* panel = Get<UiGroup>();
    panel->alpha = 1;
    SetUsable(*panel, true);
    const bool isFirst = !std::exchange(hasBeenEnabled, true);
    if (disableInNextAnim && !isFirst) disableInNextAnim->SetActive(false);
    StartRoutine(FadeAndDisable(isFirst ? firstDelay : nextDelay));
}

Routine AutoFadeCanvasGroup::FadeAndDisable(float delay) {
    if (useUnscaledTime)
        co_await RealSeconds(delay);
    else
        co_await Seconds(delay);
    const Ref<UiGroup> panel = Get<UiGroup>();
    // Input is cut before the fade, so a vanishing panel can't be pressed.
    SetUsable(*panel, false);
    const float before = panel->alpha;
    for (float elapsed = 0; elapsed < fadeDuration;) {
        elapsed += useUnscaledTime ? Clock::UnscaledFrameTime() : Clock::FrameTime();
        panel->alpha = before * (1 - Clamp01(elapsed / fadeDuration));
        co_await NextFrame();
    }
    // Needed for a fadeDuration of 0, where the loop above never runs.
    panel->alpha = 0;
    Host()->SetActive(false);
}

DESCRIBE(AutoFadeCanvasGroup, Component) {
    FIELDS(firstDelay, nextDelay, fadeDuration, useUnscaledTime, disableInNextAnim);
}
