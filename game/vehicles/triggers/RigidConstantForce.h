#pragma once
#include "engine/math/Curve.h"
#include "game/vehicles/triggers/VehicleFollower.h"

/// Presses the flying vehicle down toward a road line, the more the higher it is.
class RigidConstantForce : public VehicleFollower {
public:
    bool useConstantForce = false;
    /// Height of the line above the take-off, over the distance from this object.
    engine::Curve roadPosCurve = engine::Curve::EaseInOut(0, 0, 1000, 0);
    float maxConstAddY = -550000;     ///< newtons
    bool maxConstOutOfRange = false;  ///< the force grows on above that height
    float maxConstLerpLength = 25;    ///< height of the full force, metres

    void CarJump();

    void OnStart() override;
    void OnUpdate() override;

private:
    float constLerpFactor = 0;
    engine::Vector3 defConstForce, jumpPos;
};
