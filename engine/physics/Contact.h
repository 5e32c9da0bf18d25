#pragma once
#include <span>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

namespace engine {

/// Two solid colliders that touch, seen from one of them. It lives for one call.
struct Contact {
    struct Point {
        Vector3 position;
        Vector3 normal;  ///< toward the own side
        Collider* own;
        Collider* other;
    };

    Collider* own;
    Collider* other;
    Body* otherBody;                ///< null when the other stands still
    std::span<const Point> points;  ///< none once they have parted
    Vector3 relativeVelocity;       ///< of the other as seen from the own side, before they pushed each other
    Vector3 impulse;                ///< what the own side got from the contact in the last step, N s
};

}  // namespace engine
