#pragma once
#include <deque>

#include "engine/math/Curve.h"
#include "engine/render/Renderer.h"

namespace engine {

/// A strip that stays behind a moving object and fades.
class Trail final : public Renderer {
public:
    bool emitting = true;
    float time = 5;  ///< seconds that a piece lives
    float width = 1;
    Color startColor = Color::White;  ///< times the gradient
    Gradient gradient;                ///< from the object to the end

    void Clear() { points.clear(); }

    void OnDisable() override { Clear(); }
    void AddShapes(const Camera& camera, WorldShapes& shapes) const override;

    /// One frame of all trails.
    static void AdvanceAll();

private:
    struct Point {
        Vector3 position;
        double birth;  ///< game time
        bool begins;   ///< a new strip
    };

    void Advance();

    std::deque<Point> points;  ///< oldest first
    bool wasEmitting = false;
};

}  // namespace engine
