/*
 * Casts down from the starting place, not the present one, so x and z are drawn back there too;
 * without a hit the ground counts as height 0.
 */
#include "game/vehicles/wheels/RaycastWheelPos.h"

#include "engine/physics/Physics.h"

using namespace engine;

void RaycastWheelPos::OnUpdate() {
    const auto ground = Physics::Ray(raycastPos, Vector3::Down);
    const float height = (ground ? ground->point.y : 0) + distance;
    SetPosition(Lerp(Position(), {raycastPos.x, height, raycastPos.z}, Clock::FrameTime() * lerpSpeed));
}

DESCRIBE(RaycastWheelPos, Component) {
    FIELDS(distance, lerpSpeed);
}
