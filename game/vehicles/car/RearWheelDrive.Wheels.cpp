#include "game/vehicles/car/RearWheelDrive.h"

#include "game/core/flow/GameManager.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/vehicles/wheels/CarWheelsSteering.h"

using namespace engine;

void RearWheelDrive::DriveWheels() {
    isBraking = false;
    for (size_t i = 0; i < wheels.size(); ++i) {
        Wheel* wheel = wheels[i];
        if (!wheel || !wheel->IsEnabled()) continue;
        if (wheel->Above<RearWheelDrive>() != this)
            wheel->motorTorque = 0;  // went off with a trailer
        else if (itsMegaRampCar)
            ApplyWheelForce(*wheel);
        else
            DriveWheel(*wheel);
        if (useWheelTrans) PoseWheel(*wheel, wheelsTrans[i]);
    }
}

void RearWheelDrive::BrakeWheels() const {
    for (Wheel* wheel : wheels) {
        if (!wheel) continue;
        wheel->motorTorque = 0;
        wheel->brakeTorque = BrakeTorque();
    }
}

void RearWheelDrive::DriveWheel(Wheel& wheel) const {
    const float z = wheel.Host()->LocalPosition().z;
    if (z > 0) wheel.steerAngle = currentAngle;
    if (climbingGame) {
        wheel.motorTorque = torque;
        return;
    }
    if (z < 0) wheel.motorTorque = torque;
    if (!forceBraking)
        wheel.brakeTorque = brakin ? BrakeTorque() : 0;
    else if (z < 0)
        wheel.brakeTorque = BrakeTorque();
}

/// On a mega ramp the wheels only brake when the vehicle has clearly come to stay.
void RearWheelDrive::ApplyWheelForce(Wheel& wheel) {
    const float count = float(wheels.size());
    const bool brakesAtRest = ProjectTypeHelper::Is({Edition32});
    const float share = brakesAtRest ? 4 / count : 1;
    if (afterJump && wheelSteerScript) wheelSteerScript->EnableSteering = true;
    if (!afterJump || addFlyingBoost) {
        wheel.motorTorque = (afterJump ? maxTorque * 0.25f : torque) * share;
        wheel.brakeTorque = 0;
        return;
    }
    wheel.motorTorque = 0;
    isBraking = brakesAtRest && Clock::RealTime() - boostUseLastTime >= 2 && groundedTime >= 2 &&
                distanceToTarget >= 40 && currentRigidbodySpeedMagnitudeMS <= 15;
    const float full = 200 / count;
    wheel.brakeTorque = isBraking ? MoveToward(wheel.brakeTorque, full, full * Clock::FrameTime() / 5) : 0;
}

void RearWheelDrive::PoseWheel(const Wheel& wheel, SceneObject* visible) const {
    if (!visible) return;
    const Wheel::Pose pose = wheel.VisiblePose();
    if (!CanUseRotateOnInput()) return visible->SetPose(pose.position, pose.rotation);
    // The body does not turn with the dragged parts: only height and spin of its wheels fit them.
    const Quaternion local = wheel.Rotation().Inverse() * pose.rotation;
    visible->SetLocalPose({0, wheel.Host()->PointToLocal(pose.position).y, 0},
                          Normalized(Quaternion{local.x, 0, 0, local.w}));
}

/// What flies is boosted, steered and lit in another way. A plane at the goal counts as flying.
void RearWheelDrive::NoticeGround() {
    allWheelsInAir = !IsGrounded() || (GameManager::win && ProjectTypeHelper::IsPlaneGroup());
}

void RearWheelDrive::LeaveSkidMarks() {
    if (GameManager::win && ProjectTypeHelper::IsPlaneGroup()) {
        tyreMarks.Break();
    } else {
        // A mark is laid where the wheel will be when it is drawn.
        const float ahead = Clock::FrameTime() * (ProjectTypeHelper::Is(ToyCars) ? 1.5f : 1.1f);
        const float slipFactor = (brakin ? 2 : 1) * (wheels.size() >= 5 ? 0.5f : 1);
        tyreMarks.Leave(*this, currentRigidbodyVelocity * ahead, slipFactor);
    }
    if (!useWheelTrans) return;
    tyreMarks.Squeal();
    if (ProjectTypeHelper::Is({Edition00, Edition01, Edition03})) CountDrift();
}

void RearWheelDrive::CountDrift() {
    auto* points = PointsManager::Instance();
    if (!points) return;
    if (tyreMarks.IsDrifting() && AngleBetween(Host()->Forward(), rigid->Velocity()) > 30)
        points->AddDriftPoints();
    else
        points->CancelDrift();
}

/// With nothing but the wheels on the ground some vehicles have landed; the others roll on until they stand.
void RearWheelDrive::LandOnWheels() {
    if (!afterJump || landing || braking || isEnded || rigid->kinematic) return;
    if (Clock::RealTime() < intervalGrounded || TimeSinceJump() < 0.5) return;
    intervalGrounded = Clock::RealTime() + 0.3;
    if (!IsGrounded()) return;
    if (ProjectTypeHelper::Is(LandsOnWheels)) {
        if (PlayHitSound(1000)) Vibration::PlayMediumVibe();
        sound.StopWind();
    } else if (!ProjectTypeHelper::Is(VehicleGroup) || Rider() || !IsMinVelocityReached()) {
        return;
    }
    EnableBraking();
}
