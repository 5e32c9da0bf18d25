/*
 * Sets the speed of its animations from the share that the static start event brings; a share of
 * 0.5 gives 1.75 with the default limits. Until then they run at minSpeed.
 */
#include "game/racing/track_race/GameplaySpeedAnimatedObject.h"

#include "game/core/ui/AnimatedObject.h"
#include "game/racing/track_race/BaseAnimController.h"

using namespace engine;

void GameplaySpeedAnimatedObject::OnCreate() {
    OnAnimStart(0, 0);
    BaseAnimController::OnAnimStartStaticEvent.Subscribe(this, &GameplaySpeedAnimatedObject::OnAnimStart);
}

void GameplaySpeedAnimatedObject::OnAnimStart(float, float share) {
    for (AnimatedObject* anim : anims)
        if (anim) anim->SetSpeed(Lerp(minSpeed, maxSpeed, share));
}

DESCRIBE(GameplaySpeedAnimatedObject, Component) {
    FIELDS(minSpeed, maxSpeed, anims);
}
