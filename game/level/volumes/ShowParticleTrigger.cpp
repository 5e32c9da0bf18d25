/*
 * Describes a component without fields, operations or code of its own.
 */
#include "game/level/volumes/ShowParticleTrigger.h"

using namespace engine;

DESCRIBE(ShowParticleTrigger, Component) {}
