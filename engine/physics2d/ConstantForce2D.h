#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// Pushes its body in every step while enabled.
class ConstantForce2D : public Component {
public:
    Vector2 force;          ///< newtons, world axes
    Vector2 relativeForce;  ///< newtons, own axes
    float torque = 0;       ///< newton metres

    void OnPhysicsStep() override;
};

}  // namespace engine
