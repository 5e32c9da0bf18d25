#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

/// An ice floe that a passing ship pushes away; it bobs until it has come to rest.
class SimpleIceFloe : public engine::Component {
public:
    bool autoSetWaterYAtAwake = true;
    float waterY = 0;            ///< height of the surface; by itself: the floe's own at first
    float pushForce = 2;         ///< newton seconds
    float randomTorque = 1.5f;   ///< newton metre seconds
    float drag = 2;              ///< share of the velocity lost per second
    float bobAmplitude = 0.05f;  ///< metres
    float bobSpeed = 2;          ///< radians per second
    float lifeTime = 5;          ///< seconds that it moves at most
    float sleepVelocity = 0.1f;  ///< metres per second that count as rest

    bool active = false;

    void Activate(const engine::SceneObject& ship);
    void Deactivate();

    void OnCreate() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void SetHeight(float height);

    engine::Ref<engine::Body> rb;
    engine::Ref<engine::Collider> col;
    double startTime = 0;  ///< game time
    float randomPhase = 0;
};
