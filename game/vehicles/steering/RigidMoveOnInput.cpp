/*
 * Steers the current vehicle sideways by finger or slider while gameplay runs. Each update first
 * checks whether steering has ended, then reads the pointer, moves the target x, slides the body
 * towards it and turns the nose with the movement. The last pointer, target and position are
 * stored after these steps, because the steps measure their changes against them; listeners are
 * told at the end. GameplayStart enables the updates, and GameplayStop or the end of the run
 * disables them.
 */
#include "game/vehicles/steering/RigidMoveOnInput.h"

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/level/slingshot/RampSlingshotController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

void RigidMoveOnInput::OnCreate() {
    if (auto* game = GameManager::Instance()) {
        game->OnGameplayStart.Subscribe(this, &RigidMoveOnInput::GameplayStart);
        game->OnGameplayStop.Subscribe(this, &RigidMoveOnInput::GameplayStop);
    }
}

void RigidMoveOnInput::OnStart() {
    OnInitEvent.Raise(this);
    SetEnabled(false);
}

void RigidMoveOnInput::OnDestroy() {
    CanMove = false;
}

void RigidMoveOnInput::GameplayStart() {
    rwd = CurrentVehicle();
    startMousePosX = lastMousePosX = MousePos().x;
    if (!rwd) return;
    SetEnabled(true);
    const PrimaryPointer pointer = Input::Pointer();
    // A finger already down at the start counts as steering; otherwise it would be ignored until
    // it is lifted and pressed again.
    wasInputDown = pointer.held || pointer.down;
    OnStartSteeringEvent.Raise();
}

void RigidMoveOnInput::GameplayStop() {
    OnStopSteeringEvent.Raise();
    SetEnabled(false);
}

void RigidMoveOnInput::OnUpdate() {
    // The order matters: the run must be able to end even while a finger is down that doesn't
    // steer.
    if (!rwd || HasEnded() || !ReadInput()) return;
    if (isMoveAvailable()) {
        FollowInput();
        Slide();
    }
    isForcingAngularVelocity = false;
    if (isRotateAvailable()) Turn();
    lastMousePosX = MousePos().x;
    lastMoveTarget = moveTarget;
    lastPosition = rwd->rigid->Position().x;
    Tell();
}

/// Who is thrown off his vehicle jumps with the throw, not when the vehicle starts.
bool RigidMoveOnInput::HasJumped() const {
    const RagdollController* rider = ProjectTypeHelper::IsRagdollGroup() ? rwd->ragdollController.Get() : nullptr;
    return rider ? rider->physicRagdollEnabled : rwd->afterJump;
}

bool RigidMoveOnInput::HasEnded() {
    const bool isUpsideDown = rwd->rigid->Host()->Up().y < 0;
    const bool isAtRest =
        VehicleMotion::IsMinVelocityReached() || (isUpsideDown && VehicleMotion::IsMinVelocityTwiceReached());
    // After the jump, coming to rest ends the steering and brakes the vehicle.
    if (HasJumped() && isAtRest) {
        GameplayStop();
        rwd->EnableBraking();
        return true;
    }
    // Otherwise steering lasts until the first hit, braking or an empty boost, whichever comes
    // first. The vehicle isn't braked here and may go on by itself.
    if (!rwd->afterFirstHit && !rwd->braking && rwd->boostTimeNormalized() > 0) return false;
    GameplayStop();
    return true;
}

void RigidMoveOnInput::InputDown() {
    // Further calls during the same press must not move its starting point.
    if (wasInputDown) return;
    wasInputDown = true;
    startMousePosX = lastMousePosX = MousePos().x;
}

/// False while a finger is down whose press was not for the steering.
bool RigidMoveOnInput::ReadInput() {
    const PrimaryPointer pointer = Input::Pointer();
    if (pointer.up) wasInputDown = false;  // in a long frame the next press may follow at once
    if (pointer.down && pointer.held && !wasInputDown) {
        InputDown();
    } else if (pointer.held) {
        if (!wasInputDown) return false;
        const float x = MousePos().x, width = Device::facts.screenSize.x;
        // One is the way since the press as a share of the screen, the other the way since the
        // last frame on a screen 1080 wide: 20 pixels of 2160 count as 10.
        currentMouseViewportDeltaX = (x - startMousePosX) / width;
        currentMouseFixedDeltaX = (x - lastMousePosX) * 1080 / width;
        if (std::fabs(currentMouseFixedDeltaX) > 0.001f && isInputGoRight != (currentMouseFixedDeltaX > 0)) {
            isInputGoRight = !isInputGoRight;
            // Turning back then steers from here at once, without first undoing the whole way out.
            // It takes effect from the next frame, as this frame's offset is already worked out.
            if (resetInputOnOppositeDirection) startMousePosX = x;
        }
    }
    // No finger is fine too: the body still slides to its last target and the nose comes back.
    return true;
}

void RigidMoveOnInput::FollowInput() {
    const float follow = GetMoveMultiplier(*rwd->rigid) * globalMoveSpeedMultiplier * Clock::FrameTime();
    if (isSliderOnly) {
        // A factor of 0 or less takes the slider's target over at once, without smoothing.
        moveTarget = moveFactorSpeedSlider > 0 ? Lerp(moveTarget, sliderMoveTarget, moveFactorSpeedSlider * follow)
                                               : sliderMoveTarget;
    } else if (!Input::Pointer().held) {
        return;
    } else if (useViewportOffset) {
        // The finger's offset stands for a place in the band, limited to its edges, and not for a
        // step.
        moveTarget =
            moveRangeMinMax * Clamp(ShareOf(currentMouseViewportDeltaX, viewportPercentToMaxPos, 0), -1.0f, 1.0f);
    } else {
        // Steps add up here. The sum itself is limited, so a finger that went far past the edge
        // steers back without delay.
        moveTarget = Clamp(moveTarget + currentMouseFixedDeltaX * 0.4f * follow, -moveRangeMinMax, moveRangeMinMax);
    }
}

void RigidMoveOnInput::Slide() {
    Body& body = *rwd->rigid;
    const Vector3 position = body.Position();
    moveTargetFixedDelta = moveTarget - lastMoveTarget;
    positionFixedDelta = 0;
    // The goal starts again from the body when that has moved, and otherwise goes on from the last
    // goal, so frames between physics steps add up. With a target of 4 and a share of 0.25, it
    // goes to 1 and then 1.75 while the body still reads 0.
    if (position.x != std::exchange(slideStart, position.x)) slideGoal = position.x;
    if (std::fabs(slideGoal - moveTarget) <= 0.005f) return;
    const float rate = isSliderOnly ? moveSpeedSlider : useViewportOffset ? moveSpeedViewport : moveSpeed;
    const float share = Clock::FrameTime() * rate * GetSpeedMultiplier(body) * globalMoveSpeedMultiplier;
    slideGoal = Lerp(slideGoal, moveTarget, share);
    body.MoveTo({slideGoal, position.y, position.z});
    positionFixedDelta = slideGoal - lastPosition;
}

/// The nose follows the movement and comes back by itself.
void RigidMoveOnInput::Turn() {
    const float frameTime = Clock::FrameTime();
    const float speedMultiplier = GetSpeedMultiplier(*rwd->rigid);
    const float way = rotUseMoveInsteadPos ? moveTargetFixedDelta : positionFixedDelta;
    const float gain = (rotUseMoveInsteadPos ? 360 : 720) * rotateFactor * speedMultiplier;
    const float restoring = rotateRestoreSpeed * speedMultiplier * (rotUseMoveInsteadPos ? 1 : 1.5f);
    // Without a finger nothing pushes the nose aside, and the next step draws it back to 0. At a
    // gain of 720, a way of 0.1 in 0.02 seconds adds 1.44 degrees.
    if (Input::Pointer().held && std::fabs(way) > 0.001f)
        rotateTarget = Clamp(rotateTarget + frameTime * way * gain, -rotateRangeMinMin, rotateRangeMinMin);
    rotateTarget = Lerp(rotateTarget, 0, frameTime * restoring * globalRotSpeedMultiplier);
    TurnBody(frameTime * rotateSpeed * speedMultiplier * globalRotSpeedMultiplier);
}

void RigidMoveOnInput::TurnBody(float share) {
    Body& body = *rwd->rigid;
    const Quaternion rotation = body.Rotation();
    // As in Slide, small turns add up until the body has really turned.
    if (!(rotation == std::exchange(turnStart, rotation))) turnGoal = rotation;
    Vector3 angles = rotation.Angles();
    // The heading is absolute: 0 points straight down the level, whatever way the body faced
    // before.
    angles.y = rotateTarget;
    if (useAxisZ) angles.z = rotateTarget * multiplierAxisZ;
    if (fallsOnWheels && IsStandingOnEnd()) angles.x = 0;
    const Quaternion goal = Quaternion::Euler(angles);
    if (AngleBetween(turnGoal, goal) <= 0.05f) return;
    if (forceAngularVelocityToZero) {
        // With this option on, the vehicle keeps its own spin in the air and isn't turned here.
        if (rwd->allWheelsInAir) return;
        const Vector3 spin = body.Spin();
        body.SetSpin({spin.x, spin.y * 0.33f, spin.z});
    }
    isForcingAngularVelocity = true;
    turnGoal = Slerp(turnGoal, goal, share);
    body.TurnTo(turnGoal);
}

/// What holds its direction also holds it upright there.
bool RigidMoveOnInput::IsStandingOnEnd() const {
    const Body& body = *rwd->rigid;
    // The nose points more than 30 degrees up or down while hardly anything rises or falls, so it
    // leans on something and doesn't fly.
    return rwd->allWheelsInAir && std::fabs(rwd->Host()->Forward().y) > 0.5f && std::fabs(body.Velocity().y) < 1;
}

void RigidMoveOnInput::Tell() {
    // lastPosition must already hold this frame's x, so this runs after OnUpdate has stored it.
    targetFactor = ShareOf(moveTarget, moveRangeMinMax, targetFactor);
    positionFactor = ShareOf(lastPosition, moveRangeMinMax, positionFactor);
    rotateTargetFactor = ShareOf(rotateTarget, rotateRangeMinMin, rotateTargetFactor);
    OnTargetAndCurrentFactorEvent.Raise(targetFactor, positionFactor, rotateTargetFactor);
    OnTargetAndCurrentValueEvent.Raise(moveTarget, lastPosition, rotateTarget);
}

void RigidMoveOnInput::SetValueFromSlider(float value) {
    // A value of 0.5 in a range of 8 means 4 metres; with finger steering the slider is ignored.
    if (isSliderOnly) sliderMoveTarget = moveRangeMinMax * value;
}

bool RigidMoveOnInput::isMoveAvailable() const {
    if (!rwd || rwd->braking) return false;
    if (rwd->allWheelsInAir) return moveInAir || (moveInAirWhenBoost && rwd->addFlyingBoost);
    // On the ground after the jump, sliding needs a raised undestroyableSemafor. Before it, a ramp
    // sling that is enabled blocks the steering.
    if (HasJumped() || !useBeforeJump) return rwd->undestroyableSemafor > 0;
    const auto* slingshot = RampSlingshotController::Instance();
    return !slingshot || !slingshot->SlingshotEnabled();
}

bool RigidMoveOnInput::isRotateAvailable() const {
    if (isMoveAvailable()) return true;
    // In the air the nose may turn even where sliding isn't allowed.
    return rwd && rwd->allWheelsInAir && (rotateInAir || (rotInAirWhenBoost && rwd->addFlyingBoost));
}

Vector2 RigidMoveOnInput::MousePos() const {
    const Vector2 position = Input::Pointer().position, screen = Device::facts.screenSize;
    if (!useViewportOffset) return position;
    // Offsets are shares of the screen in this mode, so a pointer beyond its edge counts as on the
    // edge.
    return {Clamp(position.x, 0.0f, screen.x), Clamp(position.y, 0.0f, screen.y)};
}

Vector2 RigidMoveOnInput::MouseViewportPos() const {
    return MousePos() / Device::facts.screenSize;
}

DESCRIBE(RigidMoveOnInput, Component) {
    FIELDS(globalMultiplier, multipierByVelocity, forceAngularVelocityToZero, resetInputOnOppositeDirection,
           moveByVelocity, globalMoveSpeedMultiplier, useViewportOffset, viewportPercentToMaxPos, moveSpeedViewport,
           moveFactorSpeedSlider, moveSpeedSlider, useBeforeJump, moveInAir, moveInAirWhenBoost, moveRangeMinMax,
           moveSpeed, globalRotSpeedMultiplier, rotUseMoveInsteadPos, rotateInAir, rotInAirWhenBoost, rotateFactor,
           rotateSpeed, rotateRestoreSpeed, rotateRangeMinMin, useAxisZ, multiplierAxisZ, fallsOnWheels);
    OPERATIONS(UseOnlySlider, SetValueFromSlider, InputDown, InputUp);
}
