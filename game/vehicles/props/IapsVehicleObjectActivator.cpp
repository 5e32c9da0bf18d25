/*
 * Reads the chosen vehicle at the start, taking a missing roster as not special, and again at each
 * selection event, then sets its own object and objectToActive opposite to objectToDisable.
 */
#include "game/vehicles/props/IapsVehicleObjectActivator.h"

#include "game/core/ui/AnimLists.h"

using namespace engine;

void IapsVehicleObjectActivator::OnStart() {
    auto* roster = NewCarCounterManager::Instance();
    SetState(roster && roster->SelectedCarSettings().ItsIAP());
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &IapsVehicleObjectActivator::SelectedCar);
}

void IapsVehicleObjectActivator::SetState(bool state) {
    Host()->SetActive(state);
    SetAllActive(objectToActive, state);
    SetAllActive(objectToDisable, !state);
}

DESCRIBE(IapsVehicleObjectActivator, engine::Component) {
    FIELDS(objectToActive, objectToDisable);
}
