#pragma once
#include "engine/math/Curve.h"
#include "engine/physics/Collider.h"
#include "game/vehicles/triggers/VehicleFollower.h"

/// Guides the vehicle along a line of heights, from where it enters the volume, and then calms its rise.
class RigidForcePositionAfterJump : public VehicleFollower {
public:
    /// Height above the entry over the distance from it; its last key ends the stretch.
    engine::Curve forcePosY = engine::Curve::EaseInOut(0, 0, 100, 50);
    float forcePosSpeed = 6;
    bool forceOnlyWhenBelowLine = true;
    bool blockRotation = false;     ///< no pitch and roll along the first half
    bool useConstantForce = false;  ///< pushes in place of moving
    float maxConstAddY = -400000;   ///< newtons
    bool maxConstOutOfRange = false;
    float maxConstLerpLength = 3;  ///< height above the line of the full force, metres

    void EnableForce();
    void DisableForce(bool clearVelocity);
    void ClearVelocityY(bool addOppisteVelocity);
    void FirstCollision() { DisableForce(false); }

    void OnStart() override;
    void OnPhysicsStep() override { sinceStep = 0; }
    void OnLateUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    enum class Phase { Off, Guiding, Calming };

    void Guide();
    void PushToLine(float line);
    void MoveToLine(float line);
    void CalmForce(bool gradually);
    void CalmRise(bool byReversing);
    void SwitchOff();

    Phase phase = Phase::Off;
    bool wasTriggered = false;
    engine::Vector3 jumpPos, defConstForce;  ///< of the vehicle at the entry, as is the next
    int defRigidConstraints = 0;
    float forceLength = 0;  ///< metres
    float sinceStep = 0;    ///< seconds; the body moves by steps, not by frames
    float maxConstFactor = 0;
};
