#include "game/delivery/vehicle/RailcarController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/PlaySfx.h"
#include "game/delivery/plane/PlaneParts.h"
#include "game/delivery/plane/PlaneThrottleButton.h"
#include "game/delivery/road/WaysideThing.h"
#include "game/delivery/vehicle/Overboard.h"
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
    currentWheelSpeed = wheelMotion.addConstantWheelSpeed +
                        wheelMotion.wheelsSpeedFactorMultiplier * speedFactor * (offroadFactor * 10 + 1);
    if (rotateWheelAnimState) {
        rotateWheelAnimState->speed = currentWheelSpeed;
        return;
    }
    const float degrees = currentWheelSpeed * Clock::FrameTime() * 10 * ToDegrees;
    for (SceneObject* wheel : wheelsToRotateManually)
        if (wheel) wheel->Turn(Vector3::Right, degrees);
}

// The leaning body

void RailcarController::SetBodyRotate(float factor) {
    if (MainTrain().SpeedFactorGlobalMultiplier() < 0) factor = -factor;
    const float braking = 1 - 2 * Clamp01(lean.bodyRotateFactor * factor + 0.5f);
    bodyAngles.x =
        Lerp(bodyAngles.x, lean.forwardRotationAngle * braking, Clock::FrameTime() * lean.bodyRotateLerpFactor);
    LeanSideways();
    constexpr float rollTime = 1.1f;  // seconds
    _rollLeft = std::fmax(_rollLeft - Clock::FrameTime() / rollTime, 0);
    const Vector3 roll = Vector3::Forward * (360 * SmoothStep(0, 1, _rollLeft));
    EaseShaking();
    chassis.railwayMeshTransform->SetLocalAngles(bodyAngles + roll + Shaking() - Vector3::Right * _nose);
    UpdateBump();
    if (isAPlaneVehicle)
        UpdateFalling();
    else if (isABoatVehicle)
        UpdateShipParts();
    if (turningAnimationState) SetTurnAnim(steerAngle / 45);
}

/// Each unit behind it is shaken after the one before, and the last one loses some of its load.
void RailcarController::KnockThoseBehind() {
    constexpr float later = 0.22f;
    float left = 1;
    for (RailcarController* unit : tc->railcars)
        if (unit && unit != this) unit->_shakeLeft = left += later;
    RailcarController* last = tc->railcars.empty() ? nullptr : tc->railcars.back().Get();
    if (auto* load = last && last != this ? last->Below<Overboard>() : nullptr) load->Throw();
}

void RailcarController::EaseShaking() {
    const float seconds = isAPlaneVehicle ? 1.6f : prevRailcar ? 1.3f : 0.9f;
    _shakeLeft = std::fmax(_shakeLeft - Clock::FrameTime() / seconds, 0);
}

void RailcarController::Knock() {
    _shakeLeft = 1;
    if (!prevRailcar && tc) KnockThoseBehind();
    if (ship.modelSteerOffset) ship.modelSteerOffset->SpinRound();
    if (auto* deck = Below<Overboard>()) deck->Throw();
    if (plane.smokeWhenHit) plane.smokeWhenHit->Play();
}

Vector3 RailcarController::Shaking() const {
    if (isABoatVehicle) return Vector3::Zero;
    if (_shakeLeft >= 1) return Vector3::Zero;                        // its turn comes
    const float most = isAPlaneVehicle ? 50 : prevRailcar ? 30 : 11;  // degrees
    return Vector3::Forward * (most * _shakeLeft * std::sin((prevRailcar ? 3 : 5) * Pi * _shakeLeft));
}

void RailcarController::LeanSideways() {
    if (isAPlaneVehicle || isABoatVehicle) steerAngle = GetPlaneSteerAngle();
    if (isABoatVehicle) return;
    const float share = Clock::FrameTime() * lean.bodyRotateSidewaysFactor;
    if (isAPlaneVehicle) {
        const bool isSlowing = tc->trainMoveState == MoveState::slow || tc->trainMoveState == MoveState::braking;
        const float banking = tc->flightHeight > 0 && !tc->IsInTheAir() ? 0.12f : 1;  // its wings keep off the ground
        bodyAngles.z = Lerp(bodyAngles.z, -steerAngle * banking, share * (isSlowing || banking < 1 ? 9 : 1));
    } else if (lean.bodyRotateSidewaysFactor > 0) {
        const TrainContainer& train = MainTrain();
        const float turn = train.currentTurnAngleRaw;
        bodyAngles.z =
            Lerp(bodyAngles.z, CalculateSidewaysRotation(lean.sidewaysRotationAngle, turn, train.currentSpeed),
                 share * CalculateSidewaysRotationFactor(std::fabs(turn)));
    }
}

float RailcarController::CalculateSidewaysRotationFactor(float input) {
    if (input <= 0.1f) return 10;
    if (input >= 3) return 1;
    return 10 / ((input - 0.1f) * (input - 0.1f) + 1);
}

float RailcarController::CalculateSidewaysRotation(float maxBodyRotationAngle, float currentPathRotationFactor,
                                                   float currentVehicleSpeedFactor) {
    return Clamp(currentPathRotationFactor * currentVehicleSpeedFactor, -1.0f, 1.0f) * maxBodyRotationAngle;
}

void RailcarController::SetBump(float bumpHeight) {
    currentBumpHeight = std::fmin(bumpHeight, (MainTrain().currentSpeed * 0.5f + 0.5f) * bumpHeight);
    // One that flies drops into a hole in the air.
    if (isAPlaneVehicle && tc->flightHeight > 0) currentPlaneUpDelta.y -= currentBumpHeight;
}

void RailcarController::UpdateBump() {
    Vector3 position = chassis.railwayMeshTransform->LocalPosition();
    if (currentBumpHeight > 0) {
        position.y = defaultBodyLocalPosY + currentBumpHeight;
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

Vector3 RailcarController::SteeredAside() const {
    const float metres = ship.modelSteerOffset ? ship.modelSteerOffset->Aside()
                         : isAPlaneVehicle     ? currentPlaneUpDelta.x
                                               : aside.Middle();
    return Host()->Right() * metres + Vector3::Up * (climbed + heldUp);
}

void RailcarController::UpdateFalling() {
    const float time = Clock::FrameTime(), speed = tc->currentSpeed, input = Clamp01(tc->inputFactor);
    const bool isServed = tc->trainLoadState == LoadState::loadingOrUnloadingProcess ||
                          tc->trainLoadState == LoadState::loadingOrUnloadingDrivingUp;
    float goal = 0, rate = plane.fallRate * 10;
    if (!isServed && tc->trainMoveState == MoveState::autoAcceleration) {
        const bool isRising = input > _lastInput;
        goal = isRising ? plane.maxUpOffset * Clamp(speed, 0.0f, 2.0f) : 0;
        rate = isRising ? plane.riseRate : plane.fallRate;
    }
    currentPlaneUpDelta.y = Lerp(currentPlaneUpDelta.y, goal, rate * time);
    currentPlaneUpDelta.x = Lerp(currentPlaneUpDelta.x, steerAngle * 0.25f * speed, time * speed * 2);
    if (tc->passHeight > 0) PassAirfields(time);
    if (plane.steerHeight > 0) SteerUp(time);
    // Straight up, however steep its way is.
    const Vector3 passing = Host()->PointToLocal(Position() + Vector3::Up * heldUp);
    chassis.railwayMeshTransform->SetLocalPosition(currentPlaneUpDelta + passing +
                                                   Vector3::Up * (climbed + TouchDown(time)));
    _lastInput = input;
}

float RailcarController::TouchDown(float time) {
    constexpr float ground = 0.4f, hopTime = 1.1f, height = 2.4f, wheels = 1.1f;  // metres, seconds, metres, metres
    constexpr int puffs = 24;                                                     // from each wheel
    const float up = HeightOnWay();
    if (up > tc->flightHeight) {
        _flies = tc->flightHeight > 0;
    } else if (up < ground && std::exchange(_flies, false)) {
        _hopLeft = 1;
        PlaySfx(SfxClipType::burnout);
    }
    const float before = std::exchange(_hopLeft, std::fmax(_hopLeft - time / hopTime, 0));
    const auto* game = TrainGameManager::Instance();
    if (const int count = CeilToInt(before * puffs) - CeilToInt(_hopLeft * puffs); count > 0 && game && game->tyreSmoke)
        for (const float side : {-wheels, wheels})
            game->tyreSmoke->Emit({.position = Host()->PointToWorld({side, 0, 0})}, count);
    return height * _hopLeft * std::fabs(std::sin(2 * Pi * _hopLeft));
}

/// It decides up there, before its way goes down.
void RailcarController::PassAirfields(float time) {
    constexpr float quickness = 7;  // per second
    const float up = Position().y;
    const bool isDriving = tc->trainMoveState == MoveState::autoAcceleration;
    if (!isDriving) {
        _passes = false;
    } else if (up > 0.9f * tc->passHeight) {
        const bool didPass = std::exchange(_passes, tc->PassesNextStop());
        if (_passes && !didPass && tc->MAIN_TRAIN && !prevRailcar) tc->TellThatItPasses();
    }
    heldUp = Lerp(heldUp, _passes ? std::fmax(tc->passHeight - up, 0) : 0, quickness * time);
}

/// Less and less on the way down to an airfield.
void RailcarController::SteerUp(float time) {
    constexpr float free = 14, quickness = 3.5f, dive = 1.5f,
                    steepness = 4.5f;  // metres, per second, degrees per metre
    const bool isDriving = tc->trainMoveState == MoveState::autoAcceleration;
    constexpr float overLand = 1, leap = 0.75f, leapTime = 2.8f;  // metres, share of the way down, seconds
    const float up = HeightOnWay(), climb = isDriving && ptb ? ptb->Climb() : 0;
    const bool isOverWater = plane.skimHeight > 0 && heldUp < overLand;
    const float above = up + currentPlaneUpDelta.y;
    _thrownUp = std::fmax(_thrownUp - time / leapTime, 0);
    const float room = climb < 0 && isOverWater
                           ? std::fmax(above - plane.skimHeight, 0) * (1 - leap * SmoothStep(0, 1, _thrownUp))
                           : plane.steerHeight;
    const float goal = climb * room * InverseLerp(tc->flightHeight, free, up);
    const float levelled = std::asin(Clamp(Host()->Forward().y, -1.0f, 1.0f)) * ToDegrees * Clamp01(heldUp / 4);
    _nose = Lerp(_nose, Clamp((goal - climbed) * steepness, -24.0f, 24.0f) - levelled, 6 * time);
    climbed = Lerp(climbed, goal, (goal < climbed ? dive : quickness) * time);
    if (plane.skimHeight > 0) climbed = std::fmax(climbed, std::fmin(plane.skimHeight - above, 0));
    if (isOverWater && up > free) SkimWater(time);
}

/// It dives into the sea, which throws it up again.
void RailcarController::HitWater() {
    const auto* game = TrainGameManager::Instance();
    WaysideThing* splash = game && tc->MAIN_TRAIN && !prevRailcar ? game->splash : nullptr;
    if (!splash || _thrownUp > 0) return;
    const Vector3 place = Position() + SteeredAside();
    splash->HappenAt({place.x, 0, place.z}, Rotation());
    _thrownUp = 1;
}

/// Spray below the wings of who flies low.
void RailcarController::SkimWater(float time) {
    constexpr float wet = 0.9f, low = 4, wings = 3.4f, puffs = 30;  // metres, per second and wing
    const auto* game = TrainGameManager::Instance();
    const float up = Position().y + currentPlaneUpDelta.y + climbed;
    if (up < plane.skimHeight + wet) HitWater();
    if (!game || !game->tyreSmoke || up > plane.skimHeight + low || Random::Shared().Range(0.0f, 1.0f) > puffs * time)
        return;
    for (const float side : {-wings, wings}) {
        const Vector3 wing = Position() + SteeredAside() + Host()->Right() * side;
        game->tyreSmoke->Emit({.position = Vector3(wing.x, 0, wing.z)}, 1);
    }
}

void RailcarController::UpdateShipParts() {
    const MoveState state = tc->trainMoveState;
    const bool isStopping = state == MoveState::slow || state == MoveState::braking || state == MoveState::stop;
    if (ship.modelSteerOffset) ship.modelSteerOffset->ApplySteerVisual(isStopping ? 100 : steerAngle);
    for (RotateFromSpeed* rotator : ship.vehicleRotators)
        if (rotator) rotator->SetSpeed(currentWheelSpeed);
    for (ControlSurfaceAnimator* surface : ship.vehicleSteerAnimators)
        if (surface) surface->AddRotation(steerAngle);
}
