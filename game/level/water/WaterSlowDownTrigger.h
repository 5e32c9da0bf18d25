#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

/// Water that takes most of the speed of what falls into it.
class WaterSlowDownTrigger : public engine::Component {
public:
    bool checkCarLayout = false;  ///< also the vehicle's
    bool usePartciles = true;
    float velocityMultiplier = 0.25f, angularVelocityMultiplier = 0.5f;
    float dragValue = 2, angularDragValue = 2;

    void EnableWaterVelocity(engine::Body& body) const;

    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    bool Slows(const engine::SceneObject& other) const;
};
