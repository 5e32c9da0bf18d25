#pragma once
#include "engine/physics/Collider.h"

/// A volume of water, on its trigger shape.
class WaterBody : public engine::Component {
public:
    bool customSurfaceLevel = false;
    float surfaceLevel = 0;  ///< height in the world; else the top of the shape

    float GetYBound();
};
