/*
 * Plays whole rounds of a garbage truck: it drives to a stop, the collector loads trash on foot,
 * and the truck empties itself at the dump. GarbageRound wires up the train, its load zone, the
 * inventory and two stops, whose events start the loading and the unloading. DriveUntil advances
 * the frames until the game reports the wanted mode; after that the tests act through the
 * inventory. Loaded trash is counted in several places that have to agree: the zone, the game's
 * list and the passengers of the railcar. The last test leaves out the round and checks only the
 * change of trucks.
 */
#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "engine/render/Text3D.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/garbage/CarryVisualStack.h"
#include "game/delivery/garbage/FloatingJoystickInput.h"
#include "game/delivery/garbage/TapInteractionController.h"
#include "game/delivery/garbage/UpdateTrashCounterAtStart.h"
#include "game/delivery/stops/BusPassengersController.h"
#include "game/delivery/stops/TrainResultPage.h"
#include "game/delivery/stops/TrainResultPageSuitcase.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "tests/game/delivery/garbage/TrashItems.h"
#include "tests/support/DeliveryStop.h"
#include "tests/support/Screen.h"

using namespace engine;
using CargoType = TrainGameManager::CargoType;

namespace {

/// A garbage truck that drives to a stop with trash and on to the dump.
struct GarbageRound {
    // Declared first because the truck below is added to it, and members are initialised in the
    // order of declaration.
    DeliveryTrain world{Edition48};
    TrainContainer* truck = world.Add({TrainGameManager::RailcarType::locomotive});
    TruckLoadZone* zone = nullptr;
    GarbageGameController* game = nullptr;
    CarryInventory* inventory = SceneObject::Create("Inventory")->Add<CarryInventory>();
    SceneObject* joystick = SceneObject::Create("Joystick");
    TrainStopTrigger *pickup = nullptr, *dump = nullptr;

    // The capacity is given as the passengers of the first upgrade. The zone is built with room
    // for 20 and has taken over this number by the time collecting begins.
    explicit GarbageRound(int capacity = 5) {
        RailcarController& unit = *truck->railcars.front();
        // Trash travels as passengers, the same cargo type that both stops are made with.
        unit.freight.cargoTypes = {CargoType::passengers};
        unit.seats.busPassengersPerUpgrade = {capacity};
        unit.doors.busDoorsAnim = SceneObject::Create("Doors", unit.Host())->Add<ClipPlayer>();
        unit.doors.busDoorsAnim->playOnActivate = false;
        unit.doors.busDoorsAnim->clips = {Make<AnimationClip>("Open", 0.5f), Make<AnimationClip>("Close", 0.5f)};
        unit.doors.guyCameraTargetTransform = SceneObject::Create("Eyes", unit.Host());
        unit.doors.guyRenderer = SceneObject::Create("Driver", unit.Host())->Add<MeshRenderer>();
        // As a child of the railcar the zone rides along, 4 behind it and 1 above.
        zone = AddLoadZone(unit.Position() + Vector3(0, 1, -4), 20, unit.Host());

        auto* camera = SceneObject::Create("Camera")->Add<TrainCamera>();
        camera->cameraSettings.resize(1);
        camera->mainCamera = camera->Host()->Add<Camera>();
        camera->cameraTargetIntermediaryTransform = SceneObject::Create("Anchor");

        game = SceneObject::Create("Garbage")->Add<GarbageGameController>();
        game->carryInventory = inventory;
        inventory->visualStack = SceneObject::Create("Pile")->Add<CarryVisualStack>();
        game->collectorPlayer = SceneObject::Create("Collector");
        game->garbageObjectsToEnableOnModeStart = {joystick};
        pickup = AddGarbageStop("Pickup", 1540, true);
        dump = AddGarbageStop("Dump", 1700, false);
    }

    // Builds a stop at the given place on the track; loads decides whether it is a pickup or a
    // dump. The point is where the stop looks for its trash or sends it, and the view is where the
    // camera stands.
    static TrainStopTrigger* AddGarbageStop(const char* name, float place, bool loads) {
        TrainStopTrigger* stop = AddStop(place, CargoType::passengers, loads, 0);
        stop->Host()->name = name;
        stop->targetPointTransform = SceneObject::Create("Point", stop->Host());
        stop->targetPointTransform->SetLocalPosition({5, 0, 0});
        stop->myCameraForcedTransform = SceneObject::Create("View", stop->Host());
        stop->myCameraForcedTransform->SetLocalPosition({10, 5, 0});
        SceneObject* sign = SceneObject::Create("Sign", stop->Host());
        auto* people = stop->Host()->Add<BusPassengersController>();
        people->myStopTrigger = stop;
        people->passengersToPickupCountText =
            SceneObject::Create("Count", SceneObject::Create("Frame", sign))->Add<Text3D>();
        people->passengersToPickupCountText->Host()->Add<UpdateTrashCounterAtStart>()->centerTransform = stop->Host();
        // The start event of the stop leads into the garbage mode, so each stop gets just the one
        // handler that suits it.
        if (loads)
            stop->OnAnimStartEvent.Subscribe(people, &BusPassengersController::StartLoad);
        else
            stop->OnAnimStartEvent.Subscribe(people, &BusPassengersController::StartUnload);
        return stop;
    }

    // Runs single frames, so the caller goes on in the first frame in which the state holds. After
    // 5000 frames it gives up. The assertion leaves only this helper, so a test carries on after a
    // failure here.
    void DriveUntil(bool (GarbageGameController::*state)() const) const {
        for (int i = 0; i < 5000 && !(game->*state)(); ++i) RunFrames(1);
        ASSERT_TRUE((game->*state)());
    }
};

}  // namespace

TEST(GarbageTruck, CollectsOnFootAndEmptiesItselfAtTheDump) {
    GarbageRound round;
    auto* a = AddTrash("A", {6, 0, 1540});
    auto* b = AddTrash("B", {8, 0, 1540});
    auto* further = AddTrash("Further", {30, 0, 1540});  // out of the stop's circle
    RunFrames(2);
    // The joystick belongs to the collecting mode and has to be off while the truck drives.
    EXPECT_FALSE(round.joystick->IsActive());
    round.DriveUntil(&GarbageGameController::IsCollectionModeActive);
    EXPECT_TRUE(round.joystick->IsActive());
    EXPECT_FALSE(round.truck->railcars.front()->doors.guyRenderer->IsEnabled());
    // The zone now has the 5 of the railcar instead of its own 20.
    EXPECT_EQ(round.zone->maxLoadCapacity, 5);

    round.inventory->maxCapacity = 3;
    // The item outside the circle can be carried and loaded like the others, though the stop does
    // not wait for it.
    for (auto* trash : {a, b, further}) ASSERT_TRUE(round.inventory->TryPickup(trash));
    // The item picked up last leaves first, so this one is Further, then come B and A. Both items
    // of the stop are still in hand, and collecting has to go on.
    round.inventory->TryUnloadOne();
    EXPECT_FALSE(a->IsSavedAsCleaned());
    RunFor(1);
    EXPECT_TRUE(round.game->IsCollectionModeActive());
    round.inventory->TryUnloadOne();
    EXPECT_TRUE(round.game->IsCollectionModeActive());
    round.inventory->TryUnloadOne();
    // With A loaded nothing of the stop is left, which ends the mode at once although the truck
    // has two places free.
    EXPECT_FALSE(round.game->IsCollectionModeActive());
    EXPECT_FALSE(round.joystick->IsActive());
    EXPECT_EQ(round.truck->railcars.front()->busCurrentPassengers(), 3);
    RunFor(1);
    // The view has to be back in its own place after the mode, whatever the camera did with it
    // meanwhile.
    EXPECT_EQ(round.pickup->myCameraForcedTransform->LocalPosition(), Vector3(10, 5, 0));

    round.DriveUntil(&GarbageGameController::IsTruckUnloading);
    // Any of the three may be the first to go, so the test asks just for one that is still
    // visible.
    EXPECT_TRUE(a->Host()->IsActive() || b->Host()->IsActive() || further->Host()->IsActive());
    RunFor(3);
    EXPECT_FALSE(round.game->IsTruckUnloading());
    EXPECT_EQ(round.game->LoadedTrashCount(), 0);
    EXPECT_EQ(round.zone->currentLoad, 0);
    EXPECT_EQ(round.dump->railcarsDelivered(), 3);
    // The cleaned state is kept in the settings under the name of the object, which is why the
    // items need different names.
    for (const char* name : {"A", "B", "Further"})
        EXPECT_EQ(SettingsStore::GetInt(std::string("TrashCleaned_") + name), 1) << name;
    EXPECT_FALSE(a->Host()->IsActive());
    EXPECT_EQ(round.truck->trainLoadState, TrainContainer::TrainLoadState::driving);
}

TEST(GarbageTruck, WhatHasLeftItIsPaidAtOnce) {
    GarbageRound round(2);
    SceneObject::Create("Wallet")->Add<TrainCoinsManager>();
    SceneObject::Create("Upgrades")->Add<TrainUpgradesManager>();
    // Wallet, upgrades and result page with its suitcase are needed here because this test follows
    // the payment.
    SceneObject::Create("Page")->Add<TrainResultPage>()->suitcase =
        SceneObject::Create("Suitcase")->Add<TrainResultPageSuitcase>();
    auto* first = AddTrash("A", {6, 0, 1540});
    auto* second = AddTrash("B", {8, 0, 1540});
    round.DriveUntil(&GarbageGameController::IsCollectionModeActive);
    round.inventory->maxCapacity = 2;
    for (auto* trash : {first, second}) round.inventory->TryPickup(trash);
    for (int i = 0; i < 2; ++i) {
        round.inventory->TryUnloadOne();
        RunFor(1);
    }
    // Stops in the first frame of the unloading, while the second item is still to come.
    round.DriveUntil(&GarbageGameController::IsTruckUnloading);
    // The coins are read from the settings and not from the wallet: the share of the first item
    // must already be stored before the truck is empty.
    EXPECT_EQ(SettingsStore::GetInt("train_coins"), 150) << "for one of two";
}

TEST(GarbageTruck, LastItemOfAStopSendsTheOthersHome) {
    GarbageRound round;
    auto* a = AddTrash("A", {6, 0, 1540});
    auto* further = AddTrash("Further", {30, 0, 1540});
    round.DriveUntil(&GarbageGameController::IsCollectionModeActive);
    round.inventory->maxCapacity = 2;
    // The order matters: A is picked up last and therefore unloaded first, which leaves Further in
    // hand when the stop runs out of trash.
    for (auto* trash : {further, a}) round.inventory->TryPickup(trash);
    EXPECT_TRUE(round.inventory->TryUnloadOne());
    EXPECT_FALSE(round.game->IsCollectionModeActive());
    EXPECT_TRUE(further->Host()->IsActive());
    // What is still carried at the end goes back to where it lay and is not counted as loaded.
    EXPECT_EQ(further->Position(), Vector3(30, 0, 1540));
    EXPECT_FALSE(a->Host()->IsActive());
    // The loaded item is hidden but stays picked, unlike the one that was sent home.
    EXPECT_TRUE(a->IsPicked());
    EXPECT_EQ(round.game->LoadedTrashCount(), 1);
}

TEST(GarbageTruck, TapThatFillsItEndsTheCollection) {
    GarbageRound round(1);
    const Screen screen({1000, 1000});
    auto* a = AddTrash("A", {6, 0, 1540});
    auto* b = AddTrash("B", {8, 0, 1540});
    round.DriveUntil(&GarbageGameController::IsCollectionModeActive);
    SceneObject* eyes = SceneObject::Create("CollectorEyes");
    // Three units behind the zone and looking along z, the camera has the zone in the middle of
    // its picture, where the tap at (500, 500) lands.
    eyes->SetPosition(round.zone->Position() - Vector3(0, 0, 3));
    auto* taps = eyes->Add<TapInteractionController>();
    taps->input = eyes->Add<FloatingJoystickInput>();
    taps->collectionCamera = eyes->Add<Camera>();
    taps->collectorRoot = eyes;
    taps->inventory = round.inventory;
    round.inventory->maxCapacity = 2;
    // There is room for one of the two: B goes in as the latest, and A is the one left over.
    for (auto* trash : {a, b}) round.inventory->TryPickup(trash);
    Finger().At(500, 500).Down().Up();
    RunFor(0.3);
    EXPECT_TRUE(round.zone->IsFull());
    EXPECT_FALSE(a->IsPicked());
    // The tap fills the truck and sends the rest home first; the mode itself ends a little later,
    // between 0.3 and 0.6 seconds after the tap.
    EXPECT_TRUE(round.game->IsCollectionModeActive());
    RunFor(0.3);
    EXPECT_FALSE(round.game->IsCollectionModeActive());
    EXPECT_EQ(round.truck->railcars.front()->busCurrentPassengers(), 1);
}

TEST(GarbageTruck, FullOneDoesNotWaitForTrashThatItCannotTake) {
    GarbageRound round(2);
    AddTrash("A", {6, 0, 1540});
    // The load equals the capacity of 2, so the item lying at the stop can't be taken and must not
    // hold the truck up.
    round.zone->SetCurrentLoad(2);
    RunFor(60);
    EXPECT_FALSE(round.game->IsCollectionModeActive());
    // The stop is at 1540, so this place shows that the truck has left it.
    EXPECT_GT(round.truck->railcars.front()->Position().z, 1560);
}

TEST(GarbageTruck, DumpWithoutAPlaceIsLeftWithTheLoad) {
    GarbageRound round;
    auto* trash = AddTrash("A", {6, 0, 1540});
    round.DriveUntil(&GarbageGameController::IsCollectionModeActive);
    round.inventory->TryPickup(trash);
    round.inventory->TryUnloadOne();
    // Without a target point there is nowhere to unload. The truck has to drive past 1700 all the
    // same and keep its load.
    round.dump->targetPointTransform = nullptr;
    RunFor(60);
    EXPECT_GT(round.truck->railcars.front()->Position().z, 1720);
    EXPECT_EQ(round.game->LoadedTrashCount(), 1);
}

TEST(GarbageTruck, NewTruckTakesTheLoadOver) {
    auto* game = SceneObject::Create("Garbage")->Add<GarbageGameController>();
    auto* old = AddLoadZone({0, 0, 10}, 7);
    auto* trash = AddTrash("A", {0, 2, 10});
    // The item keeps its place in the world, which makes its local position (0, 2, 0).
    trash->Host()->SetParent(old->Host());
    old->TryAddTrash(1);
    game->RegisterTrashLoadedToTruck(trash);

    // Has to run before the old truck is destroyed, since the trash is still its child at this
    // point.
    game->ExecuteBeforeTruckDestroy();
    Destroy(old->Host());
    auto* next = AddLoadZone({50, 0, 0}, 20);
    // The scale of 2 separates local from world values: the item keeps its local height of 2, but
    // needs a local scale of 0.5 to have a world scale of 1.
    next->Host()->SetLocalScale({2, 2, 2});
    game->ExecuteAfterTruckDestroy();
    RunFrames(2);
    // The new truck takes over capacity and load from the old one, so 7 replaces its own 20.
    EXPECT_EQ(next->maxLoadCapacity, 7);
    EXPECT_EQ(next->currentLoad, 1);
    EXPECT_EQ(game->LoadedTrashCount(), 1);
    ASSERT_TRUE(trash->Host()->Parent() == next->Host());
    EXPECT_EQ(trash->Host()->LocalPosition(), Vector3(0, 2, 0));
    EXPECT_EQ(trash->Host()->WorldScale(), Vector3::One);
}
