/*
 * Checks how scenery is varied: children shown in turn, one object picked per spot without
 * repeats, a template loaded while avoiding the player's vehicle, and changes made for a named
 * vehicle. Where a component acts as soon as its object is switched on, the object stays inactive
 * until the fields are filled.
 */
#include <gmock/gmock.h>

#include "engine/storage/Resources.h"
#include "game/vehicles/props/CustomCarAction.h"
#include "game/vehicles/props/EnableObjectsByProbability.h"
#include "game/vehicles/props/EnableRandomChild.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

std::vector<int> ShownChildren(const SceneObject& object) {
    std::vector<int> shown;
    for (int i = 0; i < object.ChildCount(); ++i)
        if (object.Child(i)->IsActiveSelf()) shown.push_back(i);
    return shown;
}

}  // namespace

TEST(LevelDressing, ShowsChildrenInTurnOrAddsThemUp) {
    SceneObject* spot = SceneObject::Create("Spot");
    for (int i = 0; i < 4; ++i) SceneObject::Create("Choice", spot);
    auto* choice = spot->Add<EnableRandomChild>();
    choice->shuffleOnlyManually = choice->enableSequentially = choice->bypassFirstChild = true;
    // The bypassed child 0 stays shown, and the turn goes back from 3 to 1 rather than to 0.
    for (const int expected : {1, 2, 3, 1}) {
        choice->EnableRandom();
        EXPECT_EQ(ShownChildren(*spot), (std::vector{0, expected}));
    }
    // Two steps in one call: after 1 come 2 and 3, both left on.
    choice->runCount = 2;
    choice->EnableRandom();
    EXPECT_EQ(ShownChildren(*spot), (std::vector{0, 2, 3}));
}

TEST(LevelDressing, NeverShowsTheSameObjectAtTwoSpots) {
    std::vector<std::string> shown;
    const auto fill = [&] {
        SceneObject* spot = SceneObject::Create("Spot");
        spot->SetActive(false);
        auto* filler = spot->Add<EnableObjectsByProbability>();
        filler->ensureUniqueObjectNameByKey = true;
        filler->uniqueKeyMode = EnableObjectsByProbability::UniqueKeyMode::GameObjectName;
        for (const char* name : {"Truck", "Bus", "Van"}) {
            SceneObject* object = SceneObject::Create(name, spot);
            object->SetActive(false);
            filler->objects.push_back({.gameObject = object});
        }
        spot->SetActive(true);
        shown.push_back(spot->Child(0)->name);
        return spot;
    };
    fill(), fill();
    SceneObject* last = fill();
    EXPECT_THAT(shown, testing::UnorderedElementsAre("Truck", "Bus", "Van"));

    // Destroying a spot gives its name back once a frame has run. The other two are still taken,
    // so the fourth spot has just this one to choose.
    Destroy(last);
    RunFrames(1);
    fill();
    EXPECT_EQ(shown[3], shown[2]);
}

TEST(LevelDressing, LoadsATemplateUnlikeThePlayersVehicle) {
    Resources::Provide("Cars/Opponents/Truck/Red.json", R"({"template": "Red", "objects": [{"name": "Red"}]})");
    auto* filler = SceneObject::Create("Spot")->Add<EnableObjectsByProbability>();
    filler->dontLoadObjectLikePlayer = true;
    // Bus is nearly certain by its weight but matches the player's vehicle passed to LoadObject,
    // so the red truck is loaded.
    filler->objects = {{.prefabPath = "Bus", .probability = 1000}, {.prefabPath = "Truck\\Red"}};
    // The key is the full path in lower case with forward slashes, so differently written paths to
    // one template count as the same.
    EXPECT_EQ(filler->GetUniqueKey(filler->objects[1]), "cars/opponents/truck/red");
    filler->LoadObject("Bus");
    ASSERT_EQ(filler->Host()->ChildCount(), 1);
    EXPECT_TRUE(filler->Host()->Child(0)->IsActive());
}

TEST(VehicleActions, TheFirstThatNamesTheVehicleCounts) {
    SceneObject* object = SceneObject::Create("Spoiler");
    object->SetActive(false);
    object->SetPosition({1, 0, 0});
    SceneObject *ramp = SceneObject::Create("Ramp"), *usual = SceneObject::Create("Usual");
    ramp->SetActive(false);
    usual->SetActive(false);
    auto* action = object->Add<CustomCarAction>();
    action->customActions = {{{"Truck"}, {5, 0, 0}, {}, {1, 1, 1}}};
    // The entry with true is the fallback: it comes first, yet Truck gets the ramp, and usual
    // appears when no entry names the vehicle.
    action->customObjectActions = {{true, {}, {usual}, {}}, {false, {"Truck"}, {ramp}, {}}};
    SceneObject::Create("Roster")->Add<NewCarCounterManager>()->carParameters = {{.name = "Truck"}};
    object->SetActive(true);
    RunFrames(1);
    EXPECT_EQ(object->Position(), Vector3(5, 0, 0));
    EXPECT_TRUE(ramp->IsActive());
    EXPECT_FALSE(usual->IsActive());

    // Names are compared with case, so truck matches nothing and the object returns to the
    // position it had before its action, (1, 0, 0).
    action->SelectedCar({.name = "truck"});
    EXPECT_EQ(object->Position(), Vector3(1, 0, 0));
    EXPECT_TRUE(usual->IsActive());
}
