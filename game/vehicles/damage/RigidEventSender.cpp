/*
 * Describes the type without fields; its relaying is all inline in the header.
 */
#include "game/vehicles/damage/RigidEventSender.h"

using namespace engine;

DESCRIBE(RigidEventSender, engine::Component) {}
