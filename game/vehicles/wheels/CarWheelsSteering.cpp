/*
 * Does nothing until a jump event has set wasJump and EnableSteering is on. From then on each
 * frame picks one aim point, SteerAngle turns it into an angle by the point's sideways share in
 * the vehicle's own space, and ApplySteer hands the angle to the wheels. With at least four
 * entries in wheels, TurnAroundOnePoint first replaces the common angle with one for each side.
 */
#include "game/vehicles/wheels/CarWheelsSteering.h"

#include "engine/physics/Physics.h"
#include "game/level/goals/SceneTarget.h"
#include "game/racing/paths/RacePath.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/triggers/JumpTrigger.h"

using namespace engine;

void CarWheelsSteering::OnCreate() {
    JumpTrigger::OnJumpEvent.Subscribe(this, &CarWheelsSteering::JumpTrigger_OnJumpEvent);
}

void CarWheelsSteering::OnStart() {
    finishTarget = FindFirst<SceneTarget>();
}

void CarWheelsSteering::OnUpdate() {
    if (!wasJump || !EnableSteering) return;
    // While there is a finish target to head for, the race path is not tried: a target 50 m or
    // more away leads to SteerToMiddle instead.
    if (towardFinishTarget && finishTarget) {
        const Vector3 goal = finishTarget->Position();
        if (Distance(goal, Position()) < 50) return SteerToward(goal);
    } else if (ProjectTypeHelper::Is({Edition32})) {
        if (RacePath* path = RacePath::Ins; path && !path->spline.IsEmpty()) return FollowPath(path->spline);
    }
    SteerToMiddle();
}

void CarWheelsSteering::SteerToMiddle() {
    const Vector3 place = Position();
    // The aim moves along with the vehicle, 50 m further on the world's z axis at x 0, so the
    // correction fades as x nears 0.
    SteerToward({0, place.y, place.z + 50});
}

void CarWheelsSteering::FollowPath(HermitSpline& path) {
    splineProgress = path.FindProgress(Position(), splineProgress, 30, false, 0.2f);
    // Aims 30 deltas past the progress just found, so the vehicle turns into a bend before it gets
    // there.
    pos = path.GetPoint(splineProgress + path.delta * 30, 0.001f);
    SteerToward(pos);
    if (!rear) {
        rear = Get<RearWheelDrive>();
        rigid = Get<Body>();
    }
    // The added gravity presses the vehicle down only while it is grounded, so its flight is
    // unchanged.
    if (rear && rigid && rear->IsGrounded()) rigid->AddForce(Physics::gravity, ForceMode::Acceleration);
}

float CarWheelsSteering::SteerAngle(const Vector3& point) {
    relativeVector = Normalized(Host()->PointToLocal(point));
    d = Host()->Forward().z;
    ud = Host()->Up().y;
    // A point almost straight behind has a small sideways share, which would hardly turn the
    // wheels. An upright vehicle facing back therefore steers fully: a share of 0.1 with maxAngle
    // 40 gives 40 degrees instead of 4.
    const bool isFacingBack = d < -0.3f && ud > 0.3f;
    return isFacingBack ? Sign(relativeVector.x) * maxAngle : relativeVector.x * maxAngle;
}

void CarWheelsSteering::ApplySteer(float steerAngle) {
    a1 = a2 = steerAngle;
    if (wheels.size() >= 4) TurnAroundOnePoint(steerAngle);
    for (Wheel* wheel : steerWheels) {
        if (!wheel) continue;
        const float side = wheel->Host()->LocalPosition().x;
        // A wheel exactly in the middle belongs to neither side and keeps the angle it had.
        if (side != 0) wheel->steerAngle = side < 0 ? a1 : a2;
    }
    for (size_t i = 0; i < additionalSteerWheels.size(); ++i)
        additionalSteerWheels[i]->steerAngle = i % 2 == 0 ? a1 : a2;
}

void CarWheelsSteering::TurnAroundOnePoint(float steerAngle) {
    const auto place = [this](int wheel) { return wheels[wheel]->Host()->LocalPosition(); };
    x = std::fabs(place(0).x - place(1).x);
    z = std::fabs(place(0).z - place(2).z);
    // For angle 0 the tangent is 0 and r becomes infinite, so both arctangents below come out as 0
    // and the wheels stand straight without a special case. This needs a wheelbase above 0.
    r = std::fabs(z / std::tan(steerAngle * ToRadians));
    a1 = std::atan(z / (r - x / 2)) * ToDegrees * Sign(steerAngle);
    a2 = std::atan(z / (r + x / 2)) * ToDegrees * Sign(steerAngle);
}

DESCRIBE(CarWheelsSteering, Component) {
    FIELDS(EnableSteering, maxAngle, steerWheels, wheels, additionalSteerWheels, towardFinishTarget);
}
