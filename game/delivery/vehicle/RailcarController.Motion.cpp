/*
 * Moves the visible parts of a unit: wheels, leaning body, bumps, and what belongs to planes and
 * ships. SetBodyRotate leads; it settles the angles first, then the bump, then the parts of the
 * special vehicles. SetWheelsSpeed leaves currentWheelSpeed behind, which the ships' rotators use.
 * Angles and offsets creep toward their goals by the frame time, so the methods count on one call
 * per frame.
 */
#include "game/delivery/vehicle/RailcarController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "game/delivery/plane/PlaneParts.h"
#include "game/delivery/plane/PlaneThrottleButton.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/delivery/vehicle/VehicleSway.h"

using namespace engine;

using MoveState = TrainContainer::TrainMoveState;
using LoadState = TrainContainer::TrainLoadState;

const TrainContainer& RailcarController::MainTrain() const {
    const auto* game = TrainGameManager::Instance();
    return game && game->mainTrain ? *game->mainTrain : *tc;
}

void RailcarController::SetWheelsSpeed(float speedFactor) {
    // Offroad the wheels spin faster: an offroadFactor of 0.5 multiplies the driven share by 6, 0
    // leaves it as it is.
    currentWheelSpeed = wheelMotion.addConstantWheelSpeed +
                        wheelMotion.wheelsSpeedFactorMultiplier * speedFactor * (offroadFactor * 10 + 1);
    if (rotateWheelAnimState) {
        rotateWheelAnimState->speed = currentWheelSpeed;
        return;
    }
    // A wheel speed of 1 means 10 radians per second, so a frame of 0.02 seconds turns the wheel
    // by about 11.5 degrees.
    const float degrees = currentWheelSpeed * Clock::FrameTime() * 10 * ToDegrees;
    for (SceneObject* wheel : wheelsToRotateManually)
        if (wheel) wheel->Turn(Vector3::Right, degrees);
}

// The leaning body

void RailcarController::SetBodyRotate(float factor) {
    if (MainTrain().SpeedFactorGlobalMultiplier() < 0) factor = -factor;
    // Runs from 1 to -1: a product of -0.5 or less gives 1, 0 gives 0, and 0.5 or more gives -1.
    const float braking = 1 - 2 * Clamp01(lean.bodyRotateFactor * factor + 0.5f);
    bodyAngles.x =
        Lerp(bodyAngles.x, lean.forwardRotationAngle * braking, Clock::FrameTime() * lean.bodyRotateLerpFactor);
    LeanSideways();
    chassis.railwayMeshTransform->SetLocalAngles(bodyAngles);
    // Stands before UpdateFalling, which sets the whole local position: on a plane the bump is
    // overwritten.
    UpdateBump();
    if (isAPlaneVehicle)
        UpdateFalling();
    else if (isABoatVehicle)
        UpdateShipParts();
    if (turningAnimationState) SetTurnAnim(steerAngle / 45);
}

void RailcarController::LeanSideways() {
    if (isAPlaneVehicle || isABoatVehicle) steerAngle = GetPlaneSteerAngle();
    if (isABoatVehicle) return;
    const float share = Clock::FrameTime() * lean.bodyRotateSidewaysFactor;
    if (isAPlaneVehicle) {
        const bool isSlowing = tc->trainMoveState == MoveState::slow || tc->trainMoveState == MoveState::braking;
        bodyAngles.z = Lerp(bodyAngles.z, -steerAngle, share * (isSlowing ? 9 : 1));
    } else if (lean.bodyRotateSidewaysFactor > 0) {
        const TrainContainer& train = MainTrain();
        const float turn = train.currentTurnAngleRaw;
        bodyAngles.z =
            Lerp(bodyAngles.z, CalculateSidewaysRotation(lean.sidewaysRotationAngle, turn, train.currentSpeed),
                 share * CalculateSidewaysRotationFactor(std::fabs(turn)));
    }
}

// How fast the body follows: 10 on a nearly straight path, 5 at an input of 1.1, 1 from 3 on. So
// it leans slowly into a sharp bend and rights itself quickly after it.
float RailcarController::CalculateSidewaysRotationFactor(float input) {
    if (input <= 0.1f) return 10;
    if (input >= 3) return 1;
    return 10 / ((input - 0.1f) * (input - 0.1f) + 1);
}

float RailcarController::CalculateSidewaysRotation(float maxBodyRotationAngle, float currentPathRotationFactor,
                                                   float currentVehicleSpeedFactor) {
    // A turn of 2 at speed 0.3 with a largest angle of 5 gives 3 degrees; a product beyond 1 stays
    // at 5.
    return Clamp(currentPathRotationFactor * currentVehicleSpeedFactor, -1.0f, 1.0f) * maxBodyRotationAngle;
}

void RailcarController::SetBump(float bumpHeight) {
    // Half the height at a standstill, the full height from speed 1 on: 0.2 at speed 0.5 gives
    // 0.15.
    currentBumpHeight = std::fmin(bumpHeight, (MainTrain().currentSpeed * 0.5f + 0.5f) * bumpHeight);
}

void RailcarController::UpdateBump() {
    Vector3 position = chassis.railwayMeshTransform->LocalPosition();
    if (currentBumpHeight > 0) {
        position.y = defaultBodyLocalPosY + currentBumpHeight;
        // Aims a little below 0, because a Lerp toward 0 itself would come ever closer without
        // ending the bump.
        currentBumpHeight = Lerp(currentBumpHeight, -0.05f, Clock::FrameTime() * 5);
    }
    if (currentBumpHeight <= 0) {
        currentBumpHeight = 0;
        position.y = defaultBodyLocalPosY;
    }
    chassis.railwayMeshTransform->SetLocalPosition(position);
}

void RailcarController::SetTurnAnim(float turn) {
    turningAnimationState->SetNormalizedTime(Clamp01((1 - turn) / 2) * turningAnimationState->Length());
    wheelMotion.turningAnimation->Sample();
}

// Planes and ships

float RailcarController::GetPlaneSteerAngle() {
    if (!ptb) ptb = FindFirst<PlaneThrottleButton>();
    return ptb ? ptb->SteerAngle() : 0;
}

void RailcarController::UpdateFalling() {
    const float time = Clock::FrameTime(), speed = tc->currentSpeed, input = Clamp01(tc->inputFactor);
    const bool isServed = tc->trainLoadState == LoadState::loadingOrUnloadingProcess ||
                          tc->trainLoadState == LoadState::loadingOrUnloadingDrivingUp;
    // Unless the branch below applies, the plane settles ten times as fast as in flight. In
    // autoAcceleration it rises only while the input grows from one call to the next; an input
    // held steady lets it sink.
    float goal = 0, rate = plane.fallRate * 10;
    if (!isServed && tc->trainMoveState == MoveState::autoAcceleration) {
        const bool isRising = input > _lastInput;
        goal = isRising ? plane.maxUpOffset * Clamp(speed, 0.0f, 2.0f) : 0;
        rate = isRising ? plane.riseRate : plane.fallRate;
    }
    currentPlaneUpDelta.y = Lerp(currentPlaneUpDelta.y, goal, rate * time);
    // At speed 0 the rate is 0 too, so the plane keeps its sideways offset instead of sliding
    // back.
    currentPlaneUpDelta.x = Lerp(currentPlaneUpDelta.x, steerAngle * 0.25f * speed, time * speed * 2);
    chassis.railwayMeshTransform->SetLocalPosition(currentPlaneUpDelta);
    _lastInput = input;
}

// Needs the steerAngle that LeanSideways has just taken from the button, and the wheel speed of
// the last SetWheelsSpeed.
void RailcarController::UpdateShipParts() {
    const MoveState state = tc->trainMoveState;
    const bool isStopping = state == MoveState::slow || state == MoveState::braking || state == MoveState::stop;
    if (ship.modelSteerOffset) ship.modelSteerOffset->ApplySteerVisual(isStopping ? 100 : steerAngle);
    for (RotateFromSpeed* rotator : ship.vehicleRotators)
        if (rotator) rotator->SetSpeed(currentWheelSpeed);
    for (ControlSurfaceAnimator* surface : ship.vehicleSteerAnimators)
        if (surface) surface->AddRotation(steerAngle);
}
