/*
 * Lets vehicles run into stops and checks which wagons are served, where they stand meanwhile and
 * how the journey goes on. AddTrain builds the vehicle and AddStop the places; many tests then
 * just let time pass, while others set the queue, the gear or the stored counts by hand to examine
 * a single decision. A stop keeps its progress in SettingsStore under a key that begins with its
 * object's name, so a later stop can take over what an earlier one left. Tests that loop restart
 * the world after each round, as stops and vehicles would otherwise remain.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "tests/support/DeliveryStop.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using CargoType = TrainGameManager::CargoType;
using LoadState = TrainContainer::TrainLoadState;

/// A locomotive at 1500 m with wagons for these kinds of cargo.
static TrainContainer* AddTrain(const DeliveryTrain& world, const std::vector<CargoType>& wagons) {
    std::vector<RailcarType> types{RailcarType::locomotive};
    types.insert(types.end(), wagons.size(), RailcarType::hopper);
    auto* train = world.Add(types);
    // railcars[0] is the locomotive, so the wagon for wagons[i] is railcars[i + 1].
    for (size_t i = 0; i < wagons.size(); ++i) train->railcars[i + 1]->freight.cargoTypes = {wagons[i]};
    return train;
}

TEST(DeliveryStops, WagonAfterWagonIsLoadedAtTheStopPoint) {
    DeliveryTrain world;
    // The sand wagon stands between coal wagons, so the train has to skip it and still stop for
    // the one behind.
    auto* train = AddTrain(world, {CargoType::coal, CargoType::coal, CargoType::sand, CargoType::coal});
    auto* stop = AddStop(1550, CargoType::coal, true);
    std::vector<float> distances;
    for (const int i : {1, 2, 4})
        train->railcars[size_t(i)]->freight.OnLoadingStarted.Subscribe([&distances, train, stop, i] {
            // Whoever hears the event may rely on the train's current wagon and the game's mode
            // being set already.
            EXPECT_TRUE(train->currentRailcarToLoadUnload == train->railcars[size_t(i)]);
            EXPECT_TRUE(TrainGameManager::Instance()->loadingUnloadingMode);
            distances.push_back(Distance(train->railcars[size_t(i)]->Position(), stop->Position()));
        });
    RunFor(60);
    // Three entries mean that each coal wagon started loading once; without this check an empty
    // list would pass the loop below.
    ASSERT_EQ(distances.size(), 3u);
    for (const float distance : distances) EXPECT_LT(distance, 0.2f);
    EXPECT_FALSE(train->railcars[3]->railcarIsLoaded);
    EXPECT_FALSE(world.game->loadingUnloadingMode);
    EXPECT_EQ(train->trainLoadState, LoadState::driving);
    EXPECT_GT(train->railcars[0]->Position().z, 1600);
}

TEST(DeliveryStops, WagonForSeveralKindsTakesNothingThatNobodyWants) {
    DeliveryTrain world;
    auto* train = AddTrain(world, {CargoType::sand, CargoType::sand});
    train->railcars[2]->freight.cargoTypes = {CargoType::wood, CargoType::sand};
    AddStop(1550, CargoType::sand, true);
    // This stop is too far away to be reached in the test. It is there for its demand: one unit of
    // sand, which the first wagon already covers.
    AddStop(2900, CargoType::sand, false)->railcarsCapacity = 1;
    // The goals are set up last, when both stops and the demand are in place.
    SceneObject::Create("Goals")->Add<TrainLevelManager>()->InitLevel();
    RunFor(40);
    EXPECT_TRUE(train->railcars[1]->railcarIsLoaded);
    EXPECT_FALSE(train->railcars[2]->railcarIsLoaded) << "it is left for the wood";
    EXPECT_EQ(train->trainLoadState, LoadState::driving);
}

TEST(DeliveryStops, StopMetMeanwhileComesNext) {
    DeliveryTrain world;
    auto* train = AddTrain(world, {CargoType::sand, CargoType::coal});
    AddStop(1540, CargoType::sand, true);
    // Only 17 m behind the first stop, so the train meets it while it is still busy there and has
    // to remember it.
    AddStop(1557, CargoType::coal, true);
    int loads = 0;
    // Counting completions shows more than the loaded flag does: a wagon served twice would look
    // the same afterwards.
    train->railcars[2]->freight.OnLoadingCompleted.Subscribe([&] { ++loads; });
    RunFor(60);
    EXPECT_EQ(loads, 1);
    EXPECT_TRUE(train->railcars[1]->railcarIsLoaded);
    EXPECT_TRUE(train->railcars[2]->railcarIsLoaded);
    EXPECT_FALSE(train->trainStopTriggerInQueue);
}

TEST(DeliveryStops, VehicleBacksUpToAStopThatItPassedWhileBusy) {
    DeliveryTrain world;
    auto* train = AddTrain(world, {CargoType::coal});
    auto* stop = AddStop(1480, CargoType::coal, true);  // the wagon stands 12 m further on
    RunFrames(2);
    // Sets up by hand what passing a stop while busy leaves behind: the stop in the queue and the
    // wish to go back. ContinueDrivingAfterLoadUnload then takes up both.
    train->trainStopTriggerInQueue = stop;
    train->needToReverseOnQueuedStopTrigger = true;
    train->ContinueDrivingAfterLoadUnload();
    RunFrames(5);
    EXPECT_TRUE(train->inReverseGear);
    // Stays 0 if loading never starts, so the comparison with 1480 also fails in that case.
    float loadedAt = 0;
    train->railcars[1]->freight.OnLoadingStarted.Subscribe([&] { loadedAt = train->railcars[1]->Position().z; });
    RunFor(30);
    EXPECT_NEAR(loadedAt, 1480, 0.2f);
    // The reverse gear serves to reach the stop; the train must leave it forwards.
    EXPECT_FALSE(train->inReverseGear);
}

TEST(DeliveryStops, NothingToDoLeavesTheGearForward) {
    DeliveryTrain world;
    auto* train = AddTrain(world, {CargoType::sand});
    auto* stop = AddStop(1480, CargoType::coal, true);
    RunFrames(2);
    // The wish to reverse is set although the sand wagon has no business at a coal stop. Entering
    // the stop has to leave the gear alone, or the train would back up for nothing.
    train->needToReverseOnQueuedStopTrigger = true;
    train->TrainStopTriggerEnter(stop, true);
    EXPECT_FALSE(train->inReverseGear);
    EXPECT_EQ(train->trainLoadState, LoadState::driving);
}

TEST(DeliveryStops, VehicleThatStartsInFrontOfAStopGetsGoing) {
    // Coal is loaded before the train leaves, sand does not concern this wagon. In both cases the
    // locomotive must get from 1500 m past 1530 m instead of waiting at the stop.
    for (const auto cargo : {CargoType::coal, CargoType::sand}) {
        DeliveryTrain world;
        auto* train = AddTrain(world, {CargoType::coal});
        AddStop(1510, cargo, true);
        RunFor(30);
        EXPECT_EQ(train->railcars[1]->railcarIsLoaded, cargo == CargoType::coal);
        EXPECT_GT(train->railcars[0]->Position().z, 1530);
        engine::World::Restart();
    }
}

TEST(DeliveryStops, VehicleThatIsReplacedOnTheWayIsServedToo) {
    DeliveryTrain world;
    // The replacement is built from the catalogue, so its entry has to accept coal as well; the
    // first bus gets its cargo type directly.
    world.AddToCatalogue(RailcarType::bus_upgrade_2, {CargoType::coal});
    auto* train = world.Add({RailcarType::bus_upgrade_1});
    train->railcars[0]->freight.cargoTypes = {CargoType::coal};
    AddStop(1550, CargoType::coal, true);
    train->SwitchTrainLoadState(LoadState::driving);
    // Goes frame by frame to catch the first moment of the loading process. The limit of 1000
    // frames keeps the test from hanging if the bus never gets there, and the assertion below then
    // ends it.
    for (int i = 0; i < 1000 && train->trainLoadState == LoadState::driving; ++i) RunFrames(1);
    ASSERT_EQ(train->trainLoadState, LoadState::loadingOrUnloadingProcess);
    train->DestroyTrain();
    train->CreateTrain({RailcarType::bus_upgrade_2});
    RunFor(30);
    // The process began with a vehicle that no longer exists; it has to load the new one, leave
    // the loading mode and send it on.
    EXPECT_TRUE(train->railcars[0]->railcarIsLoaded);
    EXPECT_FALSE(world.game->loadingUnloadingMode);
    EXPECT_GT(train->railcars[0]->Position().z, 1560);
}

TEST(DeliveryStops, UnloadingCountsForLevelAndPass) {
    DeliveryTrain world;
    auto* train = AddTrain(world, {CargoType::coal, CargoType::coal});
    for (const size_t i : {1, 2}) {
        // Flag and cargo type are set together, as loading would leave them: an unloading stop
        // needs wagons that carry its cargo.
        train->railcars[i]->railcarIsLoaded = true;
        train->railcars[i]->currentLoadedCargoType = CargoType::coal;
    }
    auto* stop = AddStop(1550, CargoType::coal, false);
    stop->railcarsCapacity = 2;
    int firsts = 0, completions = 0;
    stop->OnFirstRailcarDelivered.Subscribe([&] { ++firsts; });
    stop->OnCompleted.Subscribe([&] { ++completions; });
    RunFor(60);
    EXPECT_EQ(stop->railcarsDelivered(), 2);
    // Counted apart from the total. Both are 2 here because no result has been shown since the
    // stop was made.
    EXPECT_EQ(stop->railcarsDeliveredSinceLastResult, 2);
    EXPECT_EQ(SettingsStore::GetInt("Stop_0_0_0"), 2);
    // Two wagons are delivered, but the first one is announced once, and completion comes with the
    // second, at 2 of 2.
    EXPECT_EQ(firsts, 1);
    EXPECT_EQ(completions, 1);
    EXPECT_FALSE(stop->IsReady());
    EXPECT_EQ(train->GetFullWagonCount(), 0);

    // Frees the name for the next stop, which then finds the stored 2 under "Stop_0_0_0". With a
    // capacity of 2 it is full from its first frame.
    stop->Host()->name = "Other";
    auto* again = AddStop(1900, CargoType::coal, false);
    again->railcarsCapacity = 2;
    RunFrames(1);
    EXPECT_TRUE(again->isFull) << "as it was left";

    SceneObject::Create("Goals")->Add<TrainLevelManager>()->ForgetLevel();
    EXPECT_FALSE(SettingsStore::Has("Stop_0_0_0")) << "who chooses the level again begins anew";
}

TEST(DeliveryStops, NegativeCountFromADamagedFileIsNone) {
    DeliveryTrain world;
    // Written before the stop exists, so the stop meets the bad value when it reads its count and
    // must answer 0, not -3.
    SettingsStore::SetInt("Stop_0_0_0", -3);
    EXPECT_EQ(AddStop(1550, CargoType::coal, false)->railcarsDelivered(), 0);
}

TEST(DeliveryStops, ForcedTargetWinsOverQuickPlayThrough) {
    DeliveryTrain world;
    world.game->GAME_QUICK_PLAY_THROUGH_MODE = true;
    auto* quick = AddStop(0, CargoType::coal, false);
    auto* loading = AddStop(0, CargoType::coal, true);
    loading->railcarsCapacity = quick->railcarsCapacity = 7;
    RunFrames(1);
    // The quick mode lowers the target of an unloading stop from 7 to 1 and leaves the loading
    // stop at 7.
    EXPECT_EQ(quick->railcarsCapacity, 1);
    EXPECT_EQ(loading->railcarsCapacity, 7);
    world.game->FORCE_TARGET_RAILCARS = 3;
    // The quick mode is still on, so 3 instead of 1 shows which setting wins. A new stop is used
    // because the target is adjusted when a stop starts.
    auto* forced = AddStop(0, CargoType::coal, false);
    RunFrames(1);
    EXPECT_EQ(forced->railcarsCapacity, 3);
}

TEST(DeliveryStops, EndIsSignalledOnceAndMayComeBeforeTheAnimationIsOver) {
    DeliveryTrain world;
    auto* stop = AddStop(0, CargoType::coal, true, 2);
    // Half of the 2 s animation: the end is due after 1 s, between the checks at 0.9 s and 1.1 s.
    stop->earlierAnimEndFactor = 0.5f;
    int ends = 0;
    stop->OnAnimEndActionEvent.Subscribe([&] {
        ++ends;
        stop->AnimEndSignalSendToTrainContainer();
    });
    RunFrames(1);
    stop->PlayAnim();
    RunFor(0.9);
    EXPECT_EQ(ends, 0);
    RunFor(0.2);
    EXPECT_EQ(ends, 1);
    // Once the end is signalled, the rest plays at double speed. Reaching the real end must not
    // signal again.
    EXPECT_EQ(stop->currentAnimToPlayState()->speed, 2);
    RunFor(2);
    EXPECT_EQ(ends, 1);
    stop->PlayAnim();
    // Each start puts the speed back to 1; left at 2, the next signal would come after 0.5 s
    // instead of 1 s.
    EXPECT_EQ(stop->currentAnimToPlayState()->speed, 1);
    RunFor(1.1);
    EXPECT_EQ(ends, 2);
}

TEST(DeliveryStops, DormantStopWaitsForItsEvent) {
    DeliveryTrain world;
    auto* stop = AddStop(0, CargoType::coal, true);
    stop->waitingForEnableOnScene = true;
    stop->disableWhenWaitingForEnableOnScene = SceneObject::Create("Crane");
    RunFrames(1);
    EXPECT_FALSE(stop->IsReady());
    EXPECT_FALSE(stop->disableWhenWaitingForEnableOnScene->IsActive());
    stop->EnableOnScene();
    EXPECT_TRUE(stop->IsReady());
    EXPECT_TRUE(stop->disableWhenWaitingForEnableOnScene->IsActive());

    // The enabling outlives the object: a new coal stop is ready although it is marked as waiting,
    // while the sand stop, whose event never came, stays dormant.
    auto* again = AddStop(0, CargoType::coal, true);
    auto* other = AddStop(0, CargoType::sand, true);
    again->waitingForEnableOnScene = other->waitingForEnableOnScene = true;
    RunFrames(1);
    EXPECT_TRUE(again->IsReady()) << "the level goes on as it was left";
    EXPECT_FALSE(other->IsReady());
}

TEST(DeliveryStops, LeavingAQueuedStopAsksForTheReverseGear) {
    struct Case {
        bool loads, isFull, isQueued, isReversing, expected;
    };
    // Reversing is wanted if the stop is queued, the train is not reversing yet and the wagon
    // still has business there: empty at a loading stop or full at an unloading one. The first two
    // cases meet this; each of the others breaks one condition, such as the third, where a full
    // wagon leaves a loading stop.
    const Case cases[] = {{true, false, true, false, true},
                          {false, true, true, false, true},
                          {true, true, true, false, false},
                          {true, false, false, false, false},
                          {true, false, true, true, false}};
    for (const Case& one : cases) {
        DeliveryTrain world;
        auto* train = AddTrain(world, {CargoType::coal});
        auto* stop = AddStop(0, CargoType::coal, one.loads);
        auto* sensor = SceneObject::Create("Sensor", stop->Host())->Add<DetectStopTriggerFix>();
        RunFrames(1);
        train->railcars[1]->railcarIsLoaded = one.isFull;
        if (one.isQueued) train->trainStopTriggerInQueue = stop;
        train->inReverseGear = one.isReversing;
        // The sensor is told directly that the wagon's collider has left, so no driving is needed.
        sensor->OnTriggerExit(*train->railcars[1]->Below<Collider>());
        EXPECT_EQ(train->needToReverseOnQueuedStopTrigger, one.expected);
        World::Restart();
    }
}

TEST(DeliveryStops, GroundChangesTheVehicle) {
    DeliveryTrain world;
    auto* train = AddTrain(world, {});
    auto* ground = SceneObject::Create("Mud")->Add<OffroadTrigger>();
    ground->offroadFactor = 0.3f;
    ground->slowDownFactor = 0.7f;
    Collider& body = *train->railcars[0]->Below<Collider>();
    ground->OnTriggerEnter(body);
    EXPECT_EQ(train->targetOffroadFactor, 0.3f);
    // Without a factor of its own the ground slows the vehicle by the off-road factor, 0.3; the
    // 0.7 counts once the flag is set.
    EXPECT_EQ(train->targetSlowDownFactor, 0.3f);
    ground->useDiffrentSlowDownFactor = true;
    ground->OnTriggerEnter(body);
    EXPECT_EQ(train->targetSlowDownFactor, 0.7f);
}
