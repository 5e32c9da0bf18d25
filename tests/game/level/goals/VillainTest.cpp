/*
 * Checks how a level's goal is dressed and placed: which figure a container shows, how it answers
 * a win, and at which pose the target stands in a given round. The first test steers the container
 * through provided resources, level parameters and events, and runs a frame after each event for
 * the answer. The second calls LoadSettings directly and needs no frames.
 */
#include <gtest/gtest.h>

#include "game/level/goals/SceneTarget.h"
#include "game/level/goals/TargetController.h"
#include "game/level/goals/VillainContainer.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

void ProvideFigure(const std::string& name) {
    Resources::Provide("Cars/Villain targets/" + name + ".json", R"({"template": ")" + name +
                                                                     R"(", "objects": [{"name": ")" + name +
                                                                     R"(", "components": [{"type": "ClipPlayer"}]}]})");
}

}  // namespace

TEST(Villain, GivesWayToTheHeroWhenThePlayerIsTheVillain) {
    ProvideFigure("Villain");
    ProvideFigure("Hero");
    SmallEconomy().Open();
    // Set before the container exists, since this is the figure it must turn to once the selected
    // car bears the villain's name.
    LevelSelectController::Instance()->levelParameters[0].forcedHero = "Hero";
    auto* place = SceneObject::Create("Place")->Add<VillainContainer>();
    place->st = SceneObject::Create("Goal")->Add<SceneTarget>();
    place->hitTarget = Thing("Chest").At(0, 2, 0).Place();
    place->hitParticles = {SceneObject::Create("Stars")};
    RunFrames(1);
    EXPECT_TRUE(place->instaniatedTarget->name.Text().starts_with("Villain"));

    auto& roster = SmallEconomy::Roster();
    NewCarCounterManager::CarSettings& selected = roster.CarParameters()[roster.SelectedCarID()];
    selected.name = "Villain";
    NewCarCounterManager::SelectedCarEvent.Raise(selected);
    RunFrames(1);
    // One child means that the hero has replaced the villain figure and not joined it.
    ASSERT_EQ(place->Host()->ChildCount(), 1);
    EXPECT_TRUE(place->Host()->Child(0)->name.Text().starts_with("Hero"));

    place->villainAnim->Add(Make<AnimationClip>("hit", 1.0f));
    Clock::SetTimeScale(0.05f);
    RunFrames(1);
    place->st->sceneWinEvent.Raise(nullptr);
    RunFrames(1);
    EXPECT_TRUE(place->villainAnim->IsPlaying("hit"));
    EXPECT_NEAR(place->villainAnim->State("hit")->speed, 5, 0.001f);
    const SceneObject* burst = FindObject("Stars(Clone)");
    ASSERT_TRUE(burst);
    // The burst is a copy of the listed particles, put at the place of hitTarget.
    EXPECT_EQ(burst->Position(), Vector3(0, 2, 0));
}

TEST(Villain, GoalStandsWhereTheRoundPutsIt) {
    const struct {
        int round;
        bool staysAtLast;
        float x;
    } cases[] = {{0, false, 0}, {1, false, 1}, {5, false, 2}, {6, false, 0}, {1, true, 1}, {6, true, 2}};
    auto* controller = SceneObject::Create("Poses")->Add<TargetController>();
    controller->target = SceneObject::Create("Target");
    // Pose i stands at x = i, so x tells which index was chosen: round 5 loops to 5 % 3 = 2 and
    // round 6 to 0, while with staysAtLast round 6 is held at 2.
    for (float x : {0, 1, 2}) controller->targetSettings.emplace_back(Thing("Pose").At(x, 0, 0).Place());
    for (const auto& way : cases) {
        controller->useLastTargetInsteadLoop = way.staysAtLast;
        controller->LoadSettings(way.round);
        EXPECT_EQ(controller->target->Position().x, way.x) << way.round;
    }
}
