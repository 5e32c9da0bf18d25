#pragma once
#include "game/core/edition/ProjectTypeHelper.h"

inline constexpr EditionSet TrainEdition{Edition34};
inline constexpr EditionSet GarbageTruckEdition{Edition48};
/// Plane and ship, whose passengers are served on the way.
inline constexpr EditionSet CabinServiceEditions{Edition44, Edition46};

/// Bus, plane, ship and garbage truck: a stop serves the vehicle once and counts passengers or trash one by one.
/// Trains and trucks are served unit after unit.
inline constexpr EditionSet ServedOncePerStopEditions{Edition39, Edition44, Edition46, Edition48};

inline bool ServedOncePerStop() {
    return ProjectTypeHelper::Is(ServedOncePerStopEditions);
}
