/*
 * Sways a steered model and drags a trailer after its truck. For the model, Sway eases a sideways
 * offset toward the goal set by the steering angle, and Lean turns the change of that offset into
 * yaw, roll and pitch, so it must run after Sway. For the trailer, OnLateUpdate splits the hitch's
 * way into short steps, FollowHitch pulls an imagined axle along in each, and ApplyRotation turns
 * the object to the heading that results. Both carry state from frame to frame, which their Reset
 * methods bring back to a known start.
 */
#include "game/delivery/vehicle/VehicleSway.h"

#include "engine/core/Clock.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/stops/TrainLevelManager.h"

using namespace engine;

// A ship's model

void ModelSteerOffset::OnCreate() {
    if (!model) model = Host();
    _baseLocalPos = model->LocalPosition();
    _baseLocalRot = model->LocalRotation();
    const size_t level = size_t(LevelSelectController::CurrentLevelIndex());
    if (const auto* goals = TrainLevelManager::Instance(); goals && level < goals->maxLateralOffsetPerLevel.size())
        maxLateralOffset = goals->maxLateralOffsetPerLevel[level];
    // With a limit of 2 and a model 2 wide, 1 metre is left to each side. The floor of 0 keeps the
    // bounds in Sway in order.
    maxLateralOffset = std::fmax(maxLateralOffset - modelWidth * 0.5f, 0);  // in a narrow way it keeps to the middle
}

void ModelSteerOffset::ApplySteerVisual(float steerAngle) {
    const float time = std::fmin(Clock::FrameTime(), 0.1f);
    if (!model || time <= 0) return;
    Sway(steerAngle, time);
    Lean(time);
    const Vector3 place = model->LocalPosition();
    const Quaternion turn = model->LocalRotation();
    // One NaN or infinite part makes the whole sum non-finite. Without the reset it would stay in
    // the eased values, since each frame starts from the last.
    if (!std::isfinite(place.x + place.y + place.z + turn.x + turn.y + turn.z + turn.w)) Reset();
}

void ModelSteerOffset::Sway(float steerAngle, float time) {
    const float steer = Clamp(steerAngle / 45, -1.0f, 1.0f);
    // The full offset is reached at 45 degrees. Small angles count for less: 11.25 degrees is a
    // steer of 0.25, which gives about 0.16 of the offset.
    const float goal = Sign(steer) * SmoothStep(0, 1, std::fabs(steer)) * maxLateralOffset;
    // The exponential share makes the easing independent of the frame rate: two frames of 0.01 s
    // leave the same rest as one of 0.02 s.
    _currentX = Lerp(_currentX, goal, 1 - std::exp(-positionSharpness * time));
    _currentX = Clamp(_currentX, -maxLateralOffset, maxLateralOffset);
    model->SetLocalPosition(_baseLocalPos + Vector3::Right * _currentX);
}

void ModelSteerOffset::Lean(float time) {
    // The speed at which Sway sets off from the middle toward the edge, for instance 1 m * 10 = 10
    // m/s. It scales the drift to -1..1; the floor avoids a division by zero where there is no
    // room to sway.
    const float fastest = std::fmax(maxLateralOffset * positionSharpness, 0.001f);
    const float drift = Clamp((_currentX - _lastX) / std::fmax(time, 0.0001f) / fastest, -1.0f, 1.0f);
    _lastX = _currentX;
    const float share = 1 - std::exp(-rotationSharpness * time);
    // The lean follows the sideways speed, not the offset, so the model straightens up again while
    // the steering is held. Roll goes against the drift, and pitch is the same for both sides.
    _currentYaw = Clamp(Lerp(_currentYaw, maxYawDegrees * drift, share), -maxYawDegrees, maxYawDegrees);
    _currentRoll = Clamp(Lerp(_currentRoll, -maxRollDegrees * drift, share), -maxRollDegrees, maxRollDegrees);
    _currentPitch = Clamp(Lerp(_currentPitch, -std::fabs(drift) * maxPitchDegrees, share), -maxPitchDegrees, 0.0f);
    model->SetLocalRotation(_baseLocalRot * Quaternion::Euler(_currentPitch, _currentYaw, _currentRoll));
}

void ModelSteerOffset::Reset() {
    _currentX = _lastX = _currentYaw = _currentRoll = _currentPitch = 0;
    model->SetLocalPose(_baseLocalPos, _baseLocalRot);
}

// A trailer

static bool IsTiny(const Vector3& direction) {
    // Shorter than 0.001, too short to give a dependable direction.
    return direction.SquaredLength() < 0.000001f;
}

void TrailerRotationFollower::OnCreate() {
    if (!truck) truck = Host()->Parent();
}

Vector3 TrailerRotationFollower::Up() const {
    return followSlopes && truck ? Normalized(truck->Up()) : Vector3::Up;
}

Vector3 TrailerRotationFollower::OnGround(const Vector3& direction) const {
    return followSlopes ? direction : ProjectOnPlane(direction, Up());
}

void TrailerRotationFollower::OnLateUpdate() {
    if (!truck || hitchToAxleDistance <= 0.001f) return;
    const Vector3 hitch = Position();
    const float moved = Distance(hitch, previousHitchPosition);
    // After enabling there is no earlier hitch position to follow from, and a jump must not drag
    // the axle across the map.
    if (!initialized || moved > teleportDistance) return Reset();
    // A way of 1 m at 0.25 m a step takes 4 steps. Beyond maxSubsteps the steps get longer
    // instead. Even at rest one step runs, so a truck that turns on the spot still meets the
    // articulation limit.
    const int steps = Clamp(CeilToInt(moved / std::fmax(maxSimulationStep, 0.01f)), 1, maxSubsteps);
    const Vector3 start = previousHitchPosition;
    for (int i = 1; i <= steps; ++i) FollowHitch(Lerp(start, hitch, float(i) / float(steps)));
    previousHitchPosition = hitch;
    ApplyRotation();
}

void TrailerRotationFollower::Reset() {
    const Vector3 forward = OnGround(truck->Forward());
    simulatedForward = IsTiny(forward) ? Vector3::Forward : Normalized(forward);
    previousHitchPosition = Position();
    virtualAxlePosition = previousHitchPosition - simulatedForward * hitchToAxleDistance;
    initialized = true;
    ApplyRotation();
}

// The axle has no motion of its own: the heading is the line from it to the hitch, and it is then
// set back to the fixed distance. If the hitch moves 0.25 m sideways at a distance of 4.5 m, the
// heading turns by about 3 degrees.
void TrailerRotationFollower::FollowHitch(const Vector3& hitch) {
    const Vector3 pull = OnGround(hitch - virtualAxlePosition);
    if (IsTiny(pull)) return;
    simulatedForward = limitArticulation ? Limited(Normalized(pull)) : Normalized(pull);
    virtualAxlePosition = hitch - simulatedForward * hitchToAxleDistance;
}

// Expects a unit direction. The angle is measured against the truck in the plane across Up(), so
// at a limit of 85 a heading of 100 degrees is turned back to 85.
Vector3 TrailerRotationFollower::Limited(const Vector3& direction) const {
    const Vector3 up = Up();
    const Vector3 ahead = ProjectOnPlane(truck->Forward(), up), flat = ProjectOnPlane(direction, up);
    if (IsTiny(ahead) || IsTiny(flat)) return direction;
    const float angle = SignedAngle(ahead, flat, up);
    const float limited = Clamp(angle, -maxArticulationAngle, maxArticulationAngle);
    if (Approximately(limited, angle)) return direction;
    const Vector3 turned = Normalized(Quaternion::AxisAngle(up, limited) * ahead);
    if (!followSlopes) return turned;
    // Keeps the slope of the heading while its turn is limited: a rise of 0.6 leaves 0.8 for the
    // flat part, so the length stays 1.
    const float rise = Dot(direction, up);
    return Normalized(up * rise + turned * std::sqrt(std::fmax(0, 1 - rise * rise)));
}

void TrailerRotationFollower::ApplyRotation() {
    const Vector3 forward = OnGround(simulatedForward);
    if (!IsTiny(forward))
        SetRotation(Quaternion::Look(Normalized(forward), Up()) * Quaternion::Euler(rotationOffsetEuler));
}

DESCRIBE(ModelSteerOffset, Component) {
    FIELDS(model, modelWidth, maxLateralOffset, positionSharpness, maxYawDegrees, maxRollDegrees, maxPitchDegrees,
           rotationSharpness);
}
DESCRIBE(RotateFromSpeed, Component) {
    FIELDS(angleSpeed, axis1, angleMultiplier);
}
DESCRIBE(RotateFromSteer, Component) {}
DESCRIBE(TrailerRotationFollower, Component) {
    FIELDS(truck, hitchToAxleDistance, followSlopes, rotationOffsetEuler, limitArticulation, maxArticulationAngle,
           maxSimulationStep, maxSubsteps, teleportDistance);
}
