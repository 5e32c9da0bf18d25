/*
 * Declares the ragdoll's three references as fields of the component.
 */
#include "game/level/goals/CutscenesTarget.h"

using namespace engine;

DESCRIBE(CutscenesTarget, Component) {
    FIELDS(ragdoll, pelvis, rigidAnchor);
}
