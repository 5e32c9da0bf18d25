/*
 * Runs four small decorations that share no state: a banner whose texture slides and rests by
 * turns, lights that come on in sequence, objects that are on while any input is held, and a meter
 * that smooths the speed of a target.
 */
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimLists.h"
#include "game/level/decoration/LightsAnim.h"
#include "game/level/decoration/StadionBannerSwapUV.h"
#include "game/level/decoration/SwitchOnInput.h"
#include "game/level/decoration/TransformSpeed.h"

using namespace engine;

void StadionBannerSwapUV::OnStart() {
    myMat = Get<Renderer>()->OwnMaterial();
    startPhaseTime = Clock::Time();
    updateAnim = true;
}

void StadionBannerSwapUV::OnUpdate() {
    if (updateAnim)
        Slide();
    else if (Clock::Time() - startPhaseTime >= pauseDuration)
        NextPhase();
}

void StadionBannerSwapUV::Slide() {
    animCursor += Clock::FrameTime() * animSpeed;
    myMat->SetOffset("_MainTex", Lerp(uv0, uv1, animCursor));
    const float end = Clamp01(animCursor);
    // Equal means that the cursor is still between 0 and 1. An overshoot such as 1.03, or -0.02 on
    // the way back, is set to the end it passed and finishes the slide.
    if (animCursor == end) return;
    animCursor = end;
    NextPhase();
}

void StadionBannerSwapUV::NextPhase() {
    startPhaseTime = Clock::Time();
    updateAnim = !updateAnim;
    // A rest has just begun. The wrap mode is looked at only when the rest is over, so even a
    // single slide is followed by a full pause before the component stops.
    if (!updateAnim) return;
    if (wrapMode == WrapMode::pingpong)
        animSpeed = -animSpeed;
    else if (wrapMode == WrapMode::loop)
        animCursor = 0;
    else
        SetEnabled(false);
}

void LightsAnim::OnStart() {
    SetAllActive(lights, false);
    // The routine divides by the number of lights, so it must not start with an empty list.
    if (!lights.empty()) StartRoutine(RunLights());
}

Routine LightsAnim::RunLights() {
    for (size_t i = 0;; i = (i + 1) % lights.size()) {
        if (i == 0) co_await Seconds(delay);
        if (lights[i]) lights[i]->SetActive(true);
        // A missing light still takes up its time, which keeps the rhythm of the round.
        co_await Seconds(interval);
        if (lights[i]) lights[i]->SetActive(false);
    }
}

void SwitchOnInput::OnUpdate() {
    const bool isHeld = Input::AnyHeld();
    SetAllActive(turnon, isHeld);
    if (trail) trail->emitting = isHeld;
}

void TransformSpeed::OnStart() {
    if (!target)
        Log::Error("Brak przypisanego obiektu do mierzenia prędkości!");
    else if (!speedText)
        Log::Error("Brak przypisanego UI Text do wyświetlania prędkości!");
    else
        lastPosition = target->Position();
}

void TransformSpeed::OnUpdate() {
    const float seconds = Clock::FrameTime();
    if (!target || seconds <= 0) return;  // a stopped game has no speed
    // Half a metre in 0.02 seconds gives 25 metres per second, whatever the direction.
    const float speed = Distance(target->Position(), lastPosition) / seconds;
    lastPosition = target->Position();
    // With a factor of 0.1 and a steady speed of 20 the value climbs from 0 to 2, then to 3.8. As
    // the factor applies per frame, the smoothing depends on the frame rate.
    smoothedSpeed = Lerp(smoothedSpeed, speed, smoothingFactor);
    Log::Error("Speed: " + std::to_string(RoundToInt(smoothedSpeed * 3.6f)) + " km/h");
}

ENUM(StadionBannerSwapUV::WrapMode, once, loop, pingpong);
DESCRIBE(StadionBannerSwapUV, Component) {
    FIELDS(uv0, uv1, animSpeed, pauseDuration, wrapMode);
}
DESCRIBE(LightsAnim, Component) {
    FIELDS(interval, delay, lights);
}
DESCRIBE(SwitchOnInput, Component) {
    FIELDS(turnon, trail);
}
DESCRIBE(TransformSpeed, Component) {
    FIELDS(target, speedText, smoothingFactor);
}
