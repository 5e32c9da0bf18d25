/*
 * Checks components that show, hide, move or tune things in a level by loop count, stored hits or
 * layout version. A test describes the level as JSON, opens it through OpenLevel, drives the
 * managers and then looks up objects by name. The settings store links the steps: marks have to
 * outlast a level restart and a new process. Where a second scene must not inherit anything, the
 * world is started afresh.
 */
#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/levels/GameElementHelper.h"
#include "game/core/levels/LevelUpgrades.h"
#include "tests/support/MainScene.h"

using namespace engine;

namespace {

/// Opens a main scene whose first level holds these objects.
void OpenLevel(const std::string& objects, const std::string& levels = R"({"sceneName": "Objects"})") {
    // The scene has to be registered before the main scene opens, because opening loads the first
    // level. A custom level table must therefore name "Objects" too.
    MainScene::ProvideScene("Objects", objects);
    MainScene{.levels = levels}.Open();
}

// Looks by name only, so where two objects share a name, false means that neither is found.
bool IsThere(std::string_view name) {
    return FindObject(name) != nullptr;
}

}  // namespace

TEST(LevelObjects, ComeAndGoWithTheLoops) {
    // The "#" in trans stands for the object that holds the component: it is Mover itself that
    // ends up at 1, 2, 3.
    const char* const objects = R"({"name": "Root"},
        {"name": "Late", "components": [{"type": "GameLoopActivator"}]},
        {"name": "Early", "components": [{"type": "GameLoopDeactivator"}]},
        {"name": "Mover", "components": [{"type": "GameLoopEvent", "gameLoopTrans": [
            {"trans": "#", "posForLoop": [1, 2, 3], "rotForLoop": [0, 90, 0], "scaleForLoop": [2, 2, 2]}]}]})";
    OpenLevel(objects);
    EXPECT_FALSE(IsThere("Late"));
    EXPECT_TRUE(IsThere("Early"));
    EXPECT_EQ(FindObject("Mover")->Position(), Vector3::Zero);

    LevelSelectController::Instance()->SetTotalLoopCount(1);
    // The new loop count is applied when the level loads again, so a restart and some frames have
    // to follow it.
    GameManager::Instance()->RestartLevel();
    RunFrames(5);
    EXPECT_TRUE(IsThere("Late"));
    EXPECT_FALSE(IsThere("Early"));
    EXPECT_EQ(FindObject("Mover")->Position(), Vector3(1, 2, 3));
}

TEST(LevelObjects, AHitObjectStaysGoneUnderAKeyThatNeverChanges) {
    OpenLevel(R"({"name": "Box", "components": [{"type": "GameElementHelper", "useNamesHashCode": true}]},
                 {"name": "Level", "children": [{"name": "Props", "children": [
                     {"name": "Box", "components": [{"type": "GameElementHelper", "useAllParentsName": true}]}]}]})");
    for (auto* helper : FindAll<GameElementHelper>()) helper->SceneObjectCollide();
    // The numbers in the keys are written out on purpose. Marks outlive the process, so a hash
    // that came out differently would lose the marks players already have.
    EXPECT_EQ(SettingsStore::GetInt("GameElementHelper_Collide_1502599537"), 5);
    EXPECT_EQ(SettingsStore::GetInt("GameElementHelper_Collide_163948400"), 5);
    GameManager::Instance()->RestartLevel();
    RunFrames(5);
    EXPECT_FALSE(IsThere("Box"));
}

TEST(LevelObjects, AMarkByPlaceMeetsTheSameObjectInTheNextProcess) {
    // The two boxes are identical in name and settings, so just their place in the scene can tell
    // their keys apart.
    const std::string box = R"({"name": "Box", "components": [{"type": "GameElementHelper", "useGUIDAsKey": true}]})";
    const std::string objects = box + ", " + box;
    OpenLevel(objects);
    FindAll<GameElementHelper>()[1]->SceneObjectCollide();

    World::Restart();
    // Shifts the ids handed out in this process. A key built from such an id would no longer match
    // the mark stored before the restart.
    SceneObject::Create("Anything that takes the next id");
    OpenLevel(objects);
    // The marked box is switched off, so without the inactive ones the list would be too short for
    // index 1.
    const auto helpers = FindAll<GameElementHelper>(Inactive::Include);
    EXPECT_TRUE(helpers[0]->Host()->IsActive());
    EXPECT_FALSE(helpers[1]->Host()->IsActive());
}

TEST(LevelObjects, StandAsTheLayoutVersionSays) {
    const char* const objects = R"({"name": "Ramp"}, {"name": "Versions", "components": [{
        "type": "LevelVersionController", "levelVersionObjects": [{"gObject": "#Ramp", "versionActiveSelf": [1, 1],
            "versionPositions": [[0, 0, 0], [0, 5, 0]], "versionLocalScale": [[1, 1, 1], [1, 1, 1]],
            "versionEulerRotation": [[0, 0, 0], [0, 0, 0]]}]}]})";
    OpenLevel(objects, R"({"sceneName": "Objects", "levelVersion": 1})");
    // The version is a zero-based index into the tables, so version 1 takes the second row.
    EXPECT_EQ(FindObject("Ramp")->Position(), Vector3(0, 5, 0));

    World::StartAfresh();
    OpenLevel(objects, R"({"sceneName": "Objects", "levelVersion": 2})");  // the tables end before it
    // Two rows cover versions 0 and 1. For version 2 the ramp stands at zero, which is both where
    // the scene puts it and what the first row says.
    EXPECT_EQ(FindObject("Ramp")->Position(), Vector3::Zero);
}

TEST(LevelObjects, TheLayoutVersionTunesTheLaunch) {
    OpenLevel(R"({"name": "Versions", "components": [{"type": "LevelVersionController",
                    "useLevelUpgradesVersionObject": true, "levelUpgradesVersionObject": {
                        "minUpgradeLvl": [1, 2], "maxUpgradeLvl": [10, 20],
                        "startVelocityMin": [[0, 0, 5], [0, 0, 6]], "startVelocityMax": [[0, 0, 15], [0, 0, 16]]}}]},
                 {"name": "Upgrades", "components": [{"type": "LevelUpgrades"}]})",
              R"({"sceneName": "Objects", "levelVersion": 1})");
    // Version 1 picks the second entries: levels 2 to 20 and speeds 6 to 16. Level 0 lies below
    // the range and gets the minimum; version 0 would give 5.
    EXPECT_EQ(LevelUpgrades::Ins->GetStartingVelocity(0).z, 6);
    EXPECT_EQ(LevelUpgrades::Ins->GetStartingVelocity(20).z, 16);
}

TEST(LevelObjects, UpgradesSetTheLaunchVelocity) {
    auto* upgrades = SceneObject::Create("Upgrades")->Add<LevelUpgrades>();
    upgrades->minUpgradeLvl = 10;
    upgrades->maxUpgradeLvl = 20;
    upgrades->curve = Curve::Linear(0, 0, 1, 1);
    // Level 15 is halfway from 10 to 20, so the linear curve gives 0.5 and the speed is 5 + 0.5 *
    // 10 = 10. Levels 0 and 99 are held at the ends. The speeds 5 and 15 are the component's own
    // defaults, as the test sets none.
    const struct { float level, speed; } cases[] = {{0, 5}, {10, 5}, {15, 10}, {20, 15}, {99, 15}};
    for (const auto& one : cases) EXPECT_FLOAT_EQ(upgrades->GetStartingVelocity(one.level).z, one.speed) << one.level;
}
