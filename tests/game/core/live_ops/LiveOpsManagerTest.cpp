/*
 * Checks the live-ops missions from entry to the return to the normal game. Progress sits in two
 * settings, "lomi" for the mission and "lovi" for the variant, and has to be stored before the
 * scene opens to have an effect. OpenLiveOps builds both scenes and enters through the menu
 * button; WinMission then starts a run and reports a hit, since success counts only during a run.
 * The slingshot test builds its scene by hand and wins through car events.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/render/SceneLook.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiText.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/live_ops/LiveOpsSceneManager.h"
#include "game/core/live_ops/LiveOpsTimer.h"
#include "game/core/ui/BoardManager.h"
#include "game/vehicles/slingshot/SceneCar2D.h"
#include "tests/support/MainScene.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

LiveOpsManager& Missions() {
    return *LiveOpsManager::Instance();
}

/// A main scene with three missions and a live-ops scene of three variants, each with an object for every mission.
void OpenLiveOps() {
    // Names the objects by variant and mission, A0 to C2, so a test can tell from one name which
    // pair is shown.
    std::string variants;
    for (const char* variant : {"A", "B", "C"}) {
        variants += (variants.empty() ? "" : ", ") + std::string(R"({"name": ")") + variant + R"(", "children": [)";
        for (int mission = 0; mission < 3; ++mission)
            variants +=
                (mission ? ", " : "") + std::string(R"({"name": ")") + variant + std::to_string(mission) + "\"}";
        variants += "]}";
    }
    MainScene::ProvideScene("LiveOps", R"({"name": "Variants", "children": [)" + variants + R"(]},
        {"name": "Scene", "components": [{"type": "LiveOpsSceneManager", "variantParent": "#Variants"}]})");
    MainScene{.controller = R"("liveOpsSceneParameters": {"sceneName": "LiveOps"})",
              .components = R"({"type": "LiveOpsTimer"}, {"type": "LiveOpsManager", "missionsParameters": [
                  {"rewardValue": 100}, {"rewardValue": 150}, {"rewardValue": 250}]})"}
        .Open();
    // Entering goes through the button, as for a player, and the scene needs some frames before
    // its objects can be looked up.
    GameManager::Instance()->ButtonLiveOps();
    RunFrames(3);
}

void WinMission() {
    GameManager::Instance()->StartGameplay();
    Missions().LiveOpsSuccess();
}

}  // namespace

TEST(LiveOps, ShowsTheVariantAndMissionOfThePlayer) {
    SettingsStore::SetInt("lomi", 2);
    // There are three variants, so 4 wraps to 4 % 3 = 1, which is B. Mission 2 is the third, hence
    // the reward of 250 and the object B2.
    SettingsStore::SetInt("lovi", 4);
    OpenLiveOps();
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::liveOps_playMenu);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 1.4f);
    EXPECT_EQ(Missions().currentParameters.rewardValue, 250);
    EXPECT_TRUE(FindObject("B2"));
    // Covers both kinds of hiding: the other variants as a whole, and the other missions inside
    // the chosen variant.
    for (const char* hidden : {"A", "C", "B0", "B1"}) EXPECT_FALSE(FindObject(hidden)) << hidden;
}

TEST(LiveOps, AVariantBringsItsOwnSky) {
    SettingsStore::SetInt("lovi", 1);
    OpenLiveOps();
    auto* evening = Make<Material>();
    LiveOpsSceneManager::Instance()->skies = {nullptr, evening};
    // The skies were set after the scene had loaded, so the event is raised by hand to have the
    // choice made again. Variant 1 takes the second entry.
    LevelSelectController::LevelLoadedEvent.Raise("LiveOps", true, {});
    EXPECT_EQ(SceneLook::Current().sky, evening);
}

TEST(LiveOps, AMissionThatWasLostCannotBeWonAfterwards) {
    OpenLiveOps();
    GameManager::Instance()->StartGameplay();
    // The run ends without a success, which makes the mission lost.
    GameManager::Instance()->EndGameplay();
    Missions().LiveOpsSuccess();  // what still flies hits the target
    EXPECT_FALSE(Missions().win);
    EXPECT_EQ(Missions().missionIndex(), 0);
}

TEST(LiveOps, TheLastMissionOpensTheNextVariantAfterAWait) {
    // Starts at the second of three missions, so the first win leads on and the next one ends the
    // variant.
    SettingsStore::SetInt("lomi", 1);
    OpenLiveOps();
    WinMission();
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::liveOps_resultPage);
    EXPECT_EQ(Missions().missionIndex(), 2);
    EXPECT_FALSE(Missions().allMissionsDone);

    // A new run needs a restart first; the frames let the scene load for the next mission.
    GameManager::Instance()->RestartLevel();
    RunFrames(5);
    WinMission();
    Missions().LiveOpsSuccess();  // a second piece of the target
    EXPECT_TRUE(Missions().allMissionsDone);
    // The mission just played stays current for the result page, while the stored progress has
    // already moved to the first mission of the next variant. The extra hit above must not push it
    // further.
    EXPECT_EQ(Missions().currentMissionIndex, 2);
    EXPECT_EQ(SettingsStore::GetInt("lomi"), 0);
    EXPECT_EQ(SettingsStore::GetInt("lovi"), 1);
    // The next variant is stored but locked, and the timer has to run out before it can be played.
    EXPECT_FALSE(LiveOpsTimer::Instance()->LiveOpsUnlocked());

    Missions().DisableLiveOps();
    RunFrames(5);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);
    // The live-ops speed of 1.4 has to be taken back, or the normal game would run too fast.
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_TRUE(Scenes::Find("Level01").IsOpen());
}

TEST(LiveOps, AStoredMissionBeyondAShortenedListStartsAtTheFirst) {
    SettingsStore::SetInt("lomi", 7);
    OpenLiveOps();
    // A mission beyond the list is reset, not wrapped as the variant is: 7 % 3 = 1 would have
    // given the reward of 150.
    EXPECT_EQ(Missions().currentParameters.rewardValue, 100);
    EXPECT_TRUE(FindObject("A0"));
}

TEST(LiveOps, ASlingshotMissionIsWonWithTheLastCar) {
    MainScene{
        .edition = Edition05,
        .components = R"({"type": "LiveOpsManager", "liveOpsType": "Slingshot2D", "missionsParameters": [{}, {}]})"}
        .Open();
    Missions().pointsTxt = SceneObject::Create("Points")->Add<UiText>();
    const SceneCar2D* cars[] = {SceneObject::Create("Car")->Add<SceneCar2D>(),
                                SceneObject::Create("Car")->Add<SceneCar2D>()};
    SceneObject* scene = SceneObject::Create("Scene");
    SceneObject::Create("Variant", scene);
    // Switched off while the component is added, so that it does not start before variantParent is
    // set. Switching on again starts it with the field in place.
    scene->SetActive(false);
    auto* manager = scene->Add<LiveOpsSceneManager>();
    manager->variantParent = scene;
    scene->SetActive(true);
    EXPECT_EQ(manager->currentCameraMaxX, 100);

    GameManager::Instance()->StartGameplay();
    cars[0]->OnCarDestroy.Raise();
    EXPECT_EQ(Missions().pointsTxt->Text(), "1/2");
    // One of the two cars is still left, so the mission goes on.
    EXPECT_FALSE(Missions().win);
    cars[1]->OnCarDestroy.Raise();
    EXPECT_TRUE(Missions().win);
    // The last car also ends the run by itself; the test makes no call to end it.
    EXPECT_FALSE(GameManager::inGameplay);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::liveOps_resultPage);
}
