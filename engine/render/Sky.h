#pragma once
#include "engine/render/Material.h"
#include "engine/render/WorldShapes.h"

namespace engine {

/// A dome about the camera in the colours "_SkyColor" (above), "_HorizonColor" and "_GroundColor" of a material.
WorldShapes SkyDome(const Material& sky, const Vector3& center, float radius);

}  // namespace engine
