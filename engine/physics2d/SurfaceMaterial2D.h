#pragma once
#include "engine/core/Asset.h"

namespace engine {

/// How a 2D surface grips and bounces. A pair takes the root of both frictions and the larger bounciness,
/// when it begins to touch: later changes hold for new contacts only.
class SurfaceMaterial2D : public Asset {
public:
    float friction = 0.4f;
    float bounciness = 0;
};

}  // namespace engine
