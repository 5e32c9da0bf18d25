/*
 * Describes a trigger with one event and the operation that raises it.
 */
#include "game/level/volumes/SetParametersTrigger.h"

using namespace engine;

DESCRIBE(SetParametersTrigger, Component) {
    FIELDS(OnTriggeredEvent);
    OPERATIONS(TriggerNow);
}
