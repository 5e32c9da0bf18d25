/*
 * Applies the width of the chosen vehicle at creation and again at each selection event, setting
 * its own object and toDisable to one state and toEnable to the opposite.
 */
#include "game/vehicles/props/DisableOnWideVehicles.h"

#include "game/core/ui/AnimLists.h"

using namespace engine;

void DisableOnWideVehicles::OnCreate() {
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &DisableOnWideVehicles::SelectedCar);
    if (auto* roster = NewCarCounterManager::Instance()) SetObject(roster->ItsWideVehicle());
}

void DisableOnWideVehicles::SetObject(bool itsWide) {
    Host()->SetActive(!itsWide);
    SetAllActive(toDisable, !itsWide);
    SetAllActive(toEnable, itsWide);
}

DESCRIBE(DisableOnWideVehicles, engine::Component) {
    FIELDS(toDisable, toEnable);
}
