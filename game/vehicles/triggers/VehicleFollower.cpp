/*
 * Turns the roster's selection into rwd for derived components. It subscribes first and then
 * replays the present selection, so a car loaded before OnStart arrives the same way as a later
 * one.
 */
#include "game/vehicles/triggers/VehicleFollower.h"

#include "game/vehicles/car/RearWheelDrive.h"

void VehicleFollower::OnStart() {
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &VehicleFollower::SelectedCar);
    auto* roster = NewCarCounterManager::Instance();
    if (roster && roster->CarScript()) SelectedCar(roster->SelectedCarSettings());
}

// The settings are ignored: the car script is read from the roster, and without a roster rwd
// becomes null.
void VehicleFollower::SelectedCar(const NewCarCounterManager::CarSettings&) {
    const auto* roster = NewCarCounterManager::Instance();
    rwd = roster ? roster->CarScript() : nullptr;
}
