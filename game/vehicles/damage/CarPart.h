#pragma once
#include "engine/physics/Body.h"

/// A part that can fall off a vehicle.
class CarPart : public engine::Component {
public:
    /// The part falls; null when it can't.
    engine::Body* EnableAndGetRigid() { return nullptr; }
};
