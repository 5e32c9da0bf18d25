#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

/// A car in the traffic: it loops along the road, or leaves its lane when the player comes near.
class DrivingCar : public engine::Component {
public:
    bool straightForwardDriving = false;
    float speed = 1;                                      ///< metres a frame, when it loops
    engine::Ref<engine::SceneObject> minPoint, maxPoint;  ///< ends of the loop
    float duration = 1;                                   ///< of the swerve, on the curves' time axis
    engine::Curve curvePos, curveRot;                     ///< 0..1 sideways and in heading

    void OnCreate() override;
    void OnUpdate() override;

private:
    void DriveStraight();
    void TrySwerve();
    void SetLane(float x, float heading);
    engine::Routine TurnCoro();

    static constexpr float startRot = 180;  ///< heading, degrees
    float startX = 0, targetX = 0, targetRot = 0;
    bool turning = false;
    float dist = 0;  ///< metres from the player at which it swerves
    std::vector<engine::Ref<engine::SceneObject>> frontWheelsTrans;
    int bypassUpdateCounter = 10;
};
