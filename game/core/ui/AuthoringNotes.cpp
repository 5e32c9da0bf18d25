/*
 * Describes three components that carry data only, the last of them without fields.
 */
#include "game/core/ui/AuthoringNotes.h"

using namespace engine;

DESCRIBE(Shortcuts, Component) {
    FIELDS(canUseButtonESC);
}
DESCRIBE(DeviceParameters, Component) {
    FIELDS(usePos, newLocalPos, useRot, newLocalRot, useScale, newLocalScale);
}
DESCRIBE(iPhoneNotchMoveinator, Component) {}
