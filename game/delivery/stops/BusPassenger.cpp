/*
 * Places a waiting figure and moves it in a straight line to a target. Init sets the start and
 * switches the updates off, StartWalk switches them on, and WalkEnd hides the figure and raises
 * `walkEnd`, for which the boarding routines wait.
 */
#include "game/delivery/stops/BusPassenger.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"

using namespace engine;

void BusPassenger::Init(SceneObject* slot) {
    // Stays the start of later walks until the next Init.
    pos0 = slot->Position();
    Host()->SetPose(pos0, slot->Rotation());
    Host()->SetActive(true);
    if (animation && !idleAnimNames.empty())
        animation->Play(idleAnimNames[size_t(Random::Shared().Range(0, int(idleAnimNames.size())))]);
    SetEnabled(false);
}

void BusPassenger::StartWalk(Vector3 _pos1, bool loadAnim) {
    pos1 = _pos1;
    playSitSound = loadAnim;
    inHalfWay = walkEnd = false;
    animTimeCursor = 0;
    distance = Distance(pos0, pos1);
    Host()->SetPose(pos0, Quaternion::Look(pos1 - pos0));
    Host()->SetActive(true);  // who got on before may wait here again
    if (animation) animation->Play(walkAnimName);
    // With speed 2 and distance 4 this is 0.5, and the cursor gains 2 * 0.5 = 1 per second. The
    // lower bound avoids dividing by zero when both ends coincide.
    currentSpeedCalculatedFromDistance = speed / std::fmax(distance, 0.01f);
    SetEnabled(true);
}

void BusPassenger::OnUpdate() {
    animTimeCursor += Clock::FrameTime() * speed * currentSpeedCalculatedFromDistance;
    SetPosition(Lerp(pos0, pos1, animTimeCursor));
    const float remaining = Distance(Position(), pos1);
    // Halfway and arrival are noted in different frames, so even a walk of no length takes two
    // updates.
    if (!inHalfWay)
        inHalfWay = remaining <= distance / 2;
    else if (remaining <= 0.01f)
        WalkEnd();
}

void BusPassenger::WalkEnd() {
    walkEnd = true;
    Host()->SetActive(false);
    if (auto* sounds = SfxManager::Instance(); sounds && playSitSound) sounds->PlaySound(SfxClipType::glassBreak1);
}

DESCRIBE(BusPassenger, Component) {
    FIELDS(animation, idleAnimNames, walkAnimName, speed);
}
