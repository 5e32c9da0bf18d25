/*
 * Drives trains and buses built by the DeliveryTrain helper through simulated time and checks
 * where their units stand, how fast they go and which state they are in. A test adds a vehicle,
 * sets its public fields directly, lets frames pass with RunFrames or RunFor, and reads the result
 * from the same object. Speed is the outcome of several inputs at once (throttle, top speed
 * factor, slope, pointer, states), so the tests pin down the inputs they are not about. Tests that
 * need several editions build a new world for each and restart it in between.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/SettingsStore.h"
#include "tests/support/DeliveryTrain.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using CargoType = TrainGameManager::CargoType;
using MoveState = TrainContainer::TrainMoveState;
using LoadState = TrainContainer::TrainLoadState;

/// Unit i's distance to the one before it.
static float Gap(const TrainContainer& train, size_t i) {
    // Needs i >= 1: with 0 the unsigned i - 1 wraps round to a huge index. The distance is a
    // straight line, so on a bend it is shorter than the way along the path.
    return Distance(train.railcars[i]->Position(), train.railcars[i - 1]->Position());
}

TEST(DeliveryVehicle, UnitsFollowEachOtherOnThePathAndKeepTheirDistance) {
    DeliveryTrain world;
    auto* train = world.Add({RailcarType::locomotive, RailcarType::hopper, RailcarType::flatcar});
    train->useRaycast = false;
    ASSERT_EQ(train->railcars.size(), 3u);
    EXPECT_NEAR(train->railcars[0]->railcarLengthInMeters, 8, 1e-3);
    // The spacing equals the unit length of 8 m checked above, so the units follow each other
    // without a gap or an overlap.
    EXPECT_NEAR(Gap(*train, 1), 8, 0.05);
    EXPECT_NEAR(Gap(*train, 2), 8, 0.05);
    EXPECT_GT(train->railcars[0]->Position().z, train->railcars[1]->Position().z);

    train->SetEngineUpgrade(100);
    train->SwitchTrainLoadState(LoadState::driving);
    train->SwitchTrainMoveState(MoveState::autoAcceleration);
    // The last unit is the one measured, because it moves only if the whole chain is pulled along.
    // Its z serves as the distance covered, which holds as long as this stretch of path runs along
    // z.
    const float start = train->railcars[2]->Position().z;
    RunFor(5);
    EXPECT_GT(train->railcars[2]->Position().z, start + 10);
    EXPECT_NEAR(Gap(*train, 1), 8, 0.05);
    EXPECT_NEAR(Gap(*train, 2), 8, 0.05);
    EXPECT_NEAR(train->distanceTraveled, train->railcars[2]->Position().z - start, 0.5);
}

// The old vehicle has one unit and the new one has three, so the test sees both what is kept (the
// place on the path) and what has to be cleaned up (the old unit and its path copies).
TEST(DeliveryVehicle, RebuiltVehicleGoesOnWhereItStood) {
    DeliveryTrain world;
    world.AddToCatalogue(RailcarType::locomotive);
    world.AddToCatalogue(RailcarType::hopper);
    auto* train = world.Add({RailcarType::locomotive});
    RunFrames(2);
    // Moving the clocks of the path animations on by 20 s puts the unit further along without
    // driving it. The frames after this let its position catch up before it is noted as the place
    // to return to.
    for (ClipState* state : train->railcars[0]->onPath.animationStates) state->SetTime(state->Time() + 20);
    RunFrames(2);
    const Vector3 place = train->railcars[0]->Position();
    // Counted while one unit exists. Two more units with two path copies each make the 4 expected
    // at the end; copies left over from the destroyed unit would make it 6.
    const size_t objects = Scenes::Active().Roots().size();

    train->DestroyTrain();
    train->CreateTrain({RailcarType::locomotive, RailcarType::hopper});
    train->Append(RailcarType::hopper);
    RunFrames(2);
    ASSERT_EQ(train->railcars.size(), 3u);
    // Three and not four: the destroyed locomotive must have left the host by now as well.
    EXPECT_EQ(train->Host()->ChildCount(), 3);
    EXPECT_NEAR(Distance(train->railcars[0]->Position(), place), 0, 0.5);
    EXPECT_NEAR(Gap(*train, 2), 8, 0.05);
    EXPECT_EQ(train->GetRailcarCount(RailcarType::hopper), 2);
    // Two copies of the path for each new unit; those of the old one are gone.
    EXPECT_EQ(Scenes::Active().Roots().size(), objects + 4);
}

TEST(DeliveryVehicle, TopSpeedDependsOnUpgradeAndLoad) {
    struct Case {
        MultiProject::MultiProjectTypeEnum edition;
        RailcarType first;
        int upgrade, passengers;
        float expected;
    };
    // The premium bus gets 1.5 times the value of the plain one: 4.495 * 1.5 = 6.7425. The
    // Edition44 rows fit a loss of 0.078 per passenger: 0.85 - 4 * 0.078 = 0.538. A fifth
    // passenger would give 0.46, so the 0.5 expected there shows a lower limit.
    const Case cases[] = {
        {Edition39, RailcarType::bus_upgrade_1, 100, 10, 4.495f},
        {Edition39, RailcarType::bus_premiumBus4, 100, 10, 6.7425f},
        {Edition39, RailcarType::bus_upgrade_1, 0, 0, 0.95f},
        {Edition44, RailcarType::locomotive, 0, 0, 0.85f},
        {Edition44, RailcarType::locomotive, 0, 4, 0.538f},
        {Edition44, RailcarType::locomotive, 0, 5, 0.5f},
    };
    for (const Case& one : cases) {
        DeliveryTrain world(one.edition);
        auto* train = world.Add({one.first});
        world.game->mainTrain = train;
        train->railcars[0]->seats.busPassengersPerUpgrade = {10};
        train->railcars[0]->_busCurrentPassengers = one.passengers;
        EXPECT_NEAR(train->CalculateMaxSpeedFactor(1, one.upgrade, 0, 0), one.expected, 1e-3)
            << NameOf(one.first) << " with " << one.passengers;
        // The next case builds a DeliveryTrain for another edition, so the world starts over
        // first. Don't use the train pointer after this.
        World::Restart();
    }
    DeliveryTrain world;
    auto* train = world.Add({RailcarType::locomotive});
    EXPECT_NEAR(train->CalculateMaxSpeedFactor(1, 0, 1, 2), 1 / 3.7f, 1e-4);
    // The list is indexed by upgrade and has one entry, for upgrade 0. Its value is added on top
    // of the result, not multiplied: 0.27 + 0.5 = 0.77.
    world.game->additionalMaxSpeedValuePerUpgrade = {0.5f};
    EXPECT_NEAR(train->CalculateMaxSpeedFactor(1, 0, 1, 2), 1 / 3.7f + 0.5f, 1e-4);
    EXPECT_NEAR(train->CalculateMaxSpeedFactor(1, 1, 0, 0), 1, 1e-4) << "the engines' own limit";
}

TEST(DeliveryVehicle, PlayerDrivesWithTheThrottle) {
    DeliveryTrain world;
    auto* train = world.Add({RailcarType::locomotive});
    // With stopBeforeFirstThrottle the vehicle stands although throttle and top speed are both set
    // to 1 on the next line.
    train->controlledByInput = train->stopBeforeFirstThrottle = true;
    train->throttle = train->maxSpeedFactor = 1;
    RunFor(1);
    EXPECT_EQ(train->currentSpeed, 0) << "stands until the first press";

    world.game->SetThrottleButtonDown(true);
    RunFor(10);
    EXPECT_GT(train->currentSpeed, 0.8f);
    // The button is still held down, so the fall in speed comes from the block alone.
    train->gearShiftBlockInput = true;
    RunFor(10);
    EXPECT_LT(train->currentSpeed, 0.2f);

    // Automatic input has to lift the gear shift block by itself; otherwise the vehicle would stay
    // slow with the button pressed.
    train->autoInputWhenControllerByInput = true;
    RunFor(10);
    EXPECT_GT(train->currentSpeed, 0.8f);
    EXPECT_FALSE(train->gearShiftBlockInput);
}

TEST(DeliveryVehicle, HeldPointerHurriesASelfDrivingTrain) {
    DeliveryTrain world;
    auto* train = world.Add({RailcarType::locomotive});
    // With a top speed factor of 0 the vehicle has no speed of its own, so what is measured comes
    // from the held pointer.
    train->maxSpeedFactor = 0;
    Input::Feed(InputEvent::Press(0, {100, 100}));
    RunFrames(2);
    EXPECT_FLOAT_EQ(train->currentSpeed, 0.12f);
    // The pointer is still down here: loading mode overrides it, and within a single frame.
    world.game->SetLoadingUnloadingMode(true);
    RunFrames(1);
    EXPECT_FLOAT_EQ(train->currentSpeed, 0);
}

TEST(DeliveryVehicle, SlopesActOutsideTheirDeadBand) {
    DeliveryTrain world;
    auto* train = world.Add({RailcarType::locomotive});
    struct Case {
        float slope, expected;
    };
    // The outer cases fit 1 + 0.4 * slope: -0.5 gives 0.8 and 0.5 gives 1.2. By that rule -0.04
    // would give 0.984, far outside the tolerance, so the expected 1 proves that small slopes are
    // ignored.
    for (const Case& one : {Case{-0.04f, 1}, Case{-0.5f, 0.8f}, Case{0.5f, 1.2f}}) {
        train->trainMoveState = MoveState::none;
        train->throttle = train->maxSpeedFactor = 1;
        // Current and target slope are set alike, so that no gradual change between them affects
        // the one frame that is measured.
        train->currentNormalizedSlopeFactor = train->targetNormalizedSlopeFactor = one.slope;
        RunFrames(1);
        EXPECT_NEAR(train->currentSpeed, one.expected, 1e-4);
    }
}

TEST(DeliveryVehicle, BrakingIsRefusedWhileCargoIsHandled) {
    DeliveryTrain world;
    auto* train = world.Add({RailcarType::locomotive});
    train->SwitchTrainLoadState(LoadState::loadingOrUnloadingProcess);
    // This change is accepted during loading, which shows that the refusal below concerns braking
    // and not every change of state.
    train->SwitchTrainMoveState(MoveState::slow);
    train->SwitchTrainMoveState(MoveState::braking);
    EXPECT_EQ(train->trainMoveState, MoveState::slow);
    train->SwitchTrainLoadState(LoadState::driving);
    train->SwitchTrainMoveState(MoveState::braking);
    EXPECT_EQ(train->trainMoveState, MoveState::braking);
}

TEST(DeliveryVehicle, TrafficBrakesBehindAnotherVehicle) {
    DeliveryTrain world;
    // The vehicle ahead stands still. The path positions are fractions: 0.5 - 0.494 = 0.006 is 18
    // m, so the whole path is about 3000 m long, and another path length would change the
    // distance.
    world.Add({RailcarType::locomotive}, true, 0.5f)->maxSpeedFactor = 0;
    auto* traffic = world.Add({RailcarType::locomotive}, false, 0.494f);  // 18 m behind
    traffic->throttle = 1;
    traffic->maxSpeedFactor = 0.3f;
    traffic->SwitchTrainLoadState(LoadState::driving);
    RunFrames(2);
    EXPECT_EQ(traffic->trainMoveState, MoveState::braking);
    RunFor(8);
    EXPECT_LT(traffic->currentSpeed, 0.01f);
}

TEST(DeliveryVehicle, FindsUnitsForCargo) {
    DeliveryTrain world;
    auto* train = world.Add({RailcarType::locomotive, RailcarType::hopper, RailcarType::hopper});
    // Both hoppers can carry coal and sand, but just the first is loaded, with coal. What a unit
    // can carry and what it holds are therefore told apart by the checks below.
    for (size_t i : {1, 2}) train->railcars[i]->freight.cargoTypes = {CargoType::coal, CargoType::sand};
    train->railcars[1]->railcarIsLoaded = true;
    train->railcars[1]->currentLoadedCargoType = CargoType::coal;
    EXPECT_EQ(train->GetRailcarWithCargo(CargoType::coal, true), train->railcars[1]);
    EXPECT_EQ(train->GetRailcarWithCargo(CargoType::coal, false), train->railcars[2]);
    // The loaded hopper accepts sand but holds coal, so it doesn't count as loaded with sand.
    EXPECT_EQ(train->GetRailcarWithCargo(CargoType::sand, true), nullptr);
    EXPECT_EQ(train->GetRailcarWithCargoCount(CargoType::coal), 2);
    EXPECT_EQ(train->GetFullRailcarWithCargoCount(CargoType::coal), 1);
    EXPECT_EQ(train->GetFullWagonCount(), 1);
    // Three units, yet one full and one empty wagon: the locomotive belongs to neither count.
    EXPECT_EQ(train->GetEmptyWagonCount(), 1);

    const float middle = (train->railcars[0]->Position().z + train->railcars[1]->Position().z) / 2;
    // The argument runs from 0 at the first unit to 1 at the last. Three units have two gaps, so
    // 0.25 * 2 = 0.5 lies halfway between the first two. A value beyond 1, such as 7 below, stays
    // at the last unit.
    EXPECT_NEAR(train->GetCameraPosition(0.25f).z, middle, 1e-2);
    EXPECT_EQ(train->GetCameraPosition(7), train->railcars[2]->Position());
}

TEST(DeliveryVehicle, OnlyVehiclesServedOncePerStopHaveAReverseGear) {
    for (const auto edition : {Edition34, Edition39}) {
        DeliveryTrain world(edition);
        auto* train = world.Add({RailcarType::locomotive});
        train->SetReverse(true);
        // In Edition34 the request is ignored without an error, and the gear stays forward.
        EXPECT_EQ(train->inReverseGear, edition == Edition39);
        World::Restart();
    }
}
