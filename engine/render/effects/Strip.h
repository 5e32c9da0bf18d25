#pragma once
#include <vector>

#include "engine/render/Camera.h"
#include "engine/render/WorldShapes.h"

namespace engine {

struct StripPoint {
    Vector3 position;
    Color color;
};

/// A band of even width through points in the world that faces the camera.
void AddStrip(const std::vector<StripPoint>& points, float width, const Camera& camera, WorldShapes& shapes);

}  // namespace engine
