#pragma once
#include <limits>
#include <optional>
#include <vector>

#include "engine/core/Static.h"
#include "engine/math/Vector.h"
#include "engine/scene/Layers.h"

namespace engine {

class Body2D;
class Collider2D;

struct Hit2D {
    Vector2 point;
    Vector2 normal;
    float distance = 0;
    Collider2D* collider = nullptr;
    Body2D* body = nullptr;  ///< null when it stands still
};

/// The 2D simulation and questions to it. It never meets the 3D one.
class Physics2D {
public:
    static inline Static<Vector2> gravity{Vector2(0, -9.81f)};  ///< metres per second squared

    /// The nearest hit, triggers included. What the ray starts in is passed over.
    static std::optional<Hit2D> Ray(Vector2 origin, Vector2 direction,
                                    float length = std::numeric_limits<float>::infinity(),
                                    LayerMask mask = LayerMask::All);
    /// Near to far.
    static std::vector<Hit2D> RayAll(Vector2 origin, Vector2 direction,
                                     float length = std::numeric_limits<float>::infinity(),
                                     LayerMask mask = LayerMask::All);
    /// A collider that covers the point, or null.
    static Collider2D* OverlapPoint(Vector2 point, LayerMask mask = LayerMask::All);
};

}  // namespace engine
