/*
 * Examines one vehicle unit at a time: its cargo, seats, axles, body movement and engine sound.
 * Most tests take a unit from a small train and call its methods directly, running frames where
 * something has to move. Where a setting must be known when the unit starts, the train is
 * assembled on an inactive object and activated afterwards. Some tests disable the container or
 * set its state, so that it does not change the values under examination.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "tests/support/DeliveryTrain.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using CargoType = TrainGameManager::CargoType;

/// A cargo animation that lifts its object from 0 to 1 m, and down again.
static ClipPlayer* AddCargoAnim(RailcarController& unit) {
    auto* player = SceneObject::Create("cargo", unit.Host())->Add<ClipPlayer>();
    for (const bool isLoad : {true, false}) {
        auto* clip = Make<AnimationClip>(isLoad ? "Load" : "Unload", 2.0f);
        // Each key is a time followed by x, y and z. Load runs from y = 0 at 0 s to y = 1 at 2 s,
        // Unload the other way round.
        clip->tracks.push_back(
            {"", "position", {{0, 0, isLoad ? 0.0f : 1.0f, 0}, {2, 0, isLoad ? 1.0f : 0.0f, 0}}, true, {}});
        player->clips.push_back(clip);
    }
    // Otherwise activating the object would start a clip without any call from the unit.
    player->playOnActivate = false;
    unit.freight.loadUnloadAnims = {player};
    return player;
}

static TrainStopTrigger* AddStop(bool loads) {
    auto* object = SceneObject::Create("Stop");
    // The stop merely carries settings for PlayLoadUnloadAnim; while inactive it does not take
    // part in the scene.
    object->SetActive(false);
    auto* stop = object->Add<TrainStopTrigger>();
    stop->loadAnimation = loads;
    return stop;
}

TEST(DeliveryUnit, LoadsAndUnloads) {
    DeliveryTrain world;
    auto* unit = world.Add({RailcarType::hopper})->railcars[0].Get();
    unit->freight.cargoTypes = {CargoType::coal};
    ClipPlayer* cargo = AddCargoAnim(*unit);
    unit->DisableAnimationsObjects(false);
    int loads = 0;
    unit->freight.OnLoadingStarted.Subscribe([&] { ++loads; });

    auto* stop = AddStop(true);
    stop->loadUnloadRailcarAnimPlaySpeed = 2;
    unit->PlayLoadUnloadAnim(stop);
    EXPECT_EQ(loads, 1);
    // The flag and the cargo type change when the animation starts, not when it ends.
    EXPECT_TRUE(unit->railcarIsLoaded);
    EXPECT_EQ(unit->currentLoadedCargoType, CargoType::coal);
    EXPECT_TRUE(cargo->Host()->IsActive());
    // At speed 2 the 2 s clip takes 1 s, which leaves 0.1 s to spare.
    RunFor(1.1);
    EXPECT_NEAR(cargo->Host()->LocalPosition().y, 1, 1e-3) << "at double speed";

    // Unloading must also empty a unit that has no animation at all.
    unit->freight.loadUnloadAnims.clear();
    unit->PlayLoadUnloadAnim(AddStop(false));
    EXPECT_FALSE(unit->railcarIsLoaded);
    EXPECT_EQ(unit->currentLoadedCargoType, CargoType::none);
}

TEST(DeliveryUnit, RestoredCargoStandsAtTheEndOfItsAnimation) {
    DeliveryTrain world;
    auto* unit = world.Add({RailcarType::hopper})->railcars[0].Get();
    unit->freight.cargoTypes = {CargoType::coal};
    unit->MarkAsLoaded(CargoType::coal);
    // Unlike unloading above, restoring needs an animation: without one the call changes nothing.
    EXPECT_FALSE(unit->railcarIsLoaded) << "there is nothing to show";

    ClipPlayer* cargo = AddCargoAnim(*unit);
    unit->MarkAsLoaded(CargoType::coal);
    EXPECT_TRUE(unit->railcarIsLoaded);
    // No frame has run since the call, so the cargo is placed at the end of the clip directly and
    // is not played into position.
    EXPECT_NEAR(cargo->Host()->LocalPosition().y, 1, 1e-3);
    EXPECT_FALSE(cargo->IsPlaying());
}

TEST(DeliveryUnit, SeatsGrowStepByStep) {
    DeliveryTrain world(Edition39);
    auto* bus = world.Add({RailcarType::bus_upgrade_1})->railcars[0].Get();
    // As long as no steps are listed there is no upper limit, so the bus does not count as fully
    // upgraded.
    EXPECT_EQ(bus->GetMaxBusUpgrade(), std::numeric_limits<int>::max());
    EXPECT_FALSE(bus->IsBusUpgradeMaxed());

    // The step is an index into this list: step 0 has 5 seats, step 1 has 8, and a further upgrade
    // is refused.
    bus->seats.busPassengersPerUpgrade = {5, 8};
    EXPECT_EQ(bus->BusCapacity(), 5);
    EXPECT_TRUE(bus->UpgradeBus());
    EXPECT_EQ(bus->BusCapacity(), 8);
    EXPECT_TRUE(bus->IsBusUpgradeMaxed());
    EXPECT_FALSE(bus->UpgradeBus());
    // The default of -1 tells a stored 0 from a missing entry.
    EXPECT_EQ(SettingsStore::GetInt("_cbi", -1), 0);

    bus->SetCurrentUpgrade(7);  // of a vehicle with more steps
    // A step beyond the list counts as the last one, so 7 still gives 8 seats.
    EXPECT_EQ(bus->BusCapacity(), 8);
    bus->SetBusPassengers(8);
    // A bus is loaded exactly when it is full: 8 of 8 sets the flag, and one passenger fewer
    // clears it.
    EXPECT_TRUE(bus->railcarIsLoaded);
    bus->SetBusPassengers(7);
    EXPECT_FALSE(bus->railcarIsLoaded);
}

TEST(DeliveryUnit, ShowsOneFigureForEachPassenger) {
    DeliveryTrain world(Edition39);
    auto* bus = world.Add({RailcarType::bus_upgrade_1})->railcars[0].Get();
    for (int i = 0; i < 5; ++i) bus->seats.passengersObjects.push_back(SceneObject::Create("passenger", bus->Host()));
    const auto shown = [&] {
        std::string text;
        for (SceneObject* passenger : bus->seats.passengersObjects) text += passenger->IsActive() ? '1' : '0';
        return text;
    };
    bus->RestorePassengerObjects(3);
    EXPECT_EQ(shown(), "11100");
    // Figures fill up from the front: the last visible one goes first, and the next hidden one
    // comes back.
    bus->DecPassengerObject();
    EXPECT_EQ(shown(), "11000");
    bus->AddPassengerObject();
    bus->AddPassengerObject();
    EXPECT_EQ(shown(), "11110");
}

TEST(DeliveryUnit, FirstTrailerHidesItsFrontAxle) {
    DeliveryTrain world(Edition37);
    auto* object = SceneObject::Create("Truck");
    // Kept inactive until the units and their chassis flags are set, since the axles are dealt
    // with at the start.
    object->SetActive(false);
    auto* train = object->Add<TrainContainer>();
    train->railcarAnimationTemplate = world.path;
    train->initAnimationNormalizedTime = 0.5f;
    for (const auto type : {RailcarType::locomotive, RailcarType::flatcar, RailcarType::flatcar}) {
        auto* unit = DeliveryTrain::AddUnit(type, object);
        unit->isAWheelVehicle = true;
        // Both trailers carry the flag, so the different result below comes from their position in
        // the train alone.
        unit->chassis.disableFrontWheelsIfIsFirstTrailerAfterLocomotive = type == RailcarType::flatcar;
    }
    object->SetActive(true);
    RunFrames(2);
    EXPECT_FALSE(train->railcars[1]->chassis.railwayAnchorPoints[0]->IsActive());
    EXPECT_TRUE(train->railcars[2]->chassis.railwayAnchorPoints[0]->IsActive());
}

TEST(DeliveryUnit, BodyBumpsAndSettles) {
    DeliveryTrain world;
    auto* train = world.Add({RailcarType::locomotive});
    RailcarController& unit = *train->railcars[0];
    unit.lean.rotateBodyAtAcceleration = true;
    train->trainMoveState = TrainContainer::TrainMoveState::none;
    train->throttle = 0.5f;
    RunFrames(1);
    unit.SetBump(0.2f);
    // Of the 0.2 asked for, 0.15 is kept, and the mesh must not rise above that on its way.
    EXPECT_FLOAT_EQ(unit.currentBumpHeight, 0.15f);
    RunFrames(3);
    EXPECT_GT(unit.chassis.railwayMeshTransform->LocalPosition().y, 0.1f);
    EXPECT_LE(unit.chassis.railwayMeshTransform->LocalPosition().y, 0.15f) << "at any frame rate";
    RunFor(2);
    // Compared exactly: the movement has to come to an end at 0, not just fade towards it.
    EXPECT_EQ(unit.chassis.railwayMeshTransform->LocalPosition().y, 0);
}

TEST(DeliveryUnit, PlaneRisesOnlyWhileTheInputGrows) {
    DeliveryTrain world(Edition44);
    auto* train = world.Add({RailcarType::locomotive});
    RailcarController& plane = *train->railcars[0];
    plane.isAPlaneVehicle = true;
    // Keeps the container from changing speed and input, and leaves the call of UpdateFalling to
    // the loop, once a frame.
    train->SetEnabled(false);
    train->trainMoveState = TrainContainer::TrainMoveState::autoAcceleration;
    train->currentSpeed = 1;
    for (int i = 1; i <= 50; ++i) {
        RunFrames(1);
        // The input grows by 0.02 a frame until it reaches 1.
        train->inputFactor = float(i) / 50;
        plane.UpdateFalling();
    }
    const float height = plane.currentPlaneUpDelta.y;
    EXPECT_GT(height, 2);
    RunFrames(1);
    // The input is still at its maximum but no longer growing, and that is enough to make the
    // plane sink.
    plane.UpdateFalling();
    EXPECT_LT(plane.currentPlaneUpDelta.y, height);
}

TEST(DeliveryUnit, LoopsSoundFromTheStart) {
    DeliveryTrain world;
    SfxManager::SetSfxEnabled(true);
    auto* object = SceneObject::Create("Train");
    object->SetActive(false);
    auto* train = object->Add<TrainContainer>();
    train->railcarAnimationTemplate = world.path;
    auto* unit = DeliveryTrain::AddUnit(RailcarType::locomotive, object);
    // Source and clip are set up when the unit starts, so these fields have to be filled before
    // activation.
    unit->sounds.automaticallyAddAudioSources = true;
    unit->sounds.engineLoopClip = Make<AudioClip>("engine", 1.0f);
    object->SetActive(true);
    RunFrames(2);
    ASSERT_TRUE(unit->sounds.myEngineLoop);
    EXPECT_TRUE(unit->sounds.myEngineLoop->IsPlaying());
    SfxManager::SetSfxEnabled(false);
    // The setting and its announcement are separate steps; a loop that is already running is
    // silenced after both.
    SfxManager::SwitchAudioStateEvent.Raise();
    EXPECT_FALSE(unit->sounds.myEngineLoop->IsPlaying());
}
