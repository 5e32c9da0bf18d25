/*
 * Keeps the number of people waiting at a stop, shows it, saves it for each level and provides the
 * figures that walk. `loadAnimation` of the stop decides the role: a loading stop owns a count and
 * one figure per waiting passenger, an unloading stop has hidden figures that are used in turn.
 * Start-up gathers the slots, then reads the count, then builds the figures, each step needing the
 * ones before.
 */
#include "game/delivery/stops/BusPassengersController.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/render/Text3D.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/garbage/UpdateTrashCounterAtStart.h"
#include "game/delivery/stops/BusPassenger.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

static constexpr size_t UnloadingPool = 9;

void BusPassengersController::OnStart() {
    if (passengersSlotsParent)
        for (SceneObject* slot : passengersSlotsParent->Children()) passengersSlots.push_back(slot);
    myStopTrigger->myBusPassengersController = this;
    ReadPassengersLeft();
    // Covers a stop with nothing to pick up, where ReadPassengersLeft returns before it writes the
    // text.
    if (myStopTrigger->loadAnimation) UpdateTextMesh(passengersLeft());
    MakePool();
}

// Who waits

int BusPassengersController::passengersLeft() const {
    // An unloading stop keeps no count of its own and gives its capacity; SetPassengersLeft does
    // nothing there.
    return myStopTrigger->loadAnimation ? _passengersLeft : myStopTrigger->railcarsCapacity;
}

void BusPassengersController::SetPassengersLeft(int count) {
    if (!myStopTrigger->loadAnimation) return;
    _passengersLeft = count;
    UpdateTextMesh(count);
}

// A saved count wins over `passengersToPickup`, so a level that was left goes on where it was
// saved. The first visit saves the full number at once.
void BusPassengersController::ReadPassengersLeft() {
    if (passengersToPickup <= 0) return;
    if (PrefsIsSaved()) return SetPassengersLeft(SettingsStore::GetInt(GetMyPrefsID()));
    SetPassengersLeft(passengersToPickup);
    SavePassengersLeft();
}

// A stop "A" on level 3, loop 0, gives "A_3_0". Names must differ between the stops of a level,
// and renaming a stop loses its saved count.
std::string BusPassengersController::GetMyPrefsID() const {
    const auto* game = TrainGameManager::Instance();
    return ObjectName() + "_" + std::to_string(game ? game->currentLevelIndex() : 0) + "_" +
           std::to_string(game ? game->currentLoopLevelIndex() : 0);
}

bool BusPassengersController::PrefsIsSaved() const {
    return SettingsStore::Has(GetMyPrefsID());
}

void BusPassengersController::SavePassengersLeft() const {
    SettingsStore::SetInt(GetMyPrefsID(), passengersLeft());
}

// With 4 people waiting and 6 slots there are 4 figures: three copies and the template itself. The
// template comes last, so that copies are taken before it is moved and set up.
void BusPassengersController::MakePool() {
    if (!passengerTemplate || passengersSlots.empty()) return;
    const bool isLoading = myStopTrigger->loadAnimation;
    const size_t size =
        isLoading ? std::min(size_t(std::max(passengersLeft(), 0)), passengersSlots.size()) : UnloadingPool;
    for (size_t i = 0; i < size; ++i) {
        // Waiting figures get a slot each. Those for unloading share the first, as Init gives them
        // a new place before they are seen.
        SceneObject* slot = passengersSlots[isLoading ? i : 0];
        const bool isLast = i + 1 == size;
        if (isLast) passengerTemplate->SetParent(slot, Keep::Local);
        SceneObject* passenger = isLast ? passengerTemplate.Get() : Copy(passengerTemplate, slot);
        busPassengersPerSlot.push_back(passenger->Get<BusPassenger>());
        isLoading ? busPassengersPerSlot.back()->Init(slot) : passenger->SetActive(false);
    }
    // With no figures the template was not used up above and would be left standing there.
    if (size == 0) passengerTemplate->SetActive(false);
}

// Lines the figures up again for those still waiting: with 6 figures and 4 people, the first four
// stand in their slots and two are hidden. A figure's index is also its slot's, which holds
// because the pool is never larger than the slots.
void BusPassengersController::InitWaitingPassengers() {
    if (!myStopTrigger->loadAnimation) return;
    for (size_t i = 0; i < busPassengersPerSlot.size(); ++i)
        if (int(i) < passengersLeft())
            busPassengersPerSlot[i]->Init(passengersSlots[i]);
        else
            busPassengersPerSlot[i]->Host()->SetActive(false);
    // Saved together with the unit's passengers, so that the two stored numbers belong to the same
    // moment.
    SavePassengersLeft();
    if (const RailcarController* unit = ServedUnit()) unit->StorePassengers();
}

// The count at the stop

void BusPassengersController::ShowCount(int value) {
    if (passengersToPickupCountText) passengersToPickupCountText->text = std::to_string(value);
}

// This and UpdateTextMeshInGarbageGame exclude each other, so callers need not ask for the
// edition.
void BusPassengersController::UpdateTextMesh(int value) {
    if (!ProjectTypeHelper::Is(GarbageTruckEdition)) ShowCount(value);
}

void BusPassengersController::UpdateTextMeshInGarbageGame(int value) {
    if (ProjectTypeHelper::Is(GarbageTruckEdition)) ShowCount(value);
}

// Found on the object of the count text and kept; null if there is neither.
UpdateTrashCounterAtStart* BusPassengersController::TrashCounter() {
    if (!garbageGameTrashCounter && passengersToPickupCountText)
        garbageGameTrashCounter = passengersToPickupCountText->Get<UpdateTrashCounterAtStart>();
    return garbageGameTrashCounter;
}

void BusPassengersController::UpdateGarbageCount() {
    if (auto* counter = TrashCounter()) counter->UpdateTrashCounter();
}

// Counts anew before reading, so the number is current. 0 can also mean that there is no counter,
// which is logged.
int BusPassengersController::GetCurrentGarbageCount() {
    auto* counter = TrashCounter();
    if (!counter) {
        Log::Error("BusPassengersController: the stop " + myStopTrigger->ObjectName() + " has no trash counter");
        return 0;
    }
    counter->UpdateTrashCounter();
    return counter->trashCount;
}

DESCRIBE(BusPassengersController, Component) {
    FIELDS(passengerTemplate, fixForPassengersLeftCountOnAppUpdate, passengersToPickup, passengersSlotsParent,
           passengersToPickupCountText, myStopTrigger);
    OPERATIONS(StartLoad, StartUnload, InitWaitingPassengers, UpdateGarbageCount);
}
