/*
 * Registers a component that has neither fields nor behaviour.
 */
#include "game/level/scenery/BoostController.h"

using namespace engine;

DESCRIBE(BoostController, Component) {}
