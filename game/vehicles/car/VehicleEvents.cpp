/*
 * Describes the wired events as fields; the static ones stay out.
 */
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

DESCRIBE(VehicleEvents) {
    FIELDS(ParametersSetEvent, CarJumpEvent, FirstCollisionEvent, CollisionEvent, TriggerEvent, StartVehicleEvent,
           StopVehicleEvent);
}
