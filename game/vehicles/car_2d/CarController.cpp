/*
 * Runs the car from its creation to the end of play. It waits disabled until HandleGameplayStart
 * loads the upgrade values and enables it; from then on OnUpdate turns a held touch into motor
 * speed, and OnLateUpdate guards the speed, feeds speedometer and sound, and either holds the car
 * on the ramp or, after the jump, steers it and tests for the end. The static functions act on the
 * one car that Instance finds and do nothing, or return zero, when there is none.
 */
#include "game/vehicles/car_2d/CarController.h"

#include "engine/input/Input.h"
#include "engine/physics2d/ConstantForce2D.h"
#include "engine/physics2d/Physics2D.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/vehicles/car_2d/Car2DParameters.h"
#include "game/vehicles/car_2d/Part2D.h"
#include "game/vehicles/car_2d/Part2D_CPI.h"
#include "game/vehicles/hud/Speedometer.h"

using namespace engine;

using Clip = SfxManager::ClipType;

CarController* CarController::Instance() {
    if (!instance) instance = FindFirst<CarController>();
    return instance;
}

CarController* CarController::Of(const Collider2D& shape) {
    return shape.Host()->layer == CarLayerValue() ? shape.Above<CarController>() : nullptr;
}

Vector3 CarController::Position() {
    const CarController* car = Instance();
    return car ? car->MyPosition() : Vector3();
}

void CarController::SetPosition(const Vector3& position) {
    if (CarController* car = Instance()) car->SetMyPosition(position);
}

Vector2 CarController::Velocity() {
    const CarController* car = Instance();
    return car ? car->MyVelocity() : Vector2();
}

void CarController::SetVelocity(Vector2 velocity) {
    if (CarController* car = Instance()) car->SetMyVelocity(velocity);
}

float CarController::AngularVelocity() {
    const CarController* car = Instance();
    return car && car->carRigid ? car->carRigid->Spin() : 0;
}

void CarController::SetAngularVelocity(float spin) {
    CarController* car = Instance();
    if (car && car->carRigid) car->carRigid->SetSpin(spin);
}

void CarController::AddForce(Vector2 force, ForceMode forceMode) {
    CarController* car = Instance();
    if (!car) return;
    if (car->carRigid) car->carRigid->AddForce(force, forceMode);
    // Body, wheels and parts each get the full force; it isn't divided among them.
    for (Body2D* wheel : car->Wheels()) wheel->AddForce(force, forceMode);
    for (const auto& part : car->allPartsCPI)
        if (part) part->AddForce(force, forceMode);
}

void CarController::SetMyPosition(const Vector3& position) {
    // Must be read before the body moves: MyPosition comes from the body, so afterwards the
    // difference would be zero and the wheels would stay behind.
    posDiff2D = (position - MyPosition()).XY();
    if (carRigid) carRigid->SetPosition(position.XY());
    MoveWheels(posDiff2D);
}

Clip CarController::engineClipType() const {
    return itsElectricCar ? Clip::engineElectricLoop : itsAirplane ? Clip::enginePlaneLoop : Clip::engineLoop;
}

// Before the run

void CarController::OnCreate() {
    IgnoreGameOverVelocity = IgnoreGameOverUpsideDown = false;
    instance = this;
    CollectPieces();
    cf2d = Get<ConstantForce2D>();
    if (cf2d) cf2d->SetEnabled(true);
    capsule = Get<CapsuleCollider2D>();

    // Both wheels share one material, so SetVehicleParameters changes the grip of both with one
    // value. It is made here and therefore destroyed in OnDestroy.
    wheelMatRef = Make<SurfaceMaterial2D>();
    wheelMatRef->friction = 1;
    for (const WheelJoint2D* joint : {frontwheel.Get(), backwheel.Get()})
        if (joint && joint->connectedBody)
            for (Collider2D* shape : joint->connectedBody->Colliders()) shape->material = wheelMatRef;
}

void CarController::OnStart() {
    SetEnabled(false);
    if (GameManager* game = GameManager::Instance()) {
        game->OnGameplayStart.Subscribe(this, &CarController::HandleGameplayStart);
        game->OnGameplayStop.Subscribe(this, &CarController::HandleGameplayStop);
    }
    // Colliders that are off at this point are not remembered, so switching the parts on later
    // leaves those off.
    for (Part2D* part : AllBelow<Part2D>())
        if (part->IsColliderEnabled()) partsWithCollider.emplace_back(part);
    if (boostObject) boostObject->SetActive(false);
}

void CarController::OnDestroy() {
    if (instance == this) instance = nullptr;
    Destroy(wheelMatRef);
}

void CarController::SetPartColliders(bool on) const {
    for (const auto& part : partsWithCollider)
        if (part) part->EnableCollider(on);
}

// On the ramp

void CarController::HandleGameplayStart() {
    const Car2DParameters* upgrades = Car2DParameters::Instance();
    LevelSelectController* levels = LevelSelectController::Instance();
    if (upgrades && levels) {
        Clock::SetTimeScale(upgrades->GetStartTimeScale(-1));
        const int engineLevel = upgrades->engineUpgradeIndexPerLevel() + levels->PredefinedEngineLevel();
        const int boostLevel = upgrades->boostUpgradeIndexPerLevel() + levels->PredefinedBoostLevel();
        // Only Edition05 upgrades the boost by itself. With engine 5 and boost 2 it gets (5, 2),
        // the others (5, 5).
        SetVehicleParameters(engineLevel, ProjectTypeHelper::Is({Edition05}) ? boostLevel : engineLevel);
    }
    SetPartColliders(false);
    // Enabled only after the parameters are set, so the first OnUpdate drives with this run's
    // speed and torque.
    SetEnabled(true);
    if (!itsElectricCar) PlaySfx(Clip::engineStart);
    if (SfxManager* sounds = SfxManager::Instance()) sounds->PlaySoundLoop(engineClipType());
}

void CarController::SetVehicleParameters(int engineLevel, int boostLevel) {
    const Car2DParameters* upgrades = Car2DParameters::Instance();
    if (!upgrades) return;
    // The level multiplies the power, so level 0 gives no boost; a power of 0.5 at level 4 gives
    // 2.
    boostFactor = upgrades->GetBoostPower(boostLevel, false) * float(boostLevel);
    boostTime = upgrades->GetBoostTime(Clamp(boostLevel, 0, 100), false);
    engineLevel = Clamp(engineLevel, 0, 100);
    speedF = upgrades->GetSpeed(engineLevel, true);
    torqueF = upgrades->GetTorque(engineLevel, true);
    wheelMatRef->friction = upgrades->GetFriction(engineLevel, true);
    angularVelocitySpeed = upgrades->vehicleAngularSpeed;
    angularVelocityLimit = upgrades->vehicleAngularLimit;
    airTimeReset = true;
    enginePitch = enginePitchMinMax.x;
    ReseatWheels();
}

void CarController::OnUpdate() {
    if (!Input::Pointer().held) {
        // Without a touch the wheels roll freely. currentMotorSpeed is kept, so the next touch
        // goes on from it.
        for (WheelJoint2D* joint : {frontwheel.Get(), backwheel.Get()})
            if (joint) joint->useMotor = false;
        return;
    }
    const float share = Clock::FrameTime() * motorSpeedLerpSpeed;
    if (currentMotorSpeed > 0) {  // it rolls backwards: first to a gentle start
        const WheelJoint2D* driven = powerOnRearWheels ? frontwheel : backwheel;
        currentMotorSpeed = Lerp(driven ? driven->JointSpeed() : 0, -100, 2 * share);
    } else {
        // Closes a share of the gap each frame: with a share of 0.04 and speedF 1000 it goes from
        // 0 to -40, then to -78.4, in ever smaller steps toward -1000.
        currentMotorSpeed = Lerp(currentMotorSpeed, -speedF, share);
    }
    if (powerOnRearWheels && frontwheel) frontwheel->SetMotor({currentMotorSpeed, torqueF});
    if (powerOnFrontWheels && backwheel) backwheel->SetMotor({currentMotorSpeed, torqueF});
}

void CarController::OnLateUpdate() {
    const PrimaryPointer touch = Input::Pointer();
    if (touch.down) ExhaustParticles(true);
    if (touch.up) ExhaustParticles(false);
    if (!afterJumpDelay) KeepSpeed();
    // Metres per second to km/h: 20 shows as 72. It comes after KeepSpeed, so that a corrected
    // speed is shown.
    if (auto* display = Speedometer::Instance()) display->SetSpeed(3.6f * MyVelocity().Length());
    if (!afterJump) {
        SetEnginePitch();
        HoldOnRamp();
    } else {
        SteerInAir();
        SoundEngineRevs();
        CheckGameOver();
    }
}

/// Forward it never slows down before the boost is over.
void CarController::KeepSpeed() {
    // minVelocityVector is a floor that rises with the car: with a floor of 12, a car at (11, -2)
    // is set to (12, -2), and one at (13, -1) raises the floor to 13. The vertical part stays
    // free, or the car couldn't follow the ramp or gravity.
    const Vector2 velocity = MyVelocity();
    if (velocity.x < minVelocityVector.x) {
        minVelocityVector.y = velocity.y;
        carRigid->SetVelocity(minVelocityVector);
    } else {
        minVelocityVector = velocity;
    }
}

void CarController::SetEnginePitch() {
    // Plays the pitch of the frame before, then works out the next: with the default limits, 50
    // m/s gives 1.8 under a held touch and 1.44 without, while 10 m/s is raised to 0.6.
    if (SfxManager* sounds = SfxManager::Instance()) sounds->SetSoundPitch(engineClipType(), enginePitch);
    enginePitch = Clamp(MyVelocity().Length() * (Input::Pointer().held ? 0.036f : 0.0288f), enginePitchMinMax.x,
                        enginePitchMinMax.y);
}

void CarController::HoldOnRamp() const {
    const Vector2 up = Host()->Up().XY();
    const auto ramp = Physics2D::Ray(MyPosition().XY(), -up, 10, Layers::Mask({"ground2D"}));
    // A one-sided spring: 2.1 metres above the ramp where 2 are expected gives a pull of 500
    // toward it, 1.9 gives none. With no ground within 10 metres nothing pulls.
    if (ramp && ramp->distance > expectedRampDistance)
        carRigid->AddForce(up * ((ramp->distance - expectedRampDistance) * -5000));
}

void CarController::HandleGameplayStop() {
    if (SfxManager* sounds = SfxManager::Instance()) {
        sounds->StopSound(engineClipType());
        sounds->StopSound(Clip::engineLoopMedium);
    }
    SetEnabled(false);
}

DESCRIBE(CarController, Car2D) {
    FIELDS(powerOnRearWheels, powerOnFrontWheels, motorSpeedLerpSpeed, itsElectricCar, itsAirplane, enginePitchMinMax,
           steerInAirAfterJump, expectedRampDistance, rolloverDistance, angularVelocitySpeed, angularVelocityLimit,
           airTimeStartDelay, airTimeCoinsInterval, airTimeCoinsIncrease);
    OPERATIONS(TeleportAtTheEnd);
}
