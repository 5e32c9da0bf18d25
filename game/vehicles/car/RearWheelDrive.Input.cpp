/*
 * Turns the pointer into drive, brake lights, boost and steering. ReadInput picks braking,
 * accelerating or coasting for the frame. StartDrag stores where the finger went down, and Drag,
 * called while accelerating, turns its travel into inputRotationZ and inputMoveFactor. MoveInLane
 * and TurnByDrag then apply these two, so they have to run after ReadInput.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameTutorial.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/math_gates/MathMultiplierController.h"

using namespace engine;

bool RearWheelDrive::IsDragging() const {
    // Tells whether this vehicle responds to dragging at all, not whether a finger is down.
    return CanUseRotateOnInput() || useTurnOnlyForCamera || MathMultiplierController::Instance();
}

void RearWheelDrive::StartDrag() {
    // Both marks start at the same point, so the first movement is measured from zero. A press and
    // release within one frame starts no drag.
    if (InputGetMouseButtonDown() && !InputGetMouseButtonUp() && IsDragging())
        startMousePosX = lastMousePosX = Input::Pointer().position.x;
}

void RearWheelDrive::ReadInput() {
    // Braking takes priority over a held finger, except for vehicles driven by a constant input
    // force.
    if (!useInputConstantForce && (forceBraking || FinishTarget::IsDone))
        HoldBrake();
    else if (InputGetMouseButton())
        Accelerate();
    else
        Coast();
}

void RearWheelDrive::SetBrakeLights(bool on) {
    // The material is touched only on a change, so this can be called every frame.
    if (brakin == on) return;
    brakin = on;
    SetBrakeMatColor(on ? stopMatColorOn : stopMatColorOff);
}

void RearWheelDrive::HoldBrake() {
    static constexpr EditionSet BoostsOnGround =
        Bikes | ProjectTypeHelper::GliderGroup | ToyCars | EditionSet{Edition09};
    exhoustParticlesFactor = 0;
    SetBrakeLights(currentRigidbodyForwardSpeedMagnitudeMS > 0);
    torque = 0;
    const bool isPressed = afterJump && InputGetMouseButtonDown();
    if (ProjectTypeHelper::IsPlaneGroup()) {  // whether budget is left or not
        if (isPressed) EnableBoost();
    } else {
        // These vehicles may boost only off the ground, so wheel contact ends a boost that is
        // already burning.
        const bool needsAir = useWheelTrans && !itsAirplane && !itsHelicopter && !canUseBoostOnGround;
        if (!ProjectTypeHelper::Is(BoostsOnGround) && (FinishTarget::IsDone || (needsAir && IsGrounded())))
            return DisableBoost();
        if (isPressed && currentFlyingBoostTime > 0) EnableBoost();
    }
    if (afterJump && InputGetMouseButtonUp()) DisableBoost();
}

void RearWheelDrive::Accelerate() {
    if (!ProjectTypeHelper::Is({Edition25})) {
        if (FinishTarget::IsDone)
            DisableBoost();
        else if (afterJump && InputGetMouseButtonDown())
            StartBoostByPress();
    }
    // Dragging ends with the first hit, but a constant input force keeps acting.
    if (!afterFirstHit || useInputConstantForce) Drag();
    exhoustParticlesFactor = Lerp(exhoustParticlesFactor, 1, Clock::FrameTime() * 0.33f);
    const float speed = currentRigidbodyForwardSpeedMagnitudeMS;
    if (speed >= 0)
        SetBrakeLights(false);
    else if (!flying && allowBoost)
        SetBrakeLights(true);
    // In a climbing game a press gives full torque for that frame alone; holding on lets it fade.
    if (!climbingGame || InputGetMouseButtonDown()) {
        torque = maxTorque;
        return;
    }
    // Both tests use the value from the start of the frame. With a maxTorque of 1000 it falls by
    // 650 a second down to 500, then by 150 a second.
    const float before = torque;
    if (before > maxTorque * 0.5f) torque -= 500 * Clock::FrameTime();
    if (before > 0) torque -= 150 * Clock::FrameTime();
}

void RearWheelDrive::StartBoostByPress() {
    const bool isTaught = GameTutorial::IsTutorialOnScene && GameTutorial::IsHandTutorialEnabled;
    if (!isTaught && !ProjectTypeHelper::Is({Edition09, Edition29, Edition36})) ThrowOffRider(false);
    // Plane editions may boost even with no budget left.
    if (currentFlyingBoostTime > 0 || ProjectTypeHelper::IsPlaneGroup()) EnableBoost();
}

void RearWheelDrive::Coast() {
    if (afterJump && InputGetMouseButtonUp()) {
        DisableBoost();
        // A glider whose budget is spent drops its rider when the finger lifts.
        if (currentFlyingBoostTime <= 0 && ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup)) {
            ThrowOffRider(false);
            EndBoostBudget();
        }
    }
    exhoustParticlesFactor = 0;
    torque = 0;
    if (climbingGame) return;
    if (currentRigidbodyForwardSpeedMagnitudeMS <= 0)
        SetBrakeLights(false);
    else if (!flying)
        SetBrakeLights(true);
}

/// Turns finger movement into a rotation in the air and a sideways move between math gates.
void RearWheelDrive::Drag() {
    if (useInputConstantForce && (afterJump || inputConstantBeforeJump)) inputRotationZ += inputConstantForceZ;
    if (!useInputConstantForce && !IsDragging()) return;
    const float x = Input::Pointer().position.x;
    currentMouseDelta = x - startMousePosX;
    currentMouseFixedDelta = x - lastMousePosX;
    // When the finger turns back, the origin moves to the turning point. Dragged from 100 to 300
    // and back to 290, the next frame at 280 measures -10, not 180, so the vehicle answers the new
    // direction soon.
    if (isInputGoRight ? currentMouseFixedDelta < -0.001f : currentMouseFixedDelta > 0.001f) {
        isInputGoRight = !isInputGoRight;
        startMousePosX = x;
    }
    if (afterJump) {
        const float share = ProjectTypeHelper::Is({Edition18}) ? 0.25f : CanUseTurnOnInput() ? 1 : 0.5f;
        // Grows for as long as the finger is held away from the origin: 100 pixels for one second
        // at a share of 0.5 changes it by -50.
        inputRotationZ -= share * currentMouseDelta * Clock::FrameTime();
    }
    if (afterJump || (useInputConstantForce && inputConstantBeforeJump))
        inputRotationZ = Clamp(inputRotationZ, -inputRotationMinMax, inputRotationMinMax);
    const float lane = MinMaxPosDiffX();
    // Unlike the rotation, the lane position follows the movement since the last frame, so a
    // resting finger holds it still.
    inputMoveFactor.x = Clamp(inputMoveFactor.x + currentMouseFixedDelta * 0.5f * Clock::FrameTime(), -lane, lane);
    lastMousePosX = x;
}

void RearWheelDrive::MoveInLane() {
    if (afterJump || !MathMultiplierController::Instance()) return;
    const Vector3 place = rigid->Position();
    // Height and forward position come from the body itself, so only the sideways place is
    // steered.
    inputMoveTarget = {Lerp(inputMoveTarget.x, inputMoveFactor.x, Clock::FrameTime() * inputMoveSpeed3), place.y,
                       place.z};
    rigid->MoveTo(inputMoveTarget);
}

void RearWheelDrive::TurnByDrag() {
    if (!afterJump && !(useInputConstantForce && inputConstantBeforeJump)) return;
    // Steering ends on water, and after the first hit unless a constant input force is in use.
    if (isOnWaterHit || !(useInputConstantForce || (CanUseRotateOnInput() && !afterFirstHit))) return;
    if (CanUseTurnOnInput()) {
        // A rotation of -40 gives a heading of 10 and a sideways force of 8000.
        inputRotationEuler.y = inputRotationZ * -0.25f;
        turnForce.x = inputRotationZ * -200;
        if (constForce) constForce->force.x = turnForce.x;  // a level may press it down
    }
    inputRotationEuler.z = inputRotationZ;
    // Covers part of the remaining angle each frame, so the vehicle eases into the rotation
    // instead of snapping to it.
    inputRotationTrans->SetLocalRotation(Slerp(inputRotationTrans->LocalRotation(),
                                               Quaternion::Euler(inputRotationEuler),
                                               Clock::FrameTime() * inputRotationSpeed));
}
