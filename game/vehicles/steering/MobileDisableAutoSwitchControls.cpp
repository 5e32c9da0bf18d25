/*
 * Registers a marker without fields or operations.
 */
#include "game/vehicles/steering/MobileDisableAutoSwitchControls.h"

using namespace engine;

DESCRIBE(MobileDisableAutoSwitchControls, Component) {}
