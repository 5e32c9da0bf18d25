/*
 * Checks the garage, where the player puts a train together. The composition is a list of types,
 * stored as text under "trainString"; edits change the list and the text at once, while
 * ApplyButton rebuilds the vehicle on the track. Cargo, passengers and bought seats have to
 * survive such a rebuild. The store must be filled before the scene is made, because the garage
 * reads it at the start. Special vehicles, their board and damaged texts are covered too.
 */
#include <gtest/gtest.h>

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/garage/PremiumTrains.h"
#include "tests/support/DeliveryEconomy.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using CargoType = TrainGameManager::CargoType;

// The text joins type numbers with semicolons, front unit first: 0 is gold_express, 3 locomotive,
// 4 flatcar and 5 hopper.
static std::string Stored() {
    return SettingsStore::GetText("trainString");
}

TEST(DeliveryGarage, NewPlayerHasOneLocomotive) {
    DeliveryEconomy scene;
    RunFrames(2);
    EXPECT_EQ(scene.garage->trainConfig, std::vector{RailcarType::locomotive});
    EXPECT_EQ(scene.garage->ownedRailcars.Get(3), 1);
    EXPECT_EQ(scene.garage->usedRailcars[3], 1);
    EXPECT_EQ(scene.train->railcars.size(), 1u);
    // A number that is no known type throws instead of counting as zero owned.
    EXPECT_THROW(scene.garage->ownedRailcars.Get(42), std::out_of_range);
}

TEST(DeliveryGarage, EditsTheStoredComposition) {
    SettingsStore::SetText("trainString", "3;4;5;4");
    DeliveryEconomy scene;
    RunFrames(2);
    ASSERT_EQ(scene.train->railcars.size(), 4u);
    scene.garage->DecRailcarToTrain(RailcarType::flatcar);
    EXPECT_EQ(Stored(), "3;5;4") << "the first one goes";
    EXPECT_EQ(scene.train->railcars.size(), 4u) << "until it is applied";
    scene.garage->ApplyButton();
    EXPECT_EQ(scene.train->railcars.size(), 3u);
    // The last unit comes to the front and the others keep their order: 3;5;4 becomes 4;3;5.
    scene.garage->MoveLastOneToFirst();
    EXPECT_EQ(Stored(), "4;3;5");
    for (const RailcarType type : {RailcarType::flatcar, RailcarType::locomotive, RailcarType::hopper})
        scene.garage->DecRailcarToTrain(type);
    scene.garage->ApplyButton();
    EXPECT_EQ(scene.train->railcars.size(), 3u) << "a vehicle of nothing can't drive";
}

TEST(DeliveryGarage, SpecialTrainIsCoupledAndTakenOffAgain) {
    SettingsStore::SetText("trainString", "3;4");
    DeliveryEconomy scene;
    scene.AddToCatalogue(RailcarType::gold_express);
    auto* button = SceneObject::Create("Special")->Add<PremiumTrainSelectButton>();
    button->premiumRailcarType = RailcarType::gold_express;
    RunFrames(2);
    // One button couples the special unit in front and takes it off again, in turn.
    for (const char* train : {"0;3;4", "3;4", "0;3;4"}) {
        button->SelectVehicle();
        EXPECT_EQ(Stored(), train);
    }
    // Coupling it a second time must not add another unit to those owned.
    EXPECT_EQ(scene.garage->ownedRailcars.Get(0), 1);
}

TEST(DeliveryGarage, LongTrainStaysOnTheBoard) {
    SettingsStore::SetText("trainString", "3;4;4;4;4;4;4;4");
    DeliveryEconomy scene;
    const Element strip = Element("Strip", scene.screen).Size(900, 150);
    scene.garage->firstPreviewRailcarIcon = Element("First", strip).Size(150, 120).Rect()->Host();
    RunFrames(2);
    scene.garage->ShowBoard();
    // Eight icons of 150 need 1200, but the strip is 900 wide, so it shrinks to 0.75.
    EXPECT_FLOAT_EQ(strip.Rect()->Host()->LocalScale().x, 900.0f / (8 * 150));
    scene.garage->trainConfig.resize(2);
    scene.garage->ShowBoard();
    // Two icons need just 300. The strip goes back to full size and is not stretched beyond it.
    EXPECT_EQ(strip.Rect()->Host()->LocalScale().x, 1);
}

TEST(DeliveryGarage, DamagedCompositionStartsAfresh) {
    // One bad entry drops the whole composition, not just itself: "3;4;x" gives a single
    // locomotive and not 3;4. Empty, negative and unusable numbers count as bad too.
    for (const char* text : {"x;4", "99", ";3", "3;4;x", "5;99", "3;-5", "3;10"}) {
        SettingsStore::SetText("trainString", text);
        DeliveryEconomy scene;
        EXPECT_EQ(TrainManager::Instance()->trainConfig, std::vector{RailcarType::locomotive}) << text;
        // The instance is shared between the rounds, so the old garage has to be gone before the
        // next text is tried.
        Destroy(scene.garage->Host());
        RunFrames(2);
    }
}

TEST(DeliveryGarage, CargoStaysOnBoardWhenTheVehicleIsRebuilt) {
    SettingsStore::SetText("trainString", "3;5;5");
    DeliveryEconomy scene;
    auto* hopper = scene.game->RAILCARS_USED_IN_THIS_GAME[2].unitTemplate->Get<RailcarController>();
    auto* heap = SceneObject::Create("Heap", hopper->Host())->Add<ClipPlayer>();
    heap->clips = {Make<AnimationClip>("Load", 1.0f)};
    // The clip goes onto the template before the train is built, so the hoppers made from it have
    // one as well.
    hopper->freight.loadUnloadAnims = {heap};
    RunFrames(2);
    scene.train->MarkFirstRailcarAsLoaded(CargoType::coal);
    scene.garage->ShowBoard();
    scene.garage->AddRailcarToTrain(RailcarType::flatcar);
    scene.garage->ApplyButton();
    EXPECT_EQ(scene.train->railcars.size(), 4u);
    // One of the two hoppers was loaded. After the rebuild the load must be neither lost nor
    // doubled.
    EXPECT_EQ(scene.train->GetFullRailcarWithCargoCount(CargoType::coal), 1);
}

TEST(DeliveryGarage, PassengersAreStillOnBoardWhenTheGameComesBack) {
    SettingsStore::SetInt("passengersOnBoard_0_0", 3);
    DeliveryEconomy scene(Edition39);
    RunFrames(2);
    EXPECT_EQ(scene.train->FirstUnit()->busCurrentPassengers(), 3);
    EXPECT_TRUE(scene.train->GetRailcarWithCargo(CargoType::passengers, true));
}

TEST(DeliveryGarage, SpecialBusReplacesTheUsualOneAndBack) {
    DeliveryEconomy scene(Edition39);
    for (const auto type : {RailcarType::bus_upgrade_2, RailcarType::bus_premiumBus1})
        scene.AddToCatalogue(type)->seats.busPassengersPerUpgrade = {4, 8};
    // The premium bus was added last in the loop above, so it is the entry at the back.
    scene.game->RAILCARS_USED_IN_THIS_GAME.back().isPremiumRailcar = 1;
    RunFrames(2);
    // The third vehicle starts at level 6, so level 7 means bus_upgrade_2 at step 1, which has 8
    // seats.
    scene.upgrades->upgrades[1] = 7;
    scene.train->FirstUnit()->SetBusPassengers(3);
    auto* button = SceneObject::Create("Special")->Add<PremiumTrainSelectButton>();
    button->premiumRailcarType = RailcarType::bus_premiumBus1;
    button->switchObjectOn = SceneObject::Create("On");
    RunFrames(2);

    button->SelectVehicle();
    EXPECT_EQ(scene.train->FirstUnit()->railcarType, RailcarType::bus_premiumBus1);
    EXPECT_EQ(scene.train->FirstUnit()->busCurrentPassengers(), 3);
    EXPECT_TRUE(button->switchObjectOn->IsActive());
    scene.wallet->SetCoins(1000);
    // Step 1 is the last of the two seat steps of this bus, so the purchase is refused and the
    // coins stay.
    scene.train->FirstUnit()->SetCurrentUpgrade(1);
    scene.upgrades->UpgradeButtonClicked(1);
    EXPECT_EQ(scene.wallet->GetCoins(), 1000) << "it has no further seats to sell";
    EXPECT_TRUE(scene.upgrades->upgradesInactiveImage[1]->IsEnabled());

    button->SelectVehicle();
    EXPECT_EQ(scene.train->FirstUnit()->railcarType, RailcarType::bus_upgrade_2);
    EXPECT_EQ(scene.train->FirstUnit()->BusCapacity(), 8) << "the seats that were bought";
    EXPECT_FALSE(button->switchObjectOn->IsActive());

    // However many seats a step adds: the third vehicle comes at level 6, the last one stays.
    scene.train->FirstUnit()->seats.busPassengersPerUpgrade = {12, 15, 20};
    // The step is the level minus 6, held at the last index: level 10 would give 4 but stays at 2.
    for (const auto& [level, step] : {std::pair{6, 0}, {7, 1}, {8, 2}, {10, 2}}) {
        scene.upgrades->upgrades[1] = level;
        EXPECT_EQ(scene.upgrades->CalculateBusUpgradeFromSeatsUpgrade(), step) << level;
    }
}

TEST(DeliveryGarage, BoardOpenedBeforeItIsReadyDoesNotStopTheGame) {
    DeliveryEconomy scene;
    auto* board = SceneObject::Create("Special")->Add<PremiumTrainsBoard>();
    board->premiumTrainsBoardAnim = scene.Panel("Board");
    RunFrames(2);
    board->ShowBoard();
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 0);
    // The time scale is 0 while the board waits, so the wait has to run on unscaled time or it
    // would not end.
    RunFor(1.1);
    EXPECT_FALSE(board->premiumTrainsBoardAnim->show);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(DeliveryGarage, BuildsTheVehicleOfALevelThatComesLater) {
    SettingsStore::SetText("trainString", "3;4");
    DeliveryEconomy scene;
    scene.game->mainTrain = nullptr;
    RunFrames(3);
    // There is no main train to build on yet, so the stored second unit has to wait until one is
    // set.
    EXPECT_EQ(scene.train->railcars.size(), 1u);
    scene.game->mainTrain = scene.train;
    RunFrames(2);
    EXPECT_EQ(scene.train->railcars.size(), 2u);
}
