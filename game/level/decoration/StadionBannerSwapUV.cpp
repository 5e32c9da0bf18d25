/*
 * Slides a banner's texture from one offset to another and rests after each slide. One flag tells
 * the two phases apart, and NextPhase flips it and restarts the clock for the rest.
 */
#include "game/level/decoration/StadionBannerSwapUV.h"

#include "engine/core/Clock.h"
#include "engine/render/Renderer.h"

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
    // At a speed of 0.5 a slide takes 2 seconds; a negative speed runs it backwards.
    animCursor += Clock::FrameTime() * animSpeed;
    myMat->SetOffset("_MainTex", Lerp(uv0, uv1, animCursor));
    const float end = Clamp01(animCursor);
    if (animCursor == end) return;
    animCursor = end;
    NextPhase();
}

void StadionBannerSwapUV::NextPhase() {
    startPhaseTime = Clock::Time();
    updateAnim = !updateAnim;
    if (!updateAnim) return;
    // Going back and forth keeps the cursor at the end it reached and turns the speed round, while
    // a loop jumps to the start.
    if (wrapMode == WrapMode::pingpong)
        animSpeed = -animSpeed;
    else if (wrapMode == WrapMode::loop)
        animCursor = 0;
    else
        SetEnabled(false);
}

ENUM(StadionBannerSwapUV::WrapMode, once, loop, pingpong);

DESCRIBE(StadionBannerSwapUV, Component) {
    FIELDS(uv0, uv1, animSpeed, pauseDuration, wrapMode);
}
