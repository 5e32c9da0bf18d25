/*
 * Tests the manager that links the mini-games to the play menu: when the button is offered, how a
 * video opens the game, and what the HUD shows from the start of a run to the result page. Tests
 * of the menu and of single displays place the manager by itself or in an opened main scene, while
 * those of a whole run take a Clinic and start it through the HUD. GameManager and the plugin
 * binding hold static state, which the tests set before the call that reads it.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/characters/doctor/DoctorMGPicking.h"
#include "tests/game/characters/doctor/Clinic.h"
#include "tests/game/services/bridge/BridgeScene.h"

using namespace engine;
using Board = BoardManager::Board;

/// The play menu of the doctor edition, with a bridge that can show videos.
static MiniGameManager* OpenPlayMenu() {
    SmallEconomy economy;
    economy.scene.edition = Edition25;
    // The text starts with a comma because it continues a list of JSON members that the controller
    // already has.
    economy.scene.controller += R"(, "liveOpsSceneParameters": {"sceneName": "Hospital"})";
    // The game scene has to be provided before the main scene opens, since the controller refers
    // to it by name. Its single target names itself as neighbour.
    MainScene::ProvideScene("Hospital", R"({"name": "Patient", "components": [{"type": "DoctorMGPicking",
        "tool": "#Tweezers", "camera": "#Eye", "allMiniGameTargets": ["#Splinter"], "actionTime": 0.5}]},
        {"name": "Tweezers"}, {"name": "Eye", "components": [{"type": "Camera"}]},
        {"name": "Splinter", "components": [{"type": "DoctorMiniGameTarget", "neigborTargets": ["#Splinter"]}]})");
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge(2, economy.Scene());
    MiniGameManager* manager = PlaceMiniGameManager(Screen());
    RunFrames(2);
    return manager;
}

TEST(MiniGameManager, OpensTheGameForAVideoAndFromThenOnAtOnce) {
    MiniGameManager* manager = OpenPlayMenu();
    // With 1 stored the game is still locked. Watching the video to its end stores 5, which the
    // test checks below.
    SettingsStore::SetInt("Minigame_0", 1);
    BoardManager::Instance()->ShowBoard(Board::playMenu);
    EXPECT_FALSE(manager->IsMiniGameUnlocked());
    EXPECT_TRUE(manager->videoIconButton->IsActive());
    EXPECT_TRUE(manager->minigameButton->IsActive());
    manager->PlayMiniGameVideoButton();
    // The press alone must not open the game; the eight seconds that follow cover the video and
    // the change of scene.
    EXPECT_FALSE(GameManager::liveOps);
    RunFor(8);
    EXPECT_TRUE(GameManager::liveOps);
    EXPECT_EQ(SettingsStore::GetInt("Minigame_0"), 5);
    EXPECT_EQ(MiniGameBase::Instance->allMiniGameTargets[0]->ObjectName(), "Splinter");
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::liveOps_playMenu);
    EXPECT_TRUE(manager->miniGamePanel->show);
    EXPECT_FALSE(manager->mainGamePlayPanel->Host()->IsActive());

    // Back to the main game by hand, this time in review. The buttons are hidden, yet the call
    // still opens the game at once because it is unlocked by now, and the counter stays at 1 since
    // no second video is shown.
    GameManager::liveOps = false;
    TQPluginsBinding::isInReview = true;
    BoardManager::Instance()->ShowBoard(Board::playMenu);
    EXPECT_FALSE(manager->videoIconButton->IsActive());
    EXPECT_FALSE(manager->minigameButton->IsActive());
    manager->PlayMiniGameVideoButton();
    EXPECT_TRUE(GameManager::liveOps);
    EXPECT_EQ(TQPluginsBinding::RewardVideoShowCounter, 1);
}

TEST(MiniGameManager, OffersTheGameOnceTheVersionIsKnown) {
    TQPluginsBinding::isInReview = true;
    MiniGameManager* manager = PlaceMiniGameManager(Screen());
    RunFrames(1);
    EXPECT_FALSE(manager->minigameButton->IsActive());
    TQPluginsBinding::isInReview = false;
    // Clearing the flag changes nothing on screen by itself; the manager looks at it again when
    // this event is raised.
    TQPluginsBinding::InitializationEvent.Raise();
    EXPECT_TRUE(manager->minigameButton->IsActive());
}

TEST(MiniGameManager, ShowsThePictureOfTheSelectedLevelOnly) {
    MainScene().Open();
    MiniGameManager* manager = PlaceMiniGameManager(Screen());
    SceneObject *first = SceneObject::Create("First"), *second = SceneObject::Create("Second");
    // The icons start the opposite way round from what is expected at the end, so the test fails
    // if SetIcons does nothing. Levels count from 0, so level 1 is the second icon.
    second->SetActive(false);
    manager->miniGameIcons = {first, second};
    manager->SetIcons();
    LevelSelectController::Instance()->SetCurrentLevel(1);
    manager->SetIcons();
    EXPECT_FALSE(first->IsActive());
    EXPECT_TRUE(second->IsActive());
}

TEST(MiniGameManager, LeadsARunFromTheToolToTheResult) {
    Clinic<DoctorMGPicking> clinic({{0, 0}});
    GameManager::liveOps = true;
    clinic.hud->StartMiniGame();
    EXPECT_TRUE(GameManager::inGameplay);
    RunFrames(3);
    EXPECT_TRUE(clinic.hud->fingerLoopAnimation->IsActive());
    clinic.HoldAt({0, 0});
    EXPECT_FALSE(clinic.hud->fingerLoopAnimation->IsActive());
    // One second covers the half second of treatment and the short pause before the win is
    // announced.
    RunFor(1);
    clinic.LetGo();
    EXPECT_TRUE(GameManager::win);
    EXPECT_FALSE(clinic.hud->miniGamePanel->show);
    EXPECT_FALSE(clinic.hud->fingerLoopAnimation->IsActive());
    RunFor(10);
    EXPECT_FALSE(GameManager::inGameplay);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::liveOps_resultPage);
}

TEST(MiniGameManager, ShowsWhereToPressForTheNextSpot) {
    Clinic<DoctorMGPicking> clinic({{0, 0}, {3, 2}});
    clinic.hud->fingerPlace = Element("Hand", Screen()).Rect();
    GameManager::liveOps = true;
    clinic.hud->StartMiniGame();
    RunFrames(3);
    for (int i = 0; i < 2; ++i) {
        RunFrames(2);
        // The offset counts from the middle of the canvas, which lies at (540, 960) in pixels. The
        // test presses exactly where the hand points, without HoldAt, so it fails if the hint and
        // the finger mapping of the game disagree.
        const Vector2 shown = clinic.hud->fingerPlace->AnchorOffset();
        clinic.finger.At(540 + shown.x, 960 + shown.y).Down();
        // Longer than the action time of 0.5 s, so the spot is finished before the finger lifts
        // and the hint can go on to the next.
        RunFor(0.7);
        clinic.finger.Up();
        EXPECT_TRUE(clinic[i].done);
    }
}

TEST(MiniGameManager, ColoursThePatienceBar) {
    MiniGameManager* manager = PlaceMiniGameManager(Screen());
    const struct {
        float patience;
        const Ref<Sprite>& look;
        bool pulses;
    } cases[] = {{0.6f, manager->defaultPatienceSprite, false},
                 {0.59f, manager->orangePatienceSprite, true},
                 {0.35f, manager->orangePatienceSprite, true},
                 {0.34f, manager->redPatienceSprite, true}};
    for (const auto& one : cases) {
        // Switched off before each case, so that a pulse left by the case before cannot pass for
        // the result of this one.
        manager->patienceBarAnimation->Disable();
        manager->SetPatienceBar(one.patience);
        EXPECT_EQ(manager->patienceBar->sprite, one.look) << one.patience;
        EXPECT_EQ(manager->patienceBarAnimation->isAnimating, one.pulses) << one.patience;
    }
    manager->SetTotalProgressBar(0.437f);
    // The percentage is cut off and not rounded: 43.7 becomes 43.
    EXPECT_EQ(manager->surgeryProgressLabel->Text(), "43%");
}

TEST(MiniGameManager, ShowsCoinsInTheNextFreePopUp) {
    MiniGameManager* manager = PlaceMiniGameManager(Screen());
    RunFrames(1);
    const auto earn = [&](float coins) {
        MiniGameBase::tmpCollectedReward += coins;
        manager->ShowCoin({0.75f, 0.5f, 10});
    };
    const auto shown = [&](int label) { return manager->hitPoints[label]->txt->Text(); };
    earn(0.7f);
    earn(12.9f);
    // A reward below one coin is still shown as 1, whereas 12.9 loses its fraction.
    EXPECT_EQ(shown(0), "1");
    EXPECT_EQ(shown(1), "12");
    // The point is given as a share of the screen: (0.75 - 0.5) * 1080 = 270 from the middle. At
    // half height the pop-up stands 100 above it.
    EXPECT_EQ(UiRect::Of(manager->hitPoints[0]->Host())->AnchorOffset(), Vector2(270, 100));
    // Both pop-ups are taken, so these coins wait in tmpCollectedReward. Once the second is free,
    // the next call shows 20 + 5 + 3 = 28 and empties the sum.
    earn(20);
    earn(5);
    manager->hitPoints[1]->Host()->SetActive(false);
    earn(3);
    EXPECT_EQ(shown(1), "28");
    EXPECT_EQ(MiniGameBase::tmpCollectedReward, 0);
}
