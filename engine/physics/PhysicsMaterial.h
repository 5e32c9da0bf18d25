#pragma once
#include "engine/core/Asset.h"

namespace engine {

/// What a collider's surface is like. A pair of colliders takes the mean of both.
class PhysicsMaterial : public Asset {
public:
    float friction = 0.6f;
    float bounciness = 0;  ///< 0..1
};

}  // namespace engine
