/*
 * Holds a plane still until the run starts, then steers it by setting the velocity and rotation of
 * its body. OnStart makes the body kinematic and switches updates off, and HandleGameplayStart
 * undoes both. From then on OnUpdate turns and accelerates while the two lerp flags are set, and
 * FlyUp sets the rotation flag again for a second attitude.
 */
#include "game/level/scenery/Airplane.h"

#include "engine/input/Input.h"
#include "game/level/RunStart.h"

using namespace engine;

void Airplane::OnStart() {
    targetRotation = Quaternion::Euler(targetRotationEuler);
    rigid = Get<Body>();
    rigid->kinematic = true;
    AtRunStart(this, &Airplane::HandleGameplayStart);
    SetEnabled(false);
}

void Airplane::HandleGameplayStart() {
    SetEnabled(true);
    // Clearing the flag here lets OnUpdate call this method a second time on release and get past
    // the return below.
    waitForInputUp = std::exchange(activateOnInputUp, false);
    if (waitForInputUp) return;
    rigid->kinematic = false;
    lerpRotation = lerpSpeed = true;
    if (flyUpDelay > 1) CallAfter(flyUpDelay, &Airplane::FlyUp);
}

void Airplane::FlyUp() {
    targetRotation = Quaternion::Euler(flyUpRotation);
    lerpRotation = true;
}

void Airplane::OnUpdate() {
    if (waitForInputUp) {
        if (!Input::Pointer().up) return;
        HandleGameplayStart();
    }
    if (lerpRotation) Turn();
    if (lerpSpeed) Accelerate();
    rigid->SetVelocity(-Host()->Up() * currentFixedVelocity);
}

void Airplane::Turn() {
    Quaternion rotation = TurnToward(rigid->Rotation(), targetRotation, Clock::FrameTime() * lerpRotationSpeed);
    // Within a tenth of a degree the turn snaps to its target and ends, so SetRotation is no
    // longer called until FlyUp.
    if (AngleBetween(rotation, targetRotation) < 0.1f) {
        rotation = targetRotation;
        lerpRotation = false;
    }
    rigid->SetRotation(rotation);
}

void Airplane::Accelerate() {
    // At 4 per second, a fixedVelocity of 20 is reached after 5 seconds.
    currentFixedVelocity = MoveToward(currentFixedVelocity, fixedVelocity, Clock::FrameTime() * lerpSpeedSpeed);
    if (fixedVelocity - currentFixedVelocity >= 0.05f) return;
    currentFixedVelocity = fixedVelocity;
    lerpSpeed = false;
}

DESCRIBE(Airplane, Component) {
    FIELDS(activateOnInputUp, fixedVelocity, lerpRotationSpeed, lerpSpeedSpeed, targetRotationEuler, flyUpDelay,
           flyUpRotation);
}
