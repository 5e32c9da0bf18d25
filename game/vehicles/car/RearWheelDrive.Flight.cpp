/*
 * Takes the vehicle from the ramp into the air. Trigger contacts lead up to it, and a JumpTrigger
 * starts Jump, which releases the vehicle, reads the level's flight settings, resets the drag and
 * switches camera, particles and sound. Jump does nothing while afterJump is set, so the
 * changeover is not repeated in flight. Routines started there finish the work later: one reports
 * the jump speed, another gives back the rotation and pushes the vehicle over.
 */
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/core/edition/ProjectTypeHelper.h"

#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/particles/ParticlesManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/volumes/SetParametersTrigger.h"
#include "game/level/volumes/ShowParticleTrigger.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/hud/SpeedParticlesController.h"
#include "game/vehicles/hud/Speedometer.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "game/vehicles/wheels/EasySuspension.h"

using namespace engine;

void RearWheelDrive::OnTriggerEnter(Collider& other) {
    if (!IsEnabled() || !isSelected || IsIgnored(*other.Host())) return;
    const auto note = [&](const char* what) {
        if (SHOW_TRIGGER_DEBUG) Log::Error(std::string("[Car] OnTriggerEnter ::: ") + what + " " + other.ObjectName());
    };
    // At most one branch runs. An object that carries both a ShowParticleTrigger and a JumpTrigger
    // counts as the ramp's end and causes no jump.
    if (other.Get<ShowParticleTrigger>()) {
        note("ShowParticleTrigger");
        EnterRampEnd();
    } else if (auto* ramp = other.Get<JumpTrigger>(); ramp && !afterJump) {
        note("!afterJump && JumpTrigger");
        JumpAt(*ramp);
    } else if (auto* tuning = other.Get<SetParametersTrigger>()) {
        note("SetParametersTrigger");
        EnterDownhill();
        tuning->TriggerNow();
        // Switched off so that this volume does not apply its tuning a second time.
        other.SetEnabled(false);
    }
    // Runs after any of the branches above, but just for colliders that belong to a body.
    Body* body = other.AttachedBody();
    if (!body) return;
    if (afterJump && GameManager::inGameplay && !IsOwnLayer(other.Host()->layer)) DoHitVibration(*body);
    additionalEvents.OnTrigger(true);
}

void RearWheelDrive::EnterRampEnd() {
    static constexpr EditionSet LooksAhead = ProjectTypeHelper::VehicleGroup.Without({Edition07, Edition26});
    if (ProjectTypeHelper::Is(LooksAhead)) SetCameraState(CameraMove::State::beforeJump);
    if (auto* particles = ParticlesManager::Instance()) particles->PlayRampParticles();
}

void RearWheelDrive::EnterDownhill() {
    allowBoost = true;
    SetCameraState(CameraMove::State::downhill);
    if (auto* lines = SpeedParticlesController::Instance()) lines->ShowParticle();
    if (auto* tuning = CarParameterManager::Instance()) SetParameters(tuning->currentParameters);
}

/// A game that the first hint halts at the ramp's edge has not flown meanwhile.
double RearWheelDrive::TimeSinceJump() const {
    // The slower clock wins. If the game halts for 3 seconds at 0.2 s into the flight, the clocks
    // say 3.2 and 0.2, and the result is 0.2; at double game speed they say 1 and 2, and the
    // result is 1.
    return std::min(Clock::UnscaledTime() - jumpTime, Clock::Time() - jumpGameTime);
}

void RearWheelDrive::JumpAt(JumpTrigger& ramp) {
    ramp.TriggerNow();
    // Sits between the ramp's two calls, so TriggerAfter already finds the vehicle in flight.
    Jump();
    ramp.TriggerAfter();
}

void RearWheelDrive::Jump() {
    if (afterJump) return;
    if (auto* game = GameManager::Instance()) game->SetTimescaleAfterJump();
    if (auto* points = PointsManager::Instance()) points->StartCheckingPoints();
    LeaveRamp();
    // Has to come before FreezeRotation, which chooses its method by useInputAngularVelocity.
    ReadFlightSettings();
    SetCameraState(CameraMove::State::jump);
    if (flyParticles) flyParticles->SetActive(true);
    SetRidingParticles(false);
    // Vehicles moved by their transform go straight into landing and braking.
    if (TransformMoveOnInput::CanMove) {
        landing = true;
        EnableBraking();
    }
    // Taken before HandleJump, so nothing done to the ragdoll there shifts the starting point.
    startHopPos = ragdollController ? ragdollController->position() : Position();
    if (ragdollController) ragdollController->HandleJump();
    flying = afterJump = true;
    if (easySuspension) {
        easySuspension->naturalFrequency = defaultNaturalFrequency;
        easySuspension->dampingRatio = defaultDampingRatio;
    }
    // Drag measures from here, so finger travel from the ride does not turn the vehicle in the
    // air.
    startMousePosX = Input::Pointer().position.x;
    // Both clocks are stamped together because TimeSinceJump compares them.
    jumpTime = Clock::UnscaledTime();
    jumpGameTime = Clock::Time();
    if (capsuleHelper) capsuleHelper->SetActive(false);
    StartRoutine(GetJumpSpeed(), "GetJumpSpeed");
    if (auto* lines = SpeedParticlesController::Instance()) {
        if (ProjectTypeHelper::Is(CarEditions | EditionSet{Edition02}))
            lines->FadeOutParticle();
        else
            lines->ShowParticle();
    }
    // A finger already down gives no new press in the air, and Accelerate waits for one, so a held
    // finger starts the boost here.
    if (InputGetMouseButton()) EnableBoost();
    EndEngineSound();
    FreezeRotation();
    if (carDamageController) StartRoutine(EnableDamageCollisions(ProjectTypeHelper::Is({Edition18}) ? 0.4f : 1.5f));
    if (ProjectTypeHelper::Is(Bikes | EditionSet{Edition09}))
        if (auto* points = PointsManager::Instance()) points->StartAddAirTimePoints();
    sound.TakeOff(currentFlyingBoostTime > 0);
    if (UsesCustomCenterOfMass()) rigid->centreOfMass = myCenterOfMass;
    if (flyingAnimation) DropWheels();
    additionalEvents.OnCarJump(true);
}

/// What held the vehicle on the ramp lets go.
void RearWheelDrive::LeaveRamp() {
    if (constForce) {
        if (RigidMoveOnInput::CanMove) {
            if (undestroyableSemafor == 0) constForce->SetEnabled(false);
        } else if (CanUseTurnOnInput()) {
            // The component stays on with no force because TurnByDrag later writes its sideways
            // push into it.
            constForce->relativeForce = constForce->force = {};
            // Assigned, not added: any earlier freeze is dropped, and the nose can still pitch
            // about x.
            rigid->frozen = Freeze::RotationY | Freeze::RotationZ;
        } else {
            constForce->SetEnabled(false);
        }
    }
    if (TransformMoveOnInput::CanMove && !ProjectTypeHelper::Is({Edition42})) {
        // Until now the parent carried the vehicle; detached and no longer kinematic, it is moved
        // by physics.
        Host()->SetParent(nullptr);
        rigid->kinematic = false;
    }
    if (carDamageController && !ProjectTypeHelper::Is(Bikes)) carDamageController->EnableColliders();
    if (!ProjectTypeHelper::IsRagdollGroup()) allowBoost = true;
}

void RearWheelDrive::ReadFlightSettings() {
    auto* tuning = CarParameterManager::Instance();
    // A jumpBoost of 1.4 is cut to 1.1, and without upgrade data there is no boost velocity.
    boostVelocity = tuning ? Clamp(tuning->currentParameters.jumpBoost, 0.0f, 1.1f) : 0;
    auto* levels = LevelSelectController::Instance();
    // Without a level controller the remaining settings keep their earlier values.
    if (!levels) return;
    boostVelocityScaleFactor = levels->GetUpBoostScaleFactor();
    useInputAngularVelocity = levels->UseInputAngularVelocity();
    inputAngularVelocitySpeed = levels->InputAngularVelocitySpeed();
    inputAngularVelocityLimit = levels->InputAngularVelocityLimit();
    inputMaxRot = levels->InputMaxRot();
}

/// Keeps the vehicle from tipping over right at the edge, where the level asks for it.
void RearWheelDrive::FreezeRotation() {
    if (!rigid) return;
    auto* levels = LevelSelectController::Instance();
    const bool levelFreezes = levels && levels->FreezeRotationAtJump();
    // These vehicles lose their spin at most; their constraints are left alone and no routine is
    // started.
    if (RigidMoveOnInput::CanMove) {
        if (levelFreezes) rigid->SetSpin({});
        return;
    }
    if (!GameManager::liveOps && !levelFreezes) return;
    // The present constraints are passed by value before the freeze below changes them, so the
    // routine can put them back.
    StartRoutine(RestoreRigidbodyConstraints(rigid->frozen, levels ? levels->FreezeRotationDelay() : 0));
    if (useInputAngularVelocity) {
        angularVelocity = rigid->Spin();
        // Only the pitch is stopped; turning and rolling carry on.
        angularVelocity.x = 0;
        rigid->SetSpin(angularVelocity);
    } else {
        rigid->frozen |= Freeze::Rotation;
    }
}

void RearWheelDrive::EndEngineSound() {
    // With stopEngineSoundOnEndGame set, the engine is not cut at takeoff; it fades for a
    // custom-pitch vehicle whose undestroyableSemafor is zero, and is otherwise left as it is.
    if (!stopEngineSoundOnEndGame)
        sound.StopEngine();
    else if (useCustomPitchValues && undestroyableSemafor == 0)
        StartRoutine(sound.FadeEngine(2), "EnginePitchDownCor");
}

void RearWheelDrive::DropWheels() {
    const float delay = JumpTrigger::DelayDisableWheelForFlyingAnimation;
    if (delay > 0)
        CallAfter(delay, &RearWheelDrive::DisableAllWheels);
    else
        DisableAllWheels();
}

Routine RearWheelDrive::GetJumpSpeed() {
    co_await Seconds(0.25);
    auto* speedometer = Speedometer::Instance();
    if (!speedometer) co_return;
    // Reads the speed a quarter of a second after takeoff, not the one at the edge.
    speedometer->SetJumpSpeed(currentRigidbodyForwardSpeedMagnitudeMS * 3.6f);
    if (auto* points = PointsManager::Instance()) points->AddJumpSpeedPoints(speedometer->currentSpeed);
}

Routine RearWheelDrive::RestoreRigidbodyConstraints(int constraints, float delay) {
    static constexpr EditionSet ShortestDelay{Edition00, Edition01, Edition03};
    static constexpr EditionSet VaryingTorque{Edition00, Edition01, Edition03, Edition05, Edition10, Edition11,
                                              Edition13, Edition17, Edition20, Edition21, Edition23, Edition24,
                                              Edition25, Edition27, Edition28, Edition29, Edition30, Edition31,
                                              Edition34, Edition36, Edition44, Edition46};
    // A level delay of 0 becomes 0.1 s in these editions, while a longer one is kept.
    if (ProjectTypeHelper::Is(ShortestDelay)) delay = std::max(delay, 0.1f);
    co_await Seconds(delay);
    rigid->frozen = constraints;
    auto* levels = LevelSelectController::Instance();
    // Live-ops flights get their rotation back but not the push below.
    if (GameManager::liveOps || !levels) co_return;
    const float torque = ProjectTypeHelper::Is(VaryingTorque) ? Random::Shared().Range(-13000.0f, -12000.0f) : -12500;
    // Acts about x, scaled by the level: -12500 with a factor of 0.5 gives -6250, and a factor of
    // 0 gives no push.
    rigid->AddTorque({torque * levels->RotateAfterFreezeFactor(), 0, 0});
}
