/*
 * Checks when a delivery level counts as complete and what its panels show. Cargo added at a stop
 * updates that goal's panel and may start the completion; passenger levels are judged by
 * CheckDeliveryStatus or some time after loading instead. InitLevel collects the stops and sets up
 * the panels, so the stops must exist before it, and nothing completes until it has run.
 */
#include <gtest/gtest.h>

#include "engine/ui/UiText.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/stops/StopDisplays.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "tests/support/DeliveryStop.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using CargoType = TrainGameManager::CargoType;

/// The level's panels on the screen; theirs shows as "2 / 3".
static TrainLevelManager* AddPanels() {
    auto* level = SceneObject::Create("Goals")->Add<TrainLevelManager>();
    level->previewCargoParent = SceneObject::Create("Panels");
    // The one panel made here is the pattern: after InitLevel there are four.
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
    // This stop isn't a goal, so two stops are collected and not three.
    AddStop(0, CargoType::coal, true);
    coal->railcarsCapacity = sand->railcarsCapacity = 2;
    coal->completedIndicator = coal->Host()->Add<CompletedIndicator>();
    sand->completedIndicator = sand->Host()->Add<CompletedIndicator>();
    RunFrames(1);
    level->InitLevel();
    ASSERT_EQ(level->trainStopTriggers.size(), 2u);
    const auto& panels = level->cargoInfoPanels;
    ASSERT_EQ(panels.size(), 4u);
    EXPECT_TRUE(panels[1]->Host()->IsActive());
    // Two goals use two panels; the rest stay hidden.
    EXPECT_FALSE(panels[2]->Host()->IsActive());
    // No train was added, so there is no wagon for the coal.
    EXPECT_TRUE(panels[0]->missingWagonObject->IsActive());

    coal->AddRailcarCargo(2);
    EXPECT_EQ(panels[0]->progressTxt->Text(), "2 / 2");
    EXPECT_TRUE(panels[0]->isCompletedObject->IsActive());
    EXPECT_TRUE(level->IsCargoCompleted(CargoType::coal));
    EXPECT_FALSE(level->IsCargoCompleted(CargoType::sand));
    // Cargo that no goal asks for is not reported as completed.
    EXPECT_FALSE(level->IsCargoCompleted(CargoType::cow));
    EXPECT_FALSE(level->levelCompletionStarted);
    // Three pieces for a capacity of two also fill the goal. As the last one open, it starts the
    // completion right away.
    sand->AddRailcarCargo(3);
    EXPECT_TRUE(level->levelCompletionStarted);
}

TEST(DeliveryGoals, GoalOfNothingIsFull) {
    auto* indicator = SceneObject::Create("Indicator")->Add<CompletedIndicator>();
    indicator->transToScale = SceneObject::Create("Heap");
    indicator->v1 = {2, 3, 4};
    // Zero of zero has no ratio to scale by; it counts as full and gives the full size v1.
    indicator->SetValues(0, 0);
    EXPECT_EQ(indicator->transToScale->LocalScale(), Vector3(2, 3, 4));
}

TEST(DeliveryGoals, PassengersAreJudgedWhenTheResultPageCloses) {
    DeliveryTrain world(Edition39);
    auto* level = AddPanels();
    // With a capacity of 0 the goal is full from the start, so what the checks below show is the
    // timing alone.
    AddStop(0, CargoType::passengers, false)->railcarsCapacity = 0;
    level->CheckDeliveryStatus();
    EXPECT_FALSE(level->levelCompletionStarted) << "the level isn't loaded yet";
    level->InitLevel();
    EXPECT_FALSE(level->levelCompletionStarted);
    level->CheckDeliveryStatus();
    EXPECT_TRUE(level->levelCompletionStarted);
}

TEST(DeliveryGoals, PassengerLevelLeftWhenFullIsCompleteHoweverLateItLoads) {
    DeliveryTrain world(Edition39);
    auto* level = AddPanels();
    AddStop(0, CargoType::passengers, false)->railcarsCapacity = 0;
    // The level is loaded long after its objects were made. The wait must count from loading,
    // since nothing here calls CheckDeliveryStatus.
    RunFor(5);
    level->InitLevel();
    RunFor(1.1);
    EXPECT_TRUE(level->levelCompletionStarted);
}

TEST(DeliveryGoals, GarbageLevelIsAlsoCompleteWhenNoTrashIsLeft) {
    DeliveryTrain world(Edition48);
    auto* level = AddPanels();
    // None of the five passengers is delivered, so this goal stays open throughout and the trash
    // alone decides.
    AddStop(0, CargoType::passengers, false)->railcarsCapacity = 5;
    auto* trash = SceneObject::Create("Trash")->Add<TrashPickup>();
    level->InitLevel();
    level->CheckDeliveryStatus();
    EXPECT_FALSE(level->levelCompletionStarted);
    // An inactive piece counts as cleared away; the next check finds none left and completes the
    // level.
    trash->Host()->SetActive(false);
    level->CheckDeliveryStatus();
    EXPECT_TRUE(level->levelCompletionStarted);
}
