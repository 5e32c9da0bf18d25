#pragma once
#include "engine/physics/Body.h"

/// Kicks a body along the own axes, for scenes to call.
class ForceApplier : public engine::Component {
public:
    engine::Ref<engine::Body> targetRigidbody;  ///< none: the own object's

    /// Metres per second, whatever the mass.
    void ApplyForwardForce(float forceMagnitude) { Push(Host()->Forward() * forceMagnitude); }
    void ApplyRightForce(float forceMagnitude) { Push(Host()->Right() * forceMagnitude); }

private:
    void Push(const engine::Vector3& velocity);
};
