/*
 * Registers ForceHitOnVehicle as a component, with no fields listed.
 */
#include "game/vehicles/triggers/ForceHitOnVehicle.h"

using namespace engine;

DESCRIBE(ForceHitOnVehicle, Component) {}
