#pragma once
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// A band through points that faces the camera.
class Line final : public Renderer {
public:
    std::vector<Vector3> points;
    bool worldSpace = true;
    Color startColor = Color::White, endColor = Color::White;
    float width = 1;

    /// Drops the points that lie closer than `tolerance` to the line between the kept ones beside them.
    void Simplify(float tolerance);

    void AddShapes(const Camera& camera, WorldShapes& shapes) const override;
};

}  // namespace engine
