#pragma once
#include "engine/physics2d/Body2D.h"

/// A piece of a wooden construction, fixed until a car or a loose piece hits it fast enough.
class WoodenContsruction2D : public engine::Component {
public:
    bool debug = false;
    float carVelocityTrigger = 0, woodVelocityTrigger = 0;  ///< metres per second to exceed

    void EnableRigid();

    void OnContactEnter2D(const engine::Contact2D& contact) override;
};
