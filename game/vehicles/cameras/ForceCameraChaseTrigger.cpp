/*
 * Registers a component that has neither fields nor behaviour of its own.
 */
#include "game/vehicles/cameras/ForceCameraChaseTrigger.h"

using namespace engine;

DESCRIBE(ForceCameraChaseTrigger, Component) {}
