/*
 * Registers a component that has no fields to describe.
 */
#include "game/level/set_pieces/TimeDebug.h"

using namespace engine;

DESCRIBE(TimeDebug, Component) {}
