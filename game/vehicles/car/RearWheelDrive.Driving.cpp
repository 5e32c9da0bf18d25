/*
 * Runs the vehicle once a frame, from camera and speed through input to wheels and landing. The
 * speeds sampled near the start feed the speedometer, the sounds and the brake lights further on,
 * so sampling comes before them. The flag afterJump splits the middle of the frame into ride and
 * flight. Speeds are held in metres per second and become km/h at the limit and the display.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/math_gates/MathMultiplierController.h"
#include "game/racing/rider/PlayerAnimController.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/hud/DistanceManager.h"
#include "game/vehicles/hud/Speedometer.h"

using namespace engine;

void RearWheelDrive::OnUpdate() {
    HandOverCamera();
    StartDrag();
    LimitSpeed();
    if (!ProjectTypeHelper::Is({Edition42})) SampleSpeed();
    if (afterJump)
        FollowFlight();
    else
        FollowRide();
    // Torque is rebuilt from input every frame, except in a climbing game, where Accelerate wears
    // down the value left by the frame before.
    if (!climbingGame) torque = 0;
    ReadInput();
    MoveInLane();
    TurnByDrag();
    if (addFlyingBoost)
        BurnBoost();
    else
        SetExhoustParticles(exhoustParticlesFactor);
    if (itsMegaRampCar) MeasureMegaRamp();
    DriveWheels();
    NoticeGround();
    LeaveSkidMarks();
    SteerPitch();
    AccelerateOnRamp();
    LandOnWheels();
}

/// Past a part of the way the camera no longer turns by itself.
void RearWheelDrive::HandOverCamera() {
    static constexpr EditionSet KeepsTurning =
        ProjectTypeHelper::GliderGroup | EditionSet{Edition12, Edition16, Edition18, Edition22};
    static constexpr EditionSet StopsTurning = ProjectTypeHelper::RacingGroup | EditionSet{Edition33};
    auto* camera = CameraMove::Instance();
    auto* levels = LevelSelectController::Instance();
    if (!camera || !levels) return;
    // The second case covers vehicles whose drag turns neither them nor the camera, unless their
    // edition is in KeepsTurning.
    const bool stopsTurning = ProjectTypeHelper::Is(StopsTurning) ||
                              (!CanUseRotateOnInput() && !useTurnOnlyForCamera && !ProjectTypeHelper::Is(KeepsTurning));
    // The others change over from the jump state alone, so a camera already at the finish is not
    // pulled back to flying.
    if (!stopsTurning && camera->cameraState != CameraMove::State::jump) return;
    if (!levels->CanDisableCameraAutorotation(currentDistanceFloat)) return;
    if (stopsTurning)
        camera->disableAutoRotation = true;
    else
        camera->SetState(CameraMove::State::flying);
}

void RearWheelDrive::LimitSpeed() {
    if (!rigid) return;
    // The limit is in km/h: a speedLimitValue of 180 caps the body at 50 m/s and keeps its
    // direction.
    if (useSpeedLimitClamp && rigid->Velocity().Length() * 3.6f > speedLimitValue)
        rigid->SetVelocity(Normalized(rigid->Velocity()) * (speedLimitValue / 3.6f));
    if (afterJump || !forceDontSlowDownBeforeJump) return;
    Vector3 way = rigid->Velocity();
    // The floor only rises here: after 25 m/s has been reached, a drop to 22 is scaled back up to
    // 25 until the jump.
    if (way.Length() >= minRigidVelocityMagnitude) {
        minRigidVelocityMagnitude = way.Length();
        return;
    }
    // A body thrown backwards would otherwise be sped up backwards; (0, 0, -5) becomes (0, 0, 0.1)
    // and then points straight ahead.
    if (way.z < 0) way.z = 0.1f;
    rigid->SetVelocity(Normalized(way) * minRigidVelocityMagnitude);
}

void RearWheelDrive::SampleSpeed() {
    if (ProjectTypeHelper::Is(CarEditions)) {
        currentRigidbodyVelocity = rigid->Velocity();
        // Measured along the vehicle's own nose, so it is negative when rolling backwards; the
        // brake lights depend on that sign.
        currentRigidbodyForwardSpeedMagnitudeMS = Host()->DirectionToLocal(currentRigidbodyVelocity).z;
    } else {
        const auto* race = GameplayAnimController::Instance();
        if (race && race->isPlayingAnim) {
            currentRigidbodyVelocity = race->PlayerLocalVelocity;
            if (useDriftMultiplier && !race->isInPitStopArea) {
                const float slide = std::abs(PlayerAnimController::CurrentSlideFactorStatic());
                // With values (1, 1.5), half a slide multiplies the speed by 1.25; the sign of the
                // slide does not matter.
                driftMultiplierValue = Lerp(driftMultiplierValues.x, driftMultiplierValues.y, slide);
                currentRigidbodyVelocity = currentRigidbodyVelocity * driftMultiplierValue;
            }
        } else {
            currentRigidbodyVelocity = ragdollController ? ragdollController->velocity() : rigid->Velocity();
        }
        currentRigidbodyForwardSpeedMagnitudeMS = currentRigidbodyVelocity.z;
    }
    currentRigidbodySpeedMagnitudeMS = currentRigidbodyVelocity.Length();
}

void RearWheelDrive::FollowFlight() {
    const bool isJetPlane = ProjectTypeHelper::Is({Edition30});
    auto* game = GameManager::Instance();
    if (InputGetMouseButtonUp() && (isJetPlane || (game && game->AttemptsPerLevel() > 1))) forceInput = false;
    CalculateDistance();
    // The first half second is skipped, so wheels still touching the ramp do not end the air time.
    if (TimeSinceJump() > 0.5 && IsGrounded()) {  // wheels make no contacts
        StopAirTime();
        sound.StopWind();
    }
    if (GameManager::inGameplay) {
        // EndFlight clears allowInputBoost, which also freezes the distance on display.
        if (allowInputBoost && distanceManager && !runEnd.IsBooked()) distanceManager->SetDistance(currentDistance, -1);
        ShowSpeed(currentRigidbodySpeedMagnitudeMS);
    }
    sound.FollowFlight();
    if (isJetPlane && useCustomPitchValues && undestroyableSemafor > 0)
        sound.Tune(currentRigidbodyForwardSpeedMagnitudeMS, 1);
}

void RearWheelDrive::FollowRide() {
    const auto* race = GameplayAnimController::Instance();
    if (race) {
        CalculateDistance();
        if (distanceManager) distanceManager->SetDistance(currentDistance, -1);
    }
    sound.FollowRide(currentRigidbodyForwardSpeedMagnitudeMS, driftMultiplierValue);
    if (!race || !race->IsLevelEnd) ShowSpeed(currentRigidbodyForwardSpeedMagnitudeMS);  // the one at the finish stays
}

void RearWheelDrive::ShowSpeed(float metresPerSecond) const {
    if (!isSpeedometerAvailable) return;
    if (auto* speedometer = Speedometer::Instance()) speedometer->SetSpeed(metresPerSecond * 3.6f);
}

void RearWheelDrive::MeasureMegaRamp() {
    // Counts unbroken contact after the jump; one frame in the air starts it again from zero.
    groundedTime = afterJump && IsGrounded() ? groundedTime + Clock::FrameTime() : 0;
    if (const SceneTarget* goal = SceneTarget::Ins) distanceToTarget = Distance(Position(), goal->Position());
}
