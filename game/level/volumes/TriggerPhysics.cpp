/*
 * Moves the drag of bodies inside toward the targets, closing 10% of the gap per call at a step of
 * 0.02 seconds. The new drag stays on the body after it leaves.
 */
#include "game/level/volumes/TriggerPhysics.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

using namespace engine;

void TriggerPhysics::OnTriggerStay(Collider& other) {
    Body* body = other.AttachedBody();
    if (!body) return;
    const float share = Clock::StepTime() * 5;
    body->drag = Lerp(body->drag, targetDrag, share);
    if (angularTargetDrag >= 0) body->angularDrag = Lerp(body->angularDrag, angularTargetDrag, share);
}

DESCRIBE(TriggerPhysics, Component) {
    FIELDS(targetDrag, angularTargetDrag);
}
