#pragma once
#include "engine/math/Shapes.h"

namespace engine::panels {

/// Where an element's own coordinates lie in the panel.
struct Spot {
    Vector2 corner, scale{1, 1};

    /// That of an element with this area, itself scaled about its middle.
    Spot Within(const Rect& area, Vector2 ownScale) const {
        const Vector2 inset = area.Size() * (Vector2::One - ownScale) / 2;
        return {corner + (area.Position() + inset) * scale, scale * ownScale};
    }
    Rect Of(const Rect& own) const {
        const Vector2 low = corner + own.Position() * scale, size = own.Size() * scale;
        return {low.x, low.y, size.x, size.y};
    }
};

}  // namespace engine::panels
