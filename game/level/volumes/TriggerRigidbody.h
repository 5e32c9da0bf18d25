#pragma once
#include "engine/physics/Body.h"
#include "game/level/Refs.h"

/// Once, when the vehicle comes in: lets bodies loose, switches objects and changes the vehicle's own body.
class TriggerRigidbody : public engine::Component {
public:
    bool triggered = false;
    Refs<engine::Body> enableRigidbodies;
    Refs<engine::SceneObject> addRigidbodies;  ///< objects that get a body
    Refs<engine::SceneObject> enableObjects, disableObjects;
    bool changeMass = false, changeVelocity = false, changeDrag = false, changeAngularDrag = false;
    float newMass = 1;
    engine::Vector3 newVelocity{0, 1, 0};
    float newDrag = 0, newAngularDrag = 0.05f;

    void OnTriggerEnter(engine::Collider& other) override;

private:
    void Change(engine::Body& body) const;
};
