/*
 * Stateless helpers that tell whether the interface has the pointer and cast physics rays, from a
 * camera or from a given origin.
 */
#include "game/vehicles/hud/RaycastHelper.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiInput.h"

using namespace engine;

bool RaycastHelper::IsPointerOverGameObject() {
    // A selected control counts even while the pointer is elsewhere.
    return UiInput::Current() && (UiInput::IsPointerOver() || UiInput::Selected());
}

std::optional<Hit> RaycastHelper::RayCast(const Camera* camera, LayerMask mask, float maxDistance,
                                          std::optional<Vector2> screenPoint) {
    if (!camera) return {};
    // The pointer is read even when a point is given, since the argument is evaluated first.
    const Ray sight = camera->ScreenRay(screenPoint.value_or(Input::Pointer().position));
    return RayCast(sight.origin, sight.direction, mask, maxDistance);
}

std::optional<Hit> RaycastHelper::RayCast(const Vector3& origin, const Vector3& direction, LayerMask mask,
                                          float maxDistance) {
    return Physics::Ray(origin, direction, maxDistance, mask);
}
