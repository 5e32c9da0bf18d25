/*
 * Both triggers end in PlayAnim, which uses up allowPlay, so later calls do nothing.
 */
#include "game/level/set_pieces/ObstacleAnimation.h"

#include "engine/physics/Collider.h"

using namespace engine;

void ObstacleAnimation::OnStart() {
    anim = Get<ClipPlayer>();
    // Multiplying by the length makes animSpeed count in rounds: a clip of 4 s at animSpeed 1 runs
    // at speed 4 and takes one second.
    if (auto* state = anim->State(animName)) state->speed = animSpeed * state->Length();
    if (playOn == PlayOn::awake) PlayAnim();
}

void ObstacleAnimation::OnTriggerEnter(Collider& other) {
    if (playOn != PlayOn::triggerEnter || other.isTrigger) return;  // not a volume that lies over it
    if (auto* volume = Get<Collider>()) volume->SetEnabled(false);
    PlayAnim();
}

void ObstacleAnimation::PlayAnim() {
    if (std::exchange(allowPlay, false)) anim->Play();
}

ENUM(ObstacleAnimation::PlayOn, triggerEnter, awake);

DESCRIBE(ObstacleAnimation, Component) {
    FIELDS(playOn, animName, animSpeed);
    OPERATIONS(PlayAnim);
}
