/*
 * Moves a brick to another layer 1 to 2.5 seconds after the car or one of its parts first touches
 * it.
 */
#include "game/level/structures/WallBrick2D.h"

#include "engine/math/Random.h"
#include "engine/physics2d/Contact2D.h"

using namespace engine;

void WallBrick2D::OnContactEnter2D(const Contact2D& contact) {
    const int layer = contact.other->Host()->layer;
    if (wasTriggered || (layer != Layers::Number("car2D") && layer != Layers::Number("carPart2D"))) return;
    // Later contacts neither restart the delay nor add a second call.
    wasTriggered = true;
    CallAfter(Random::Shared().Range(1.0f, 2.5f), &WallBrick2D::DoTrigger);
}

void WallBrick2D::DoTrigger() {
    Host()->layer = Layers::Number("ignoreCarCollisions");
}

DESCRIBE(WallBrick2D, Component) {
    OPERATIONS(DoTrigger);
}
