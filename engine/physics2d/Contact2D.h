#pragma once
#include <vector>

#include "engine/physics2d/Body2D.h"
#include "engine/physics2d/Collider2D.h"

namespace engine {

/// Two solid 2D colliders that touch, seen from one of them. It lives for one call.
struct Contact2D {
    struct Point {
        Vector2 position;
        Vector2 normal;  ///< toward the own side
    };

    Collider2D* own;
    Collider2D* other;
    Body2D* otherBody;          ///< null when the other stands still
    std::vector<Point> points;  ///< up to 2; none for a pair that parted within the step
    Vector2 relativeVelocity;   ///< of the other as seen from the own side, before they pushed each other
};

}  // namespace engine
