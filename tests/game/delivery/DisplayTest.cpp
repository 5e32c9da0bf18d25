/*
 * Covers what the player sees of a delivery: the goal panels and the completion of a level, the
 * gauge with its text and warning, and the flying coin. The goal tests build a small world with
 * stops, call InitLevel and then watch levelCompletionStarted. Order matters there, because a
 * status check made before InitLevel has no effect.
 */
#include <gtest/gtest.h>

#include "engine/ui/UiText.h"
#include "game/delivery/CargoInfoPanel.h"
#include "game/delivery/CoinAnim.h"
#include "game/delivery/CompletedIndicator.h"
#include "game/delivery/CustomIndicator.h"
#include "game/delivery/TrainLevelManager.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "tests/support/DeliveryStop.h"
#include "tests/support/Screen.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using CargoType = TrainGameManager::CargoType;

/// The level's panels on the screen; theirs shows as "2 / 3".
static TrainLevelManager* AddPanels() {
    // Just one panel is built here, under previewCargoParent. The level is expected to have four
    // of them after InitLevel.
    auto* level = SceneObject::Create("Goals")->Add<TrainLevelManager>();
    level->previewCargoParent = SceneObject::Create("Panels");
    auto* panel = SceneObject::Create("Panel", level->previewCargoParent)->Add<CargoInfoPanel>();
    panel->progressTxt = SceneObject::Create("Text", panel->Host())->Add<UiText>();
    panel->missingWagonObject = SceneObject::Create("Missing", panel->Host());
    panel->isCompletedObject = SceneObject::Create("Done", panel->Host());
    return level;
}

TEST(DeliveryGoals, LevelIsCompleteWhenEveryGoalIsFull) {
    DeliveryTrain world;
    auto* level = AddPanels();
    auto* coal = AddStop(0, CargoType::coal, false);
    auto* sand = AddStop(0, CargoType::sand, false);
    AddStop(0, CargoType::coal, true);
    coal->railcarsCapacity = sand->railcarsCapacity = 2;
    coal->completedIndicator = coal->Host()->Add<CompletedIndicator>();
    sand->completedIndicator = sand->Host()->Add<CompletedIndicator>();
    RunFrames(1);
    level->InitLevel();
    // Three stops were added but two are counted. The one made with true as its last argument is
    // no goal to fill.
    ASSERT_EQ(level->trainStopTriggers.size(), 2u);
    const auto& panels = level->cargoInfoPanels;
    // Two goals take the first two panels, and the third one, having no goal, is hidden.
    ASSERT_EQ(panels.size(), 4u);
    EXPECT_TRUE(panels[1]->Host()->IsActive());
    EXPECT_FALSE(panels[2]->Host()->IsActive());
    EXPECT_TRUE(panels[0]->missingWagonObject->IsActive());

    coal->AddRailcarCargo(2);
    EXPECT_EQ(panels[0]->progressTxt->Text(), "2 / 2");
    EXPECT_TRUE(panels[0]->isCompletedObject->IsActive());
    EXPECT_TRUE(level->IsCargoCompleted(CargoType::coal));
    EXPECT_FALSE(level->IsCargoCompleted(CargoType::sand));
    // No stop in this level takes cows, and a cargo without a goal must not pass as completed.
    EXPECT_FALSE(level->IsCargoCompleted(CargoType::cow));
    EXPECT_FALSE(level->levelCompletionStarted);
    // Three units go into a stop for two. Going over the capacity still counts as full, and as
    // this was the last open goal the level completes.
    sand->AddRailcarCargo(3);
    EXPECT_TRUE(level->levelCompletionStarted);
}

TEST(DeliveryGoals, PassengersAreJudgedWhenTheResultPageCloses) {
    DeliveryTrain world(Edition39);
    auto* level = AddPanels();
    // With a capacity of 0 the stop has nothing left to fill, so completion depends purely on when
    // the check is made.
    AddStop(0, CargoType::passengers, false)->railcarsCapacity = 0;
    level->CheckDeliveryStatus();
    EXPECT_FALSE(level->levelCompletionStarted) << "the level isn't loaded yet";
    level->InitLevel();
    // InitLevel doesn't judge the passengers itself; the explicit check that follows does.
    EXPECT_FALSE(level->levelCompletionStarted);
    level->CheckDeliveryStatus();
    EXPECT_TRUE(level->levelCompletionStarted);
}

TEST(DeliveryGoals, PassengerLevelLeftWhenFullIsCompleteHoweverLateItLoads) {
    DeliveryTrain world(Edition39);
    auto* level = AddPanels();
    AddStop(0, CargoType::passengers, false)->railcarsCapacity = 0;
    RunFor(5);
    level->InitLevel();
    // Nobody calls CheckDeliveryStatus in this test. The level has to find out by itself, within
    // about a second of InitLevel, even though that came five seconds late.
    RunFor(1.1);
    EXPECT_TRUE(level->levelCompletionStarted);
}

TEST(DeliveryGoals, GarbageLevelIsAlsoCompleteWhenNoTrashIsLeft) {
    DeliveryTrain world(Edition48);
    auto* level = AddPanels();
    // The five places are never filled, so the trash is the one way left to complete this level.
    AddStop(0, CargoType::passengers, false)->railcarsCapacity = 5;
    auto* trash = SceneObject::Create("Trash")->Add<TrashPickup>();
    level->InitLevel();
    level->CheckDeliveryStatus();
    EXPECT_FALSE(level->levelCompletionStarted);
    // Switching the object off is enough for it to count as gone; it needn't be destroyed.
    trash->Host()->SetActive(false);
    level->CheckDeliveryStatus();
    EXPECT_TRUE(level->levelCompletionStarted);
}

TEST(DeliveryGauge, ShowsValuesInItsWay) {
    struct Case {
        bool snaps, rounds, words;
        float value;
        const char* text;
        bool warns;
    };
    // The warning limit of 0.8 is exclusive: 80.4 warns while 80 doesn't, though both show as
    // "80%".
    const Case cases[] = {{false, true, false, 80.4f, "80%", true},    {false, true, false, 80, "80%", false},
                          {true, false, false, 74, "50%", false},      {true, false, false, 75, "50%", false},
                          {true, false, false, 76, "100%", false},     {false, false, true, 99, "high%", true},
                          {false, false, false, 12.5f, "12.5%", false}};
    for (const Case& one : cases) {
        auto* gauge = SceneObject::Create("Gauge")->Add<CustomIndicator>();
        gauge->textValue = SceneObject::Create("Text")->Add<UiText>();
        gauge->useOnlyAllowedValues = one.snaps;
        gauge->roundTxtToInt = one.rounds;
        gauge->useWordsInsteadOfValues = one.words;
        // The words below are matched to these steps by position, so both lists need the same
        // length and order. 99 is nearest to 100 and becomes "high", still followed by the percent
        // sign.
        gauge->allowedValuesTxt = gauge->allowedValuesFill = {0, 50, 100};
        gauge->allowedValuesTxtToWordsTable = {"none", "some", "high"};
        gauge->useWarningObject = true;
        gauge->warningObjectAnim = SceneObject::Create("Warning");
        gauge->warningObjectTreshold = 0.8f;
        gauge->SetValue(one.value);
        RunFor(3);
        EXPECT_EQ(gauge->textValue->Text(), one.text);
        EXPECT_EQ(gauge->warningObjectAnim->IsActive(), one.warns) << one.value;
    }
}

TEST(DeliveryCoins, CoinFliesOutAndVanishesAtItsGoal) {
    Screen screen;
    auto* coin = Element("Coin", screen).Size(20, 20).With<UiImage>()->Host()->Add<CoinAnim>();
    coin->Init();
    coin->Hide();
    coin->Show({0, 0, 0}, {0, 100, 0}, 0.5f, {300, 100, 0});
    // The first leg lasts 0.5 s, so after 0.45 s the coin is within 5 units of its upper point and
    // not yet on its way to x = 300.
    RunFor(0.45);
    EXPECT_NEAR(coin->Position().y, 100, 5);
    EXPECT_TRUE(coin->image->IsEnabled());
    coin->Show({0, 0, 0}, {0, 100, 0}, 0.5f, {300, 100, 0});  // taken again before it has arrived
    // By now 1.05 s have passed since the first Show. The flight that was cut short must not hide
    // the coin in the middle of the new one.
    RunFor(0.6);
    EXPECT_TRUE(coin->image->IsEnabled());
    RunFor(2);
    EXPECT_FALSE(coin->image->IsEnabled());
    EXPECT_NEAR(coin->Position().x, 300, 6);
}
