/*
 * Moves passengers between a stop and the vehicle that stands there. StartLoad and StartUnload fix
 * the number once, then a routine sends the figures off one after another while the counts of unit
 * and stop change step by step. Both routines finish in EndStep, which tells the stop that the
 * step is done. In the garbage truck edition there are no walks: the counts change within the call
 * and EndStep is not reached.
 */
#include <algorithm>

#include "engine/math/Random.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/cabin/CabinServiceManager.h"
#include "game/delivery/stops/BusPassenger.h"
#include "game/delivery/stops/BusPassengersController.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/delivery/wallet/TrainCoinsManager.h"

using namespace engine;

// Sets the length of a stop as well: ten passengers take at least 8 seconds.
static constexpr double SecondsBetweenPassengers = 0.8;

// Null outside the cabin service editions, so callers need only test the pointer.
static CabinServiceManager* CabinService() {
    return ProjectTypeHelper::Is(CabinServiceEditions) ? CabinServiceManager::Instance() : nullptr;
}

/// `otherwise` where there are none.
static SceneObject* AnyPlace(const std::vector<Ref<SceneObject>>& places, SceneObject* otherwise) {
    return places.empty() ? otherwise : places[size_t(Random::Shared().Range(0, int(places.size())))].Get();
}

// Null while no vehicle is at the stop.
RailcarController* BusPassengersController::ServedUnit() const {
    const TrainContainer* vehicle = myStopTrigger->currentTrainContainer;
    return vehicle ? vehicle->FirstUnit() : nullptr;
}

static void ChangePassengers(const Ref<RailcarController>& unit, int change) {
    unit->SetBusPassengers(unit->busCurrentPassengers() + change);
}

// The walks ask for the unit after every wait: an upgrade may have replaced it.

// Getting on

void BusPassengersController::StartLoad() {
    RailcarController* unit = ServedUnit();
    if (!unit) return;
    const int seats = unit->BusCapacity() - unit->busCurrentPassengers();
    // The smallest of free seats, people waiting and figures in the pool: with 5 seats, 8 waiting
    // and 6 figures, 5 get on. A unit filled beyond its capacity gives a negative number of seats,
    // which becomes 0.
    const int count = std::max(std::min({seats, passengersLeft(), int(busPassengersPerSlot.size())}), 0);
    if (ProjectTypeHelper::Is(GarbageTruckEdition)) {
        unit->EnableBusDoorsAnim(true);
        SetPassengersLeft(passengersLeft() - count);
        ChangePassengers(unit, count);
        return;
    }
    if (auto* service = CabinService()) service->EndFlight();
    StartRoutine(LoadRoutine(count));
}

// The count at the stop falls when a figure sets off, that of the unit when it arrives. The first
// passenger is the exception and is added at the very end: of three, two are counted on arrival
// and one after all are seated, so the unit reaches its final number only when nobody is walking.
Routine BusPassengersController::LoadRoutine(int currentLoadPassengerCount) {
    if (currentLoadPassengerCount > 0 && ServedOncePerStop()) ServedUnit()->EnableBusDoorsAnim(true);
    std::vector<RoutineHandle> seatings;
    for (int i = 0; i < currentLoadPassengerCount; ++i) {
        SetPassengersLeft(passengersLeft() - 1);
        const Ref<RailcarController> unit = ServedUnit();
        const Ref<BusPassenger> passenger = busPassengersPerSlot.at(size_t(i));
        passenger->StartWalk(AnyPlace(unit->seats.busEnterSlots, unit->Host())->Position(),
                             myStopTrigger->loadAnimation);
        co_await Seconds(SecondsBetweenPassengers);
        seatings.push_back(StartRoutine(AddPassengerCor(passenger, i > 0)));
    }
    // Every walk has to be over before the last seat is counted, in whatever order they end.
    for (const RoutineHandle& seating : seatings) co_await seating;
    if (currentLoadPassengerCount > 0) ChangePassengers(ServedUnit(), 1);  // the first one: that seat waited
    // Reached with nobody to load as well, so the stop gets its signal in that case too.
    EndStep(false);
}

// Holds its own reference, as it outlives the loop pass that started it. A figure that has
// vanished counts as arrived.
Routine BusPassengersController::AddPassengerCor(Ref<BusPassenger> busPassenger, bool setBusPassengers) {
    while (busPassenger && !busPassenger->walkEnd) co_await NextFrame();
    const Ref<RailcarController> unit = ServedUnit();
    if (setBusPassengers) ChangePassengers(unit, 1);
    unit->AddPassengerObject();
}

// Getting off

void BusPassengersController::StartUnload() {
    RailcarController* unit = ServedUnit();
    if (!unit) return;
    const int count = unit->busCurrentPassengers();
    // Uses the number from before the routine starts to lower it.
    if (auto* wallet = TrainCoinsManager::Instance()) wallet->AddCoinsForBusPassengers(count);
    if (ProjectTypeHelper::Is(GarbageTruckEdition)) {
        unit->EnableBusDoorsAnim(true);
        unit->SetBusPassengers(0);
        return;
    }
    if (auto* service = CabinService()) service->EndFlight();
    StartRoutine(UnloadRoutine(count));
}

// People are counted off even when there is no figure to show them. The unit's count falls before
// each pause, the stop's cargo grows after it, and the passengers are stored once both have
// changed.
Routine BusPassengersController::UnloadRoutine(int currentUnloadPassengerCount) {
    if (currentUnloadPassengerCount > 0 && ServedOncePerStop()) ServedUnit()->EnableBusDoorsAnim(true);
    passengerUnloadIndex = 0;
    co_await Seconds(0.33);
    Ref<BusPassenger> passenger;
    for (int i = 0; i < currentUnloadPassengerCount; ++i) {
        const Ref<RailcarController> unit = ServedUnit();
        passenger = GetNextPassengerToUnload();
        if (passenger) {
            // Init has to come first: it puts the start of the walk at the vehicle, and StartWalk
            // sets off from there.
            passenger->Init(AnyPlace(unit->seats.busEnterSlots, unit->Host()));
            passenger->StartWalk(AnyPlace(passengersSlots, Host())->Position(), myStopTrigger->loadAnimation);
        }
        ChangePassengers(unit, -1);
        unit->DecPassengerObject();
        co_await Seconds(SecondsBetweenPassengers);
        myStopTrigger->AddRailcarCargo(1);
        // Checked, unlike above, because the pause lies in between and the vehicle may be gone.
        if (const RailcarController* now = ServedUnit()) now->StorePassengers();
        if (auto* wallet = TrainCoinsManager::Instance()) wallet->PromiseForPassengers(i + 1);
    }
    while (passenger && !passenger->walkEnd) co_await NextFrame();
    // Waits for the last figure only; with no figure it comes at once.
    EndStep(true);
}

// Goes round the pool: with nine figures the tenth passenger is the first figure again, 9 * 0.8 =
// 7.2 seconds after it set off.
BusPassenger* BusPassengersController::GetNextPassengerToUnload() {
    if (busPassengersPerSlot.empty()) return nullptr;
    BusPassenger* passenger = busPassengersPerSlot.at(size_t(passengerUnloadIndex));
    passengerUnloadIndex = (passengerUnloadIndex + 1) % int(busPassengersPerSlot.size());
    return passenger;
}

void BusPassengersController::EndStep(bool resetCabinServiceEarnings) {
    myStopTrigger->AnimEndSignalSendToTrainContainer();
    auto* service = CabinService();
    // Asked for after the signal, so the flight starts with the unit that is at the stop then.
    RailcarController* unit = ServedUnit();
    if (service && unit)
        service->FlightStart(unit->busCurrentPassengers(), unit->BusCapacity(), unit->BusMaxUpgradeCapacity(),
                             resetCabinServiceEarnings);
}
