/*
 * Plays the clips of a player by name, with the arrow keys to step through them and space to start
 * the present one again.
 */
#include "game/core/preview/AnimationTest.h"

#include "engine/input/Keys.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

void AnimationTest::OnStart() {
    if (!anim) anim = Get<ClipPlayer>();
    if (!anim) return;
    for (const ClipState* state : anim->States()) animNames.push_back(state->name);
}

void AnimationTest::OnUpdate() {
    if (!anim || animNames.empty()) return;
    if (loop && !anim->IsPlaying()) Play();
    if (InputWrapper::GetKeyDown(Keys::Right)) Move(1);
    if (InputWrapper::GetKeyDown(Keys::Left)) Move(-1);
    if (InputWrapper::GetKeyDown(Keys::Space)) Play();
}

void AnimationTest::Move(int by) {
    const int count = int(animNames.size());
    // Adding the count keeps the sum from going below zero: with 5 clips, one back from 0 gives (0
    // - 1 + 5) % 5 = 4.
    animIndex = (animIndex + by + count) % count;
    Play();
}

void AnimationTest::Play() {
    // Shift is read anew at each start, so letting it go ends the loop after the running clip.
    loop = InputWrapper::GetKey(Keys::LeftShift);
    anim->Play(animNames[animIndex]);
    if (animNameTxt) animNameTxt->SetText(animNames[animIndex] + " [" + std::to_string(animIndex) + "]");
}

DESCRIBE(AnimationTest, Component) {
    FIELDS(anim, animNameTxt);
}
DESCRIBE(AnimationPathDrawer, Component) {
    FIELDS(clipName, samplesPerSecond, pathColor, startColor, endColor, dotRadius, drawDots, drawLine);
}
