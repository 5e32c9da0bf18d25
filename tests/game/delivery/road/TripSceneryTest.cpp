/*
 * Checks that each delivery replaces the scenery of the trip with a fresh copy of the next set,
 * and starts over after the last. The sets under the parent stay inactive as templates; what is
 * shown is a clone, added behind them as the third child.
 */
#include "game/delivery/road/TripScenery.h"

#include <gtest/gtest.h>

#include "game/delivery/stops/TrainLevelManager.h"
#include "tests/support/DeliveryStop.h"

using namespace engine;

TEST(TripScenery, EachDeliveryBringsTheNextSetAnew) {
    DeliveryTrain world;
    auto* stop = AddStop(1600, TrainGameManager::CargoType::coal, false);
    auto* scenery = SceneObject::Create("Trips");
    for (const char* name : {"Wall", "Pins"}) SceneObject::Create(name, scenery)->SetActive(false);
    scenery->Add<TripScenery>();
    const auto shown = [&] {
        std::string names;
        for (SceneObject* set : scenery->Children())
            if (set->IsActive()) names += set->name;
        return names;
    };
    SceneObject::Create("Goals")->Add<TrainLevelManager>()->InitLevel();
    RunFrames(2);
    EXPECT_EQ(shown(), "Wall(Clone)");
    scenery->Child(2)->SetPosition({9, 9, 9});  // run down

    world.game->loadingUnloadingMode = true;
    // Two pieces of cargo in one stay count as one delivery. Two steps would lead past "Pins" back
    // to "Wall".
    stop->AddRailcarCargo(1);
    stop->AddRailcarCargo(1);
    RunFrames(2);
    EXPECT_EQ(shown(), "Wall(Clone)") << "while cargo is handled nothing changes";
    world.game->loadingUnloadingMode = false;
    RunFrames(2);
    EXPECT_EQ(shown(), "Pins(Clone)");
    stop->AddRailcarCargo(1);
    RunFrames(2);
    EXPECT_EQ(shown(), "Wall(Clone)");
    // The wall is a new copy at its original place, not the one moved above.
    EXPECT_EQ(scenery->Child(2)->Position(), Vector3());
}
