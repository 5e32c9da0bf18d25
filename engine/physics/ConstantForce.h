#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// Pushes the body on its object in every physics step.
class ConstantForce : public Component {
public:
    Vector3 force, relativeForce;    ///< newtons, along the world's and the own axes
    Vector3 torque, relativeTorque;  ///< newton metres

    void OnPhysicsStep() override;
};

}  // namespace engine
