#pragma once
#include <optional>

#include "engine/physics/Physics.h"

namespace engine {
class Camera;
}

/// What the player points at.
class RaycastHelper {
public:
    /// The canvas takes the finger, or one of its controls is selected.
    static bool IsPointerOverGameObject();
    /// Under a screen point, else under the finger. Nothing without a camera.
    static std::optional<engine::Hit> RayCast(const engine::Camera* camera, engine::LayerMask mask, float maxDistance,
                                              std::optional<engine::Vector2> screenPoint = {});
    static std::optional<engine::Hit> RayCast(const engine::Vector3& origin, const engine::Vector3& direction,
                                              engine::LayerMask mask, float maxDistance);
};
