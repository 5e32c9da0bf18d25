/*
 * Checks how the level controller unlocks, selects, loads, loops and leaves levels. Opening the
 * main scene reads the stored settings and loads the selected level, so stored values, remote
 * values and listeners for that first load have to be in place before it. Levels are passed as
 * zero-based indices, the store uses their prefsID, and TotalLevelID counts from 1 across loops.
 * Loads and restarts after that take some frames before their effect can be read.
 */
#include <gmock/gmock.h>

#include "engine/physics/Physics.h"
#include "engine/physics2d/Physics2D.h"
#include "engine/render/SceneLook.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/levels/LevelDependentObject.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/MainScene.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/ResultPage.h"

using namespace engine;
using Board = BoardManager::Board;
using testing::ElementsAre;

namespace {

// Looked up at each call and not kept, since some tests restart the world and open a second scene.
LevelSelectController& Levels() {
    return *LevelSelectController::Instance();
}

/// Levels with the stable ids 10, 20, 30 ...
std::string Table(int count) {
    // Ids are ten times the position, so a mix-up of index and stored id shows at once: index 1 is
    // kept as "lu20". The entries share one scene, as these tests don't care which is shown.
    std::string levels;
    for (int i = 1; i <= count; ++i)
        levels +=
            (i > 1 ? ", " : "") + std::string(R"({"sceneName": "Level01", "prefsID": )") + std::to_string(10 * i) + "}";
    return levels;
}

}  // namespace

TEST(Levels, UnlocksWhatLiesBelowTheHighestUnlockedLevel) {
    SettingsStore::SetInt("lu20", 1);
    SettingsStore::SetInt("lu50", 1);
    std::vector<int> unlocked;
    // Subscribed before the scene opens, because the gaps are filled during opening.
    LevelSelectController::LevelUnlockedEvent.Subscribe(
        [&](int level, const std::string&) { unlocked.push_back(level); });
    MainScene{.levels = Table(6)}.Open();
    // Ids 20 and 50 are indices 1 and 4. The two between them are unlocked and reported; those
    // already stored raise no event.
    EXPECT_THAT(unlocked, ElementsAre(2, 3));
    EXPECT_EQ(Levels().LastUnlockedLevelIndex(), 4);
}

TEST(Levels, PassingTheLastOneBeginsANewLoop) {
    SettingsStore::SetInt("lu20", 1);
    SettingsStore::SetInt("lu30", 1);
    MainScene{.levels = Table(3)}.Open();
    EXPECT_EQ(Levels().TotalLevelID(), 1);
    Levels().SetCurrentLevel(2);
    EXPECT_EQ(Levels().TotalLevelID(), 3);

    // Index 3 is one past the end of three levels. It wraps to index 0 and the loop count rises to
    // 1, so the total goes on as 3 + 0 + 1 = 4.
    Levels().SetCurrentLevel(3);
    EXPECT_EQ(Levels().TotalLevelID(), 4);
    EXPECT_EQ(Levels().TotalLoopCount(), 1);
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 0);
    // The unlocks of the finished loop are cleared, although "lu20" was stored at the start.
    EXPECT_FALSE(Levels().IsLevelUnlocked(1));
    // In the second loop the settings are shifted by one entry against the index. Addresses are
    // compared, so an equal copy would not do.
    EXPECT_EQ(&Levels().LoopLevelSettings(), &Levels().levelParameters[1]);
}

TEST(Levels, WithoutLoopsTheLastOneStays) {
    MainScene{.controller = R"("loopLevels": false)", .levels = Table(3)}.Open();
    Levels().SetCurrentLevel(7);
    // Index 7 is held at the last of three levels.
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 2);
    EXPECT_TRUE(Levels().ItsLastAvailableLevel());
}

TEST(Levels, OneWithoutVariantsLeadsToTheNext) {
    MainScene{.levels = Table(3)}.Open();
    // With no variant left to unlock, the call moves on to the next level and still returns true.
    EXPECT_TRUE(Levels().UnlockNextLevelVariant());
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 1);
}

TEST(Levels, ALockedSelectionFallsBackToTheFirst) {
    SettingsStore::SetInt("currentSelectedLevelPrefsID", 20);
    MainScene{.levels = Table(2)}.Open();
    // Id 20 belongs to index 1, but "lu20" was not stored. The selection is dropped, yet a level
    // is still loaded.
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 0);
    EXPECT_TRUE(Levels().IsLevelLoaded);
}

TEST(Levels, TakesOverTheSelectionOfAnOldVersion) {
    SettingsStore::SetInt("currentSelectedLevelID", 1);
    SettingsStore::SetInt("lu1", 1);
    MainScene{.levels = R"({"sceneName": "Level01"}, {"sceneName": "Level02", "prefsID": 1})"}.Open();
    // The second entry has prefsID 1 and index 1, so the old value 1 leads to it whichever way it
    // is read.
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 1);
    // The old key is removed, so it cannot override a later selection at the next start.
    EXPECT_FALSE(SettingsStore::Has("currentSelectedLevelID"));
}

TEST(Levels, TheLevelSetsGravityFogAndFinish) {
    const char* const level = R"({"sceneName": "Level01", "gravity": -20, "progressBarScale": 1.4,
        "fogSettings": {"use": true, "startFog": 200, "endFog": 800}})";
    MainScene{.levels = level}.Open();
    EXPECT_EQ(Physics::gravity, Vector3(0, -20, 0));
    EXPECT_TRUE(SceneLook::Current().fog.on);
    EXPECT_EQ(SceneLook::Current().fog.end, 800);
    EXPECT_FLOAT_EQ(Levels().GetLevelCompletedFactor(700), 1);
    EXPECT_TRUE(Levels().CanDisableCameraAutorotation(300));
    EXPECT_FALSE(Levels().CanDisableCameraAutorotation(200));

    World::StartAfresh();
    MainScene{.edition = Edition05, .levels = level}.Open();
    // This edition takes the level's gravity into 2D physics. The 3D value has to be back at its
    // default, which also shows that the first half left nothing behind.
    EXPECT_EQ(Physics2D::gravity, Vector2(0, -20));
    EXPECT_EQ(Physics::gravity, Vector3(0, -9.81f, 0));
}

TEST(Levels, ASceneThatCannotBeLoadedStartsNoRun) {
    std::vector<bool> results;
    // The first load belongs to opening the scene, so a later subscription would miss its result.
    LevelSelectController::LevelLoadedEvent.Subscribe(
        [&](const std::string&, bool isLoaded, const std::vector<SceneObject*>&) { results.push_back(isLoaded); });
    MainScene{.levels = R"({"sceneName": "Nowhere"})"}.Open();
    EXPECT_THAT(results, ElementsAre(false));
    GameManager::Instance()->StartGameplay();
    // The failed load leaves nothing to play on, so the request to start is ignored.
    EXPECT_FALSE(GameManager::inGameplay);
}

TEST(Levels, TheLiveOpsSceneTakesThePlaceOfTheLevel) {
    MainScene{.controller = R"("liveOpsSceneParameters": {"sceneName": "Level01"})"}.Open();
    std::vector<std::string> left;
    // Subscribed after opening, so just the change to the live-ops scene is recorded. Both scenes
    // are named "Level01" here, and the old one must still be announced as leaving.
    LevelSelectController::LevelUnloadingEvent.Subscribe([&](const std::string& level) { left.push_back(level); });
    Levels().LoadLiveOpsScene();
    RunFrames(3);
    EXPECT_THAT(left, ElementsAre("Level01")) << "else the vehicle would go with the level";
    EXPECT_TRUE(Levels().itsLiveOpsScene && Levels().IsLevelLoaded);
}

TEST(Levels, TheLevelBoardLoadsAnUnlockedLevelAndLeadsBack) {
    SettingsStore::SetInt("lu2", 1);
    MainScene().Open();
    SceneObject* leaves = SceneObject::Create("Leaves");
    leaves->Add<LevelDependentObject>()->objectActivePerLevelIndex = {false, true};
    // The component needs a frame to apply its list; index 0 is selected and its entry is false.
    RunFrames(1);
    EXPECT_FALSE(leaves->IsActive());
    GameManager::Instance()->ButtonShowLevelSelect();
    Levels().ButtonBack();
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);

    GameManager::Instance()->ButtonShowLevelSelect();
    Levels().ButtonLevel(1);
    // The old scene closes and the new one opens over the next frames, so the checks on both have
    // to wait.
    RunFrames(3);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);
    EXPECT_TRUE(Scenes::Find("Level02").IsOpen());
    EXPECT_FALSE(Scenes::Find("Level01").IsOpen());
    EXPECT_TRUE(leaves->IsActive());
    // The prefsID is stored, not the index 1 that was pressed.
    EXPECT_EQ(SettingsStore::GetInt("currentSelectedLevelPrefsID"), 2);
}

TEST(Levels, TakeTheirMultipliersFromRemoteLists) {
    const std::string coins = "_GAME_LEVEL_SETTINGS_COINS_MULTIPLIER_PERCENTAGES";
    const std::string boost = "_GAME_LEVEL_SETTINGS_BOOST_MULTIPLIER_PERCENTAGES";
    // Percentages become factors, 150 to 1.5 and 80 to 0.8, and separators at the ends are
    // ignored. A level beyond the list gets 1. In the boost list one unreadable entry spoils the
    // whole list, so even the valid 150 is not used.
    ProvideRemoteValues({{coins, ";150;80;"}, {boost, "150;abc"}, {coins + "_TEST", "200"}});
    MainScene{.levels = Table(3)}.Open();
    const auto& levels = Levels().levelParameters;
    EXPECT_EQ(levels[0].CoinBonusMultiplierPerLevel(), 1.5f);
    EXPECT_EQ(levels[1].CoinBonusMultiplierPerLevel(), 0.8f);
    EXPECT_EQ(levels[2].CoinBonusMultiplierPerLevel(), 1);
    EXPECT_EQ(levels[0].BoostMultiplierPerLevel(), 1);

    ProvideRemoteValues({{"_GAME_LEVEL_SETTINGS_DEVICES_TEST", "other;demo"}});
    GameManager::Instance()->RestartLevel();
    RunFrames(5);
    // With the device list present, the list ending in _TEST replaces the normal one after the
    // restart: 200 gives 2 where 1.5 stood before.
    EXPECT_EQ(Levels().levelParameters[0].CoinBonusMultiplierPerLevel(), 2);
}

TEST(Levels, ALevelOpenedByAVideoIsPlayedOnce) {
    MainScene{.components = R"({"type": "TQPluginsBinding"})"}.Open();
    TQPluginsBinding::IsInitialized = true;
    CoinsManager::Instance()->AddTickets(1, true, false);  // stands for the video
    std::vector<std::string> left;
    LevelSelectController::LevelUnloadingEvent.Subscribe([&](const std::string& level) { left.push_back(level); });
    Levels().TryLevelByVideo(1);
    RunFrames(3);
    EXPECT_THAT(left, ElementsAre("Level01")) << "else the vehicle would go with the level";
    EXPECT_TRUE(Scenes::Find("Level02").IsOpen());
    // No second video is offered while the level is already open to the player.
    EXPECT_FALSE(Levels().CanTryLevelByVideo(1));
    Levels().SetCurrentLevel(0);
    EXPECT_EQ(Levels().TotalLevelID(), 1) << "the player never left the first one";
    // The level can be entered again, because switching away before a run has not used up the
    // video.
    Levels().ButtonLevel(1);
    RunFrames(3);

    GameManager::Instance()->StartGameplay();
    GameManager::Instance()->RestartLevel();
    RunFrames(5);
    // The run has used it up: the restart goes back to the first level, and a video is offered
    // again.
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 0);
    EXPECT_TRUE(Levels().CanTryLevelByVideo(1));
}

TEST(Levels, WinningOneOpenedByAVideoLeadsOnButBeginsNoNewPass) {
    const struct {
        int tried, next;
    } cases[] = {{1, 2}, {3, 0}};
    for (const auto& level : cases)
        for (const bool isClosedOnPage : {false, true}) {
            World::StartAfresh();
            EarningRun{.levels = Table(4)}.Open();
            SceneObject::Create("Bridge")->Add<TQPluginsBinding>();
            TQPluginsBinding::IsInitialized = true;
            CoinsManager::Instance()->AddTickets(1, true, false);  // stands for the video
            Levels().TryLevelByVideo(level.tried);
            RunFrames(5);
            // Set before the run ends, so that its end is treated as a win.
            GameManager::win = true;
            EarningRun::End();
            RunFor(1);
            if (isClosedOnPage) {
                // Closes the process on the result page. The settings survive, so the step to the
                // next level must already be stored by then and cannot wait for the button.
                World::Restart();
                EarningRun{.levels = Table(4)}.Open();
            } else {
                Page().ButtonGet();
                RunFrames(10);
            }
            EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), level.next);
            // With no loop added, the total is just the index plus 1.
            EXPECT_EQ(Levels().TotalLevelID(), level.next + 1);
            EXPECT_EQ(Levels().TotalLoopCount(), 0);
        }
}

TEST(Levels, KeepsTheBestStars) {
    MainScene().Open();
    // Stars go to the selected level, which is index 0 here.
    Levels().SetReachedStars(3);
    Levels().SetReachedStars(2);
    EXPECT_EQ(Levels().GetReachedStars(0), 3);
    EXPECT_EQ(Levels().GetReachedStars(1), 0);
    // Index 9 lies beyond the table and has to give 0 like a level without stars.
    EXPECT_EQ(Levels().GetReachedStars(9), 0);
}
