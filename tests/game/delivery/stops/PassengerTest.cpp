/*
 * Plays a bus stop through boarding, getting off, a change of vehicle and a stop nobody waits at.
 * The fixture builds bus, stop and waiting people, joins them and starts the stop's animation; a
 * test then calls StartLoad or StartUnload and lets time pass. Walking takes time, so the checks
 * between two RunFor calls depend on the sum of the earlier ones. Results are read from the scene
 * and from SettingsStore, which must agree in the end.
 */
#include <gtest/gtest.h>

#include "engine/render/Text3D.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/stops/BusPassenger.h"
#include "game/delivery/stops/BusPassengersController.h"
#include "game/delivery/stops/TrainResultPage.h"
#include "game/delivery/stops/TrainResultPageSuitcase.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "tests/support/DeliveryStop.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using CargoType = TrainGameManager::CargoType;

namespace {
/// A bus that stands at a stop where people wait, 10 m from its door. They walk it in 2.5 s.
struct BusStop : DeliveryTrain {
    TrainContainer* vehicle = nullptr;
    RailcarController* bus = nullptr;
    TrainStopTrigger* stop = nullptr;
    BusPassengersController* people = nullptr;
    int ends = 0;

    BusStop(bool loads, int waiting, int seats, int spots = 5) : DeliveryTrain(Edition39) {
        vehicle = Add({RailcarType::bus_upgrade_1});
        game->mainTrain = vehicle;
        // A disabled vehicle does not drive off by itself, so the way from the waiting places to
        // the door keeps its length.
        vehicle->SetEnabled(false);
        bus = vehicle->railcars[0];
        bus->freight.cargoTypes = {CargoType::passengers};
        bus->seats.busPassengersPerUpgrade = {seats};
        bus->seats.busEnterSlots = {SceneObject::Create("door", bus->Host())};
        stop = AddStop(2000, CargoType::passengers, loads, 0);
        stop->OnAnimEndActionEvent.Subscribe([this] { ++ends; });

        auto* object = SceneObject::Create("People", stop->Host());
        people = object->Add<BusPassengersController>();
        people->myStopTrigger = stop;
        people->passengersToPickup = waiting;
        people->passengersToPickupCountText = SceneObject::Create("Count", object)->Add<Text3D>();
        people->passengersSlotsParent = SceneObject::Create("Spots", object);
        // The places share the bus's z, which leaves a walk along x alone.
        for (int i = 0; i < spots; ++i)
            SceneObject::Create("Spot", people->passengersSlotsParent)->SetPosition({10, 0, bus->Position().z});
        auto* person = SceneObject::Create("Person", object)->Add<BusPassenger>();
        person->speed = 2;
        people->passengerTemplate = person->Host();
        // The new components start in this frame and need the fields set above; the vehicle is
        // registered and the animation played afterwards.
        RunFrames(1);
        stop->RegisterTrainContainer(vehicle);
        stop->PlayAnim();
    }
};
}  // namespace

TEST(DeliveryPassengers, GetOnAsFarAsThereAreSeats) {
    BusStop scene(true, 5, 3);
    EXPECT_EQ(scene.people->busPassengersPerSlot.size(), 5u);
    scene.people->StartLoad();
    RunFor(1);
    EXPECT_EQ(scene.people->passengersToPickupCountText->text, "3");
    RunFor(2.9);  // the first has arrived long ago, the second just now
    EXPECT_EQ(scene.bus->busCurrentPassengers(), 1);
    // With one of three seats taken, others are still on their way, so the stop must not report
    // its end yet.
    EXPECT_EQ(scene.ends, 0);
    RunFor(2);
    EXPECT_EQ(scene.bus->busCurrentPassengers(), 3);
    EXPECT_TRUE(scene.bus->railcarIsLoaded);
    EXPECT_EQ(scene.ends, 1);
    EXPECT_EQ(scene.people->passengersLeft(), 2);

    // The stored count lags behind: it still says 5 although 5 - 3 = 2 are left.
    // InitWaitingPassengers writes the 2 and shows as many figures, so slot 1 is active and slot 2
    // is not.
    EXPECT_EQ(SettingsStore::GetInt("People_0_0"), 5);
    scene.people->InitWaitingPassengers();
    EXPECT_EQ(SettingsStore::GetInt("People_0_0"), 2);
    EXPECT_TRUE(scene.people->busPassengersPerSlot[1]->Host()->IsActive());
    EXPECT_FALSE(scene.people->busPassengersPerSlot[2]->Host()->IsActive());
    EXPECT_EQ(RailcarController::StoredPassengers(), 3);
}

TEST(DeliveryPassengers, GetOffOneByOneAndAreCounted) {
    BusStop scene(false, 0, 20);
    SceneObject::Create("Wallet")->Add<TrainCoinsManager>();
    SceneObject::Create("Upgrades")->Add<TrainUpgradesManager>();
    SceneObject::Create("Page")->Add<TrainResultPage>()->suitcase =
        SceneObject::Create("Suitcase")->Add<TrainResultPageSuitcase>();
    scene.bus->SetBusPassengers(11);
    scene.people->StartUnload();
    // After 1.23 s two have left their seats (11 - 2 = 9) but one is counted as delivered, so the
    // two counts change at different moments.
    RunFor(0.33 + 0.9);
    EXPECT_EQ(scene.stop->railcarsDelivered(), 1);
    EXPECT_EQ(SettingsStore::GetInt("train_coins"), 150) << "who leaves the game here is paid for one";
    EXPECT_EQ(scene.bus->busCurrentPassengers(), 9);
    // The time grows with the number of riders because they leave in turn: 11 * 0.82 + 3 = 12.02
    // s.
    RunFor(11 * 0.82 + 3);
    EXPECT_EQ(scene.people->busPassengersPerSlot.size(), 9u) << "two of them walked twice";
    EXPECT_EQ(scene.stop->railcarsDelivered(), 11);
    EXPECT_EQ(scene.bus->busCurrentPassengers(), 0);
    EXPECT_EQ(RailcarController::StoredPassengers(), 0);
    EXPECT_EQ(scene.ends, 1);
}

TEST(DeliveryPassengers, BoardABusThatIsReplacedMeanwhile) {
    BusStop scene(true, 5, 3);
    scene.AddToCatalogue(RailcarType::bus_upgrade_2)->seats.busPassengersPerUpgrade = {8};
    scene.people->StartLoad();
    // The walk takes longer than this second, so the bus is replaced while nobody has sat down
    // yet.
    RunFor(1);
    scene.vehicle->DestroyTrain();
    scene.vehicle->CreateTrain({RailcarType::bus_upgrade_2});
    RunFor(6);
    // How many board is settled by the first bus: three of the five, although the new one has 8
    // seats.
    EXPECT_EQ(scene.vehicle->railcars[0]->busCurrentPassengers(), 3);
    EXPECT_EQ(scene.ends, 1);
}

TEST(DeliveryPassengers, StopWithoutPeopleIsPassed) {
    BusStop scene(true, 0, 3);
    EXPECT_FALSE(SettingsStore::Has("People_0_0"));
    EXPECT_FALSE(scene.people->passengerTemplate->IsActive());
    scene.vehicle->trainLoadState = TrainContainer::TrainLoadState::driving;
    scene.vehicle->TrainStopTriggerEnter(scene.stop, false);
    EXPECT_FALSE(scene.vehicle->currentTrainStopTrigger);
    // The same call is repeated with one person waiting, so the different outcome comes from the
    // count alone.
    scene.people->SetPassengersLeft(1);
    scene.vehicle->TrainStopTriggerEnter(scene.stop, false);
    EXPECT_TRUE(scene.vehicle->currentTrainStopTrigger);
}
