/*
 * Copies the target's world rotation each frame, but only the local y of its place; x and z stay.
 */
#include "game/vehicles/wheels/CloneRotation.h"

using namespace engine;

void CloneRotation::OnUpdate() {
    if (!target) return;
    SetRotation(target->Rotation());
    Vector3 place = Host()->LocalPosition();
    place.y = target->LocalPosition().y;
    Host()->SetLocalPosition(place);
}

DESCRIBE(CloneRotation, Component) {
    FIELDS(target);
}
