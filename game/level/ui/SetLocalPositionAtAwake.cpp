/*
 * Registers the position that the header's OnCreate gives the object.
 */
#include "game/level/ui/SetLocalPositionAtAwake.h"

using namespace engine;

DESCRIBE(SetLocalPositionAtAwake, Component) {
    FIELDS(awakeLocalPos);
}
