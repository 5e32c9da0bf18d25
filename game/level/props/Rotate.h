#pragma once
#include "engine/physics/Body.h"
#include "game/level/Refs.h"

/// Turns its object about its own axes: props, and pieces of the screen. A prop may react once to a hit: it gives
/// points, stops, flies off, pushes the vehicle and takes others with it.
class Rotate : public engine::Component {
public:
    static constexpr const char* DisableScriptName = "DisableScript";

    engine::Vector3 rotateSpeed;  ///< degrees per second
    bool local = false;           ///< kept only: it always turns about its own axes
    bool random = false;          ///< its speed is drawn at the start, to either side
    bool useScaledTime = false;   ///< else slow motion doesn't slow it
    bool useSpeedMultiplier = false;
    float speerMultiplier = 1;  ///< set by others
    bool rotateOnlyInGameplay = false, stopInGameplay = false;
    bool disableIfLowQuality = false;
    bool disableAtFirstAttemptPerLevel = false;  ///< not before the first run of a level
    bool useRandomRotationOnAwake = false;
    engine::Vector3 randomRotationOnAwake;  ///< most, degrees

    // The speed follows the finger
    bool enableOnInput = false;
    engine::Vector3 rotateSpeedOnInputDown, rotateSpeedOnInputUp;

    // A hit
    engine::Vector2 pointsToAdd;  ///< whole numbers from x to below y, for the first contact with anything
    bool disableOnCollision = false;
    float disableDelay = -1;  ///< seconds that it turns on
    bool slowDownOnCollision = false;
    bool disableRigidKinematicOnCollision = false;
    float vehicleVelocityFactorOnCollision = 0;
    float vehicleAngularVelocityValueOnCollision = 0;  ///< added to the vehicle's spin, radians per second
    bool unparentOnCollision = false;
    Refs<Rotate> disableWithCollision;
    float addConstantForceZAxisOnCollision = 0;  ///< of the vehicle from then on; about 0: none

    bool isCollision = false;
    engine::Ref<engine::Body> rigid;

    void DoCollision(const engine::Vector3& position);
    void DoCollision() { DoCollision(Position()); }
    void AddPoints(const engine::Vector3& position);
    void TryAddConstantForce();
    void DisableScript() { SetEnabled(false); }
    void UpdateScriptEnabled(bool highQualityEnabled) { SetEnabled(highQualityEnabled); }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    DESCRIBED;

    void FollowFinger();
    void FlyOff() const;

    bool canAddConstantForce = false;
    bool pointsAdded = false;
};
