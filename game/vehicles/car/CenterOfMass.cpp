/*
 * On creation, copies the host's local position into a body found above it.
 */
#include "game/vehicles/car/CenterOfMass.h"

#include "engine/physics/Body.h"

using namespace engine;

void CenterOfMass::OnCreate() {
    if (auto* body = Above<Body>()) body->centreOfMass = Host()->LocalPosition();
}

DESCRIBE(CenterOfMass, Component) {}
