// How the phases after the take-off are framed: the camera circles the player, slower and slower, and again at the end.
#include "game/vehicles/cameras/CameraMove.h"
#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

/// The offset of the present phase; it may be raised.
Vector3& CameraMove::FlightDelta() {
    // A reference, since FrameFlightOfPlane raises the offset in place and the next frames go on
    // from there.
    const bool isSeparate = cameraState == State::landing && useSeparateLandingTargetDelta;
    return isSeparate ? separateLandingTargetDelta : flyingAndLandingTargetDelta;
}

void CameraMove::FrameFlight() {
    if (ProjectTypeHelper::IsRagdollGroup())
        EaseOffset(GetDeltaVector1() * ZoomIn * ZoomOut, 6 * Clock::UnscaledFrameTime());
    // The angles start afresh from the base each frame, so the variants below can add their turn
    // without it piling up. What lasts between frames is currentTargetRotationIncrement.
    // AimInWorld must come last, as it turns the finished angles into the target rotation.
    currentRotationEuler = flyingAndLandingTargetRotationEuler;
    if (ProjectTypeHelper::Is({Edition13}))
        FrameFlightOfPlane();
    else if (ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup))
        FrameFlightOfFlyer();
    else
        FrameFlightOfVehicle();
    const bool isSteered = RigidMoveOnInput::CanMove || TransformMoveOnInput::CanMove;
    // Replaces the yaw, including any circling just added, so a steered jump is seen along its
    // heading.
    if (cameraState == State::jump && isSteered) currentRotationEuler.y = Heading();
    AimInWorld();
}

/// Who turns over in a flip still looks where he flies.
float CameraMove::Heading() const {
    const float heading = target->Angles().y;
    if (!targetRigid) return heading;
    const Vector3 velocity = targetRigid->Velocity();
    // Zero along z and 90 along x, so that it can be compared with the yaw: a velocity of (5, 0,
    // 5) gives 45 degrees.
    const float course = std::atan2(velocity.x, velocity.z) / ToRadians;
    // Steeper than about 53 degrees the yaw says little about the way ahead, and the course is
    // used.
    const bool isOnEnd = std::abs(target->Forward().y) > 0.8f;
    static constexpr float mostSteered = 20;  // degrees
    const bool turnsRound = disableAutoRotation && std::abs(AngleDifference(heading, course)) > mostSteered;
    if (isOnEnd || turnsRound) return course;
    // Half a flip turns the yaw round though the flight goes on as before. Upside down with the
    // nose against the motion, a yaw of 180 becomes 360, which is straight ahead again.
    return target->Up().y < 0 && Dot(target->Forward(), velocity) < 0 ? heading + 180 : heading;
}

void CameraMove::FrameFlightOfPlane() {
    const float frameTime = Clock::FrameTime();
    Vector3& delta = FlightDelta();
    EaseOffset(delta, 5 * frameTime);
    // Rises by 2 a second until 12: from a height of 4 that takes 4 seconds.
    if (delta.y < 12) delta.y += 2 * frameTime;
    if (!GameManager::liveOps || cameraState != State::jump) return;
    // The rate itself is not reduced here as it is in CircleSlower: at 20 the camera turns a
    // steady 40 degrees a second.
    currentTargetRotationIncrement -= currentTargetRotationIncrementDelta * 2 * frameTime;
    currentRotationEuler.y += currentTargetRotationIncrement;
}

void CameraMove::FrameFlightOfFlyer() {
    const float frameTime = Clock::FrameTime();
    EaseOffset(FlightDelta(), 0.05f * frameTime);
    CircleSlower();
    currentRotationEuler.y += currentTargetRotationIncrement;
    // Must follow the copy of the base angles in FrameFlight, because it replaces the pitch.
    SteerPitch();
}

/// Up while a finger steers, down when it lets go.
void CameraMove::SteerPitch() {
    const float goal = Input::Pointer().held ? flyingAndLandingTargetRotationEuler.x : -20;
    // The angle is kept between frames, so a press or release bends the movement and causes no
    // jump. About 63 percent of the way is done in a second.
    flyingXAngle = Lerp(flyingXAngle, goal, Clock::FrameTime());
    currentRotationEuler.x = flyingXAngle;
}

void CameraMove::FrameFlightOfVehicle() {
    static constexpr EditionSet HardlyMovesOff =
        ProjectTypeHelper::RacingGroup | EditionSet{Edition02, Edition07, Edition09, Edition12, Edition14,
                                                    Edition15, Edition22, Edition26, Edition32, Edition33};
    // One percent of the way per second all but holds the present offset. The other editions only
    // set a goal, which OnLateUpdate eases to at camLocalPosSpeed.
    if (ProjectTypeHelper::Is(HardlyMovesOff))
        EaseOffset(FlightDelta(), 0.01f * Clock::FrameTime());
    else
        targetCamTransLocalPosition = FlightDelta();

    if (disableAutoRotation) {
        const bool isQuick = ProjectTypeHelper::Is({Edition00}) || IsWideOrLiveOps();
        // AutoRotationSpeed scales only the slower rate; the quick one is a fixed 60 degrees a
        // second.
        SettleCircle(isQuick ? 60 : 30 * AutoRotationSpeed);
    } else if (!ProjectTypeHelper::Is({Edition18})) {
        CircleSlower();
    }
    currentRotationEuler.y += currentTargetRotationIncrement;
}

void CameraMove::CircleSlower() {
    const float frameTime = Clock::FrameTime();
    // The rate loses 1 degree per second each second and stops at zero, so the circle never turns
    // back. From a rate of 20 the camera goes round by about 200 degrees in 20 seconds.
    currentTargetRotationIncrement -= currentTargetRotationIncrementDelta * frameTime;
    currentTargetRotationIncrementDelta = MoveToward(currentTargetRotationIncrementDelta, 0.0f, frameTime);
}

/// Until the camera looks along the track.
void CameraMove::SettleCircle(float degreesPerSecond) {
    // The goal is the opposite of the base yaw, which makes their sum zero: with a base of 30 the
    // increment goes to -30, in half a second at 60 degrees a second.
    currentTargetRotationIncrement = MoveToward(currentTargetRotationIncrement, -flyingAndLandingTargetRotationEuler.y,
                                                degreesPerSecond * Clock::FrameTime());
}

void CameraMove::FrameFlying() {
    static constexpr EditionSet FramesFlying{Edition00, Edition04, Edition06, Edition11, Edition12, Edition14,
                                             Edition15, Edition17, Edition18, Edition22, Edition26, Edition32};
    // Other editions keep the target rotation of the phase before, and Turn goes on easing to it.
    if (!ProjectTypeHelper::Is(FramesFlying)) return;
    const RearWheelDrive* vehicle = CurrentVehicle();
    RagdollController* rider = vehicle ? vehicle->ragdollController.Get() : nullptr;
    if (rider) RiseWith(*rider);
    EaseOffset(flyingAndLandingTargetDelta, 0.05f * Clock::FrameTime());
    currentRotationEuler = flyingAndLandingTargetRotationEuler;
    SettleCircle(IsWide() ? 60 : 30);
    // The lean writes pitch and roll over the base angles, so it has to come after they are copied
    // and before the aim. A vehicle without a rider leans by itself.
    if (rider)
        LeanWith(*rider);
    else if (vehicle && !ProjectTypeHelper::Is({Edition18}))
        LeanWith(*vehicle);
    currentRotationEuler.y += currentTargetRotationIncrement;
    AimInWorld();
}

/// The camera rises while the rider pulls up his legs.
void CameraMove::RiseWith(RagdollController& rider) {
    // OnLateUpdate computes the position anew each frame, so the rise is added every time, even
    // when it has reached its full height. Until then it grows by 1 a second while the scale
    // shrinks: at 0.3 the scale is 0.7.
    currentTargetPosition.y += flyingStateDelta;
    if (flyingStateDelta >= deltaPositionFlying) return;
    flyingStateDelta += Clock::FrameTime();
    rider.SetAnimTransScale(1 - flyingStateDelta);
}

void CameraMove::LeanWith(const RagdollController& rider) {
    if (rider.physicRagdollEnabled) return;
    SteerPitch();
    // Without a finger the roll stays as it was. A delta of 200 leans to 20 degrees, one of 400 is
    // held at 30.
    if (Input::Pointer().held)
        flyingZAngle = Lerp(flyingZAngle, Clamp(rider.currentMouseDelta * 0.1f, -30.0f, 30.0f), 3 * Clock::FrameTime());
    currentRotationEuler.z = flyingZAngle;
}

void CameraMove::LeanWith(const RearWheelDrive& vehicle) {
    if (vehicle.afterFirstHit) return;
    const float frameTime = Clock::FrameTime();
    // Here the roll goes back to level on release, and the pitch is left alone. The limit is 15
    // degrees, which a delta of 150 reaches.
    flyingZAngle = Input::Pointer().held
                       ? Lerp(flyingZAngle, Clamp(vehicle.currentMouseDelta * 0.1f, -15.0f, 15.0f), 3.5f * frameTime)
                       : Lerp(flyingZAngle, 0, 1.5f * frameTime);
    currentRotationEuler.z = flyingZAngle;
}

void CameraMove::FrameFinish() {
    static constexpr EditionSet StaysWithPlayer = ProjectTypeHelper::PlaneGroup | ProjectTypeHelper::RagdollGroup |
                                                  ProjectTypeHelper::GliderGroup | EditionSet{Edition16};
    ProjectTypeHelper::Is(StaysWithPlayer) ? FrameFinishAtPlayer() : FrameFinishAtPoint();
}

void CameraMove::FrameFinishAtPlayer() {
    if (ProjectTypeHelper::Is({Edition25})) {
        // Makes Turn aim the camera itself at the player, as the offset is straight above him.
        lookAtTarget = true;
        edition04FinishTargetDelta = {0, GameManager::win ? 13.0f : 17.0f, 0};
    }
    EaseOffset(edition04FinishTargetDelta, Clock::FrameTime());
    CircleFinish();
    // Leaves out deltaPos, which OnLateUpdate had added to the position.
    currentTargetPosition = target->Position();
}

void CameraMove::FrameFinishAtPoint() {
    currentTargetPosition = finishTargetCameraPos;
    // No circling once the goal is done: the rotation aimed at stands still, so Turn can come
    // within 15 degrees of it and switch updateRot off.
    if (FinishTarget::IsDone) {
        targetCamTransLocalPosition = flyingAndLandingTargetDelta;
        currentRotationEuler = finishTargetRotationEuler;
        return AimInWorld();
    }
    if (ProjectTypeHelper::Is({Edition00, Edition01, Edition05, Edition08, Edition15}))
        targetCamTransLocalPosition = flyingAndLandingTargetDelta;
    else
        EaseOffset(flyingAndLandingTargetDelta, Clock::FrameTime());
    CircleFinish();
}

/// Quicker and quicker.
void CameraMove::CircleFinish() {
    const float frameTime = Clock::FrameTime();
    // Goes on from the angle the flight left, so the view does not jump. The rate gains 1 each
    // second up to finishRotateCameraSpeed; a higher one is cut at once, such as 20 to 8 with a
    // limit of 8.
    currentTargetRotationIncrement -= currentTargetRotationIncrementDelta * frameTime;
    currentTargetRotationIncrementDelta =
        std::min(currentTargetRotationIncrementDelta + frameTime, finishRotateCameraSpeed);
    currentRotationEuler = finishTargetRotationEuler;
    if (!GameManager::liveOps) currentRotationEuler.y += currentTargetRotationIncrement;
    AimInWorld();
}
