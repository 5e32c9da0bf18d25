/*
 * Checks what the player can buy for the train: the price formula, the income that grows with its
 * level, and the purchases themselves. UpgradeButtonClicked takes the coins, raises the level,
 * stores it and renews the labels. For slot 1 it either opens a board where a wagon is chosen or,
 * in the bus edition, adds seats until the next vehicle replaces the old one. The last test
 * follows the button that bounces when an upgrade can be paid.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/garage/AddRailcarManager.h"
#include "game/delivery/wallet/EncryptionUtility.h"
#include "tests/support/DeliveryEconomy.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;

TEST(DeliveryUpgrades, PricesGrowInRoundSteps) {
    // The price is multiplied by 1.15 for each level and then rounded down: level 2 costs 132.25,
    // which becomes 130, and level 5 costs 201.1, which becomes 200.
    const int prices[] = {100, 110, 130, 150, 170, 200};
    for (int level = 0; level < 6; ++level)
        EXPECT_EQ(TrainUpgradesManager::CalculateUpgradeCost(level, 100, 1.15f), prices[level]);
    // Prices stay between 0 and 100000. The limit also has to hold for 1000 doublings, which go
    // far beyond the range of an int.
    EXPECT_EQ(TrainUpgradesManager::CalculateUpgradeCost(0, 150000, 1), 100000);
    EXPECT_EQ(TrainUpgradesManager::CalculateUpgradeCost(1000, 100, 2), 100000);
    EXPECT_EQ(TrainUpgradesManager::CalculateUpgradeCost(0, -50, 1), 0);
    // Half of the digits, rounded down, become zeros: one of three in 456, which gives 450, and
    // two of five in 12345, which gives 12300. A single digit stays as it is.
    const int rounded[][2] = {{0, 0}, {7, 7}, {87, 80}, {456, 450}, {1234, 1200}, {12345, 12300}, {100000, 100000}};
    for (const auto& [value, expected] : rounded)
        EXPECT_EQ(TrainUpgradesManager::RoundToSignificantHalfZeros(value), expected);
}

TEST(DeliveryUpgrades, IncomeFollowsItsLevel) {
    struct Case {
        MultiProject::MultiProjectTypeEnum edition;
        int level, load, unload;
    };
    // The figures fit 7.5 percent a level for loading and 15 for unloading, added to the base and
    // not compounded. Halves go to the even number: 193.5 gives 194, 220.5 gives 220 and 172.5
    // gives 172.
    for (const Case& one : {Case{Edition34, 0, 180, 180}, Case{Edition34, 1, 194, 207}, Case{Edition37, 3, 220, 261},
                            Case{Edition39, 0, 180, 150}, Case{Edition39, 1, 194, 172}}) {
        DeliveryEconomy scene(one.edition);
        scene.upgrades->upgrades[2] = one.level;
        EXPECT_EQ(scene.upgrades->GetCoinsForRailcarLoad(), one.load);
        EXPECT_EQ(scene.upgrades->GetCoinsForRailcarUnload(), one.unload);
        // The next case builds a scene for another edition, so the objects of this one have to go
        // first.
        World::Restart();
    }
}

TEST(DeliveryUpgrades, BoughtFreeAndGivenLevels) {
    DeliveryEconomy scene;
    int told = 0;
    scene.upgrades->onUpgrade0Changed.Subscribe([&] { ++told; });
    EXPECT_TRUE(scene.upgrades->upgradesInactiveImage[0]->IsEnabled());
    scene.upgrades->UpgradeButtonClicked(0);
    EXPECT_EQ(scene.upgrades->upgrades[0], 0) << "can't be paid";

    scene.wallet->SetCoins(120);
    // The new balance alone frees the button: 120 coins cover the price of 100, and no click is
    // needed.
    EXPECT_FALSE(scene.upgrades->upgradesInactiveImage[0]->IsEnabled());
    scene.upgrades->UpgradeButtonClicked(0);
    EXPECT_EQ(scene.wallet->GetCoins(), 20);
    EXPECT_EQ(scene.upgrades->upgradesTextPrice[0]->Text(), "$110");
    // The level is found by scrambling the name again, so the same name must give the same key
    // each time.
    EXPECT_EQ(SettingsStore::GetInt(EncryptionUtility::EncryptString("Upgrade0")), 1);

    scene.upgrades->SetUpgradeForFree(0);
    EXPECT_EQ(scene.upgrades->upgradesTextPrice[0]->Text(), "FREE");
    // The price would be above the 20 coins left. The free offer covers it, leaves the purse alone
    // and is used up, hence the index of -1.
    scene.upgrades->UpgradeButtonClicked(0);
    EXPECT_EQ(scene.wallet->GetCoins(), 20);
    EXPECT_EQ(scene.upgrades->upgradeForFreeIndex, -1);
    EXPECT_EQ(told, 2);

    scene.upgrades->AddVideoUpgrade(0);
    EXPECT_EQ(scene.upgrades->upgradesTextLevel[0]->Text(), "3");
    // The level from a video is the third one, but the listeners hear just of the paid and the
    // free one.
    EXPECT_EQ(told, 2);
}

TEST(DeliveryUpgrades, PlayerPicksTheWagonAndPaysOnce) {
    DeliveryEconomy scene;
    auto* board = Placed<AddRailcarManager>(
        SceneObject::Create("AddWagon"), [&](auto& manager) { manager.addRailcarBoardAnim = scene.Panel("Wagons"); });
    RunFrames(2);
    scene.wallet->SetCoins(100);
    // For this slot the click just opens the choice. The coins are taken when a wagon is picked.
    scene.upgrades->UpgradeButtonClicked(1);
    EXPECT_TRUE(board->addRailcarBoardAnim->show);
    EXPECT_EQ(scene.wallet->GetCoins(), 100);
    board->ButtonAddRailcarClicked(2);
    board->ButtonAddRailcarClicked(2);  // while the board slides out
    EXPECT_EQ(scene.wallet->GetCoins(), 0);
    EXPECT_EQ(scene.upgrades->upgrades[1], 1);
    EXPECT_EQ(scene.train->GetRailcarCount(RailcarType::hopper), 1);
}

TEST(DeliveryUpgrades, LastSeatStepBringsTheNextVehicle) {
    DeliveryEconomy scene(Edition39);
    scene.AddToCatalogue(RailcarType::bus_upgrade_1)->seats.busPassengersPerUpgrade = {6, 9};
    scene.AddToCatalogue(RailcarType::bus_upgrade_2)->seats.busPassengersPerUpgrade = {12};
    // Put together, the vehicles give the seats 2, 4, 6, 9 and 12 for levels 0 to 4, with a new
    // vehicle at levels 2 and 4.
    scene.game->RAILCARS_USED_IN_THIS_GAME[0].unitTemplate->Get<RailcarController>()->seats.busPassengersPerUpgrade = {
        2, 4};
    scene.upgrades->newBusUnlockedPopup = scene.Panel("NewBus");
    scene.upgrades->barFill = Element("Bar", scene.screen).With<UiImage>();
    scene.upgrades->barFillBg = Element("BarGoal", scene.screen).With<UiImage>();
    scene.upgrades->barFill->fill = 0;
    RunFrames(2);
    // Fills the purse each time so that the price can't stop a purchase. The unit is fetched after
    // the frame, since a purchase may have replaced the vehicle and a pointer from before would be
    // stale.
    const auto buy = [&] {
        scene.wallet->SetCoins(1000);
        scene.upgrades->UpgradeButtonClicked(1);
        RunFrames(1);
        return scene.train->FirstUnit();
    };
    EXPECT_EQ(buy()->BusCapacity(), 4);
    EXPECT_FALSE(scene.upgrades->newBusUnlockedPopup->show);
    EXPECT_EQ(buy()->railcarType, RailcarType::bus_upgrade_1);
    EXPECT_EQ(scene.train->FirstUnit()->BusCapacity(), 6);
    EXPECT_TRUE(scene.upgrades->newBusUnlockedPopup->show);
    // The step just bought was the last one of the old vehicle, so the goal bar is full before
    // both are drawn anew.
    EXPECT_EQ(scene.upgrades->barFillBg->fill, 1);
    RunFor(4);
    EXPECT_EQ(scene.upgrades->barFill->fill, 0) << "drawn anew for the new vehicle";

    EXPECT_EQ(buy()->BusCapacity(), 9);
    EXPECT_EQ(buy()->BusCapacity(), 12);
    EXPECT_TRUE(scene.upgrades->IsLastBoatUnlocked());
    EXPECT_TRUE(scene.upgrades->upgradesInactiveImage[1]->IsEnabled());
    EXPECT_EQ(buy()->BusCapacity(), 12) << "no larger vehicle follows: the seats stay";
    EXPECT_EQ(scene.upgrades->upgradesTextPrice[1]->Text(), "MAX");
    scene.upgrades->upgradesTextPrice[1]->SetText("$100");  // as before the vehicle was there
    scene.upgrades->OnStart();
    // The label is corrected shortly after the start and not within the call, so a little time has
    // to pass.
    RunFor(0.2);
    EXPECT_EQ(scene.upgrades->upgradesTextPrice[1]->Text(), "MAX");
}

TEST(DeliveryUpgrades, DefaultVehicleGrowsWithTheLevel) {
    DeliveryEconomy scene(Edition39);
    // The pairs stand on both sides of a change: 1 and 2 for the first new bus, 28 and 29 for the
    // last. Beyond that the largest bus stays, as level 90 shows.
    const std::pair<int, RailcarType> cases[] = {{1, RailcarType::locomotive},
                                                 {2, RailcarType::bus_upgrade_1},
                                                 {28, RailcarType::bus_upgrade_5},
                                                 {29, RailcarType::bus_upgrade_6},
                                                 {90, RailcarType::bus_upgrade_6}};
    for (const auto& [level, type] : cases) {
        scene.upgrades->upgrades[1] = level;
        EXPECT_EQ(scene.upgrades->GetBusPerCurrentSeatsUpgrade(), type) << level;
    }
}

TEST(DeliveryUpgrades, AffordableButtonBounces) {
    DeliveryEconomy scene;
    scene.wallet->SetCoins(100);
    // The other two are switched off so that the bounce falls to the button being watched.
    for (int i : {0, 2}) scene.upgrades->upgradeButtonsTrans[size_t(i)]->SetActive(false);
    const SceneObject* button = scene.upgrades->upgradeButtonsTrans[1];
    const Vector3 place = button->LocalPosition();
    RunFor(2.3);
    EXPECT_GT(button->LocalScale().x, 1.1f);
    EXPECT_GT(button->LocalPosition().y, place.y + 10);
    RunFor(0.6);
    // After the bounce the size and height must be exactly the old ones, or the button would drift
    // a little with each round.
    EXPECT_EQ(button->LocalScale().x, 1);
    EXPECT_EQ(button->LocalPosition().y, place.y);
}
