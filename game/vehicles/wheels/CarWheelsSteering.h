#pragma once
#include "engine/physics/Wheel.h"
#include "game/level/Refs.h"

class HermitSpline;
class RearWheelDrive;
class SceneTarget;

/// Steers a vehicle's wheels by itself after the take-off: to a goal that is near, along the race path, or else back to
/// the middle of the level. Angles are in degrees.
class CarWheelsSteering : public engine::Component {
public:
    bool EnableSteering = false;  ///< the vehicle drives with its wheels
    float maxAngle = 40;
    Refs<engine::Wheel> steerWheels;
    Refs<engine::Wheel> wheels;                 ///< 0 and 1: on one axle; 0 and 2: on one side
    Refs<engine::Wheel> additionalSteerWheels;  ///< left, right, left...
    bool wasJump = false;
    bool towardFinishTarget = true;

    engine::Ref<SceneTarget> finishTarget;
    float splineProgress = 0;
    float d = 0, ud = 0;  ///< how far the vehicle points along the level and upward, -1..1
    engine::Vector3 relativeVector;
    float x = 0, z = 0, r = 0;  ///< track, wheelbase and turning radius, metres
    float a1 = 0, a2 = 0;       ///< of the left and the right wheels
    engine::Vector3 pos;        ///< aim on the race path
    engine::Ref<RearWheelDrive> rear;
    engine::Ref<engine::Body> rigid;

    /// Toward a point of the world.
    float SteerAngle(const engine::Vector3& point);
    void ApplySteer(float steerAngle);
    void JumpTrigger_OnJumpEvent() { wasJump = true; }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void SteerToward(const engine::Vector3& point) { ApplySteer(SteerAngle(point)); }
    void SteerToMiddle();
    void FollowPath(HermitSpline& path);
    void TurnAroundOnePoint(float steerAngle);
};
