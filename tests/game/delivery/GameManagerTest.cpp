/*
 * Tests the manager of the train game: its catalogue of wagons, when time stands still, the
 * throttle button, the opening of a level, ad breaks and the building of the train. The catalogue
 * test uses a bare world, while the others open a main scene described in JSON and go through the
 * manager's Instance. Many checks come a few frames or seconds after the call, because the manager
 * adjusts time scale and button state while frames run.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/DeliveryTrain.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;
using CargoType = TrainGameManager::CargoType;
using Board = BoardManager::Board;

/// The main scene of the train edition with its manager and a banner for the level's number.
static TrainGameManager* OpenTrainGame(const std::string& managers = "") {
    // Extra components are passed as JSON text that starts with a comma, as it is appended right
    // after the manager's own entry.
    MainScene scene{.edition = Edition34};
    scene.components =
        R"({"type": "TrainGameManager", "levelStartInfoAnim": "#Banner", "adBreakBlocker": "#Blocker"})" + managers;
    scene.objects = R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
        {"name": "Banner", "components": [{"type": "UiRect"}, {"type": "GuiRectAnim"}]},
        {"name": "Blocker", "components": [{"type": "UiRect"}, {"type": "GuiRectAnim"}]}]})";
    OpenSceneWithBridge(0.1, scene);
    return TrainGameManager::Instance();
}

TEST(DeliveryGame, CatalogueTellsUnitsAndTheirCargo) {
    DeliveryTrain world;
    world.AddToCatalogue(RailcarType::hopper, {CargoType::coal, CargoType::sand});
    world.AddToCatalogue(RailcarType::container_car, {CargoType::sand});
    // Row 1 gets a later unlock level, so that one catalogue holds an open wagon and a locked one.
    world.game->RAILCARS_USED_IN_THIS_GAME[1].unlockAtLevel = 2;
    world.game->OnCreate();
    EXPECT_EQ(world.game->GetRailcarType(CargoType::coal), RailcarType::hopper);
    EXPECT_EQ(world.game->GetRailcarType(CargoType::sand), RailcarType::container_car) << "the later row decides";
    EXPECT_EQ(world.game->GetRailcarType(CargoType::cow), RailcarType::notAssigned);
    EXPECT_EQ(world.game->GetRailcarIndex(RailcarType::container_car), 1);
    EXPECT_EQ(world.game->GetRailcarIndex(RailcarType::flatcar), -1);
    // The name is made from the type, with the underscore turned into a space.
    EXPECT_EQ(world.game->GetRailcarName(1), "container car");
    // -1 is what GetRailcarIndex gives for an unknown type, so the other calls have to accept it:
    // the name is empty and the wagon counts as locked. Index 2, just past the two rows, is locked
    // as well.
    EXPECT_EQ(world.game->GetRailcarName(-1), "");
    EXPECT_FALSE(world.game->IsRailcarUnlocked(-1));
    EXPECT_TRUE(world.game->IsRailcarUnlocked(0));
    EXPECT_FALSE(world.game->IsRailcarUnlocked(1));
    EXPECT_FALSE(world.game->IsRailcarUnlocked(2));
}

TEST(DeliveryGame, StandsStillBehindEveryOtherBoard) {
    auto* game = OpenTrainGame();
    ASSERT_TRUE(game);
    auto* boards = BoardManager::Instance();
    boards->ShowBoard(Board::settings);
    RunFrames(2);
    EXPECT_EQ(Clock::TimeScale(), 0);
    auto* shop = game->levelStartInfoAnim.Get();
    // The banner plays the part of a second board here. It is opened while the settings are up and
    // stays open when they close.
    DrivingBoard::Open(shop);
    boards->ShowBoard(Board::playMenu);
    // Time is set running from outside. The manager must stop it again within two frames instead
    // of relying on having stopped it once.
    Clock::SetTimeScale(1);  // as a video does when it ends
    RunFrames(2);
    EXPECT_EQ(Clock::TimeScale(), 0) << "another board is still open";
    DrivingBoard::Close(shop);
    RunFrames(2);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(DeliveryGame, OptionsLeaveTheScreenOfAStopAsItWas) {
    auto* game = OpenTrainGame();
    auto* boards = BoardManager::Instance();
    // The banner is in both lists, so the play menu wants to show it while a stop wants it hidden.
    // The stop has to win for as long as it lasts.
    game->playMenuAnims = game->guiRectAnimsToHideWhenLoadingUnloading = {game->levelStartInfoAnim};
    game->throttleButtonAnim = game->adBreakBlocker;
    game->playMenuFirstShow = false;
    // Opens the options and goes back to the play menu. The throttle is hidden meanwhile, and the
    // return must restore what was there before instead of showing everything.
    const auto lookAtOptions = [&] {
        boards->ShowBoard(Board::settings);
        RunFrames(1);
        EXPECT_FALSE(game->throttleButtonAnim->show);
        boards->ShowBoard(Board::playMenu);
        RunFrames(1);
    };
    game->SetLoadingUnloadingMode(true);
    lookAtOptions();
    EXPECT_FALSE(game->levelStartInfoAnim->show);
    EXPECT_TRUE(game->throttleButtonAnim->show) << "the player still drives up to the stop";
    // Now the stop itself has taken the throttle away, so coming back from the options must not
    // bring it in again.
    game->ShowHideThrottleButton(false);
    lookAtOptions();
    EXPECT_FALSE(game->throttleButtonAnim->show);
    game->SetLoadingUnloadingMode(false);
    lookAtOptions();
    EXPECT_TRUE(game->levelStartInfoAnim->show);
}

TEST(DeliveryGame, FingerThatStaysDownDrivesOnBehindAStop) {
    auto* game = OpenTrainGame();
    game->throttleButtonAnim = game->adBreakBlocker;
    // Hides the throttle as a stop does and brings it back. While it is hidden it must read as not
    // pressed, whatever the finger does.
    const auto stop = [&] {
        game->ShowHideThrottleButton(false);
        RunFrames(2);
        EXPECT_FALSE(game->ThrottleButtonDown());
        game->ShowHideThrottleButton(true);
        RunFrames(2);
    };
    Input::Feed(InputEvent::Press(0, {10, 10}));
    RunFrames(1);
    game->SetThrottleButtonDown(true);
    stop();
    // The finger never left the screen, so the press is taken up again without a new touch.
    EXPECT_TRUE(game->ThrottleButtonDown());
    Input::Feed(InputEvent::Release(0));  // which the button, gone in between, doesn't hear
    RunFrames(2);
    // No one called SetThrottleButtonDown(false). The manager has to notice from the input that
    // the finger is gone, or the train would drive on alone.
    EXPECT_FALSE(game->ThrottleButtonDown());
    // A second stop after the release must not revive the old press.
    stop();
    EXPECT_FALSE(game->ThrottleButtonDown());

    game->ShowHideThrottleButton(false);
    Input::Feed(InputEvent::Press(0, {10, 10}));
    RunFrames(1);
    game->SetThrottleButtonDown(true);  // pressed while it slides out
    Input::Feed(InputEvent::Release(0));
    RunFrames(2);
    game->ShowHideThrottleButton(true);
    RunFrames(2);
    // Press and release both fell into the time when the button was hidden, so nothing may be left
    // over when it returns.
    EXPECT_FALSE(game->ThrottleButtonDown());
}

TEST(DeliveryGame, OpeningShowsTheLevelAndPaysForTheFirstWagon) {
    auto* game = OpenTrainGame(R"(, {"type": "TrainCoinsManager"},
        {"type": "TrainUpgradesManager", "upgradesBaseCost": [100, 150, 120],
         "upgradesGrowthRate": [1.15, 1.2, 1.15]})");
    game->mainTrain = SceneObject::Create("Train")->Add<TrainContainer>();
    game->mainTrain->railcars.push_back(nullptr);
    // 40 coins are too few for the second base cost of 150. The balance is raised to 150, not by
    // 150, which would make 190.
    TrainCoinsManager::Instance()->SetCoins(40);
    RunFor(2);
    EXPECT_TRUE(game->levelStartInfoAnim->show);
    // Twelve seconds after the start the banner must have gone away by itself.
    RunFor(10);
    EXPECT_FALSE(game->levelStartInfoAnim->show);
    EXPECT_EQ(TrainCoinsManager::Instance()->GetCoins(), 150);
}

TEST(DeliveryGame, AdBreakHoldsTheGameBehindItsBlocker) {
    // The answers are set before the scene opens, since the manager takes its ad placement from
    // them. The 3 arrives as beforeResultPage.
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"},
                        {"_GAME_END_AD_FREE_GAMES", "0"},
                        {"_GAME_END_AD_TIME_INTERVAL", "0"},
                        {"TRAIN_GAME_MANAGER_INTERSTITIAL_PLACEMENT", "3"}});
    auto* game = OpenTrainGame();
    RunFor(3);
    EXPECT_EQ(game->interstitialPlacement, TrainGameManager::TrainGameInterstitialPlacement::beforeResultPage);
    TQPluginsBinding::Instance()->ForceInterstitialOnNextShow(true);
    ASSERT_TRUE(game->ShowInterstitialAd());
    // After 1.7 s the break is under way, with time stopped and the blocker up. Five seconds later
    // both must be undone, or the game would stay frozen.
    RunFor(1.7);
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_TRUE(game->adBreakBlocker->show);
    RunFor(5);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_FALSE(game->adBreakBlocker->show);

    // Without a blocker there is nothing to slide in first, so the second ad is counted right
    // after the call, with no time run in between. The count of 2 includes the first ad.
    game->adBreakBlocker = nullptr;
    TQPluginsBinding::Instance()->ForceInterstitialOnNextShow(true);
    ASSERT_TRUE(game->ShowInterstitialAd());
    EXPECT_EQ(EventCount("INT_AD_SHOW"), 2) << "at once";
}

/// A locomotive, the only unit of a new player.
static void ProvideLocomotive() {
    // The two anchor points lie five units apart along z, and the chassis refers to them and to
    // the body by name.
    Resources::Provide("Units/Locomotive.json", R"({"template": "Locomotive", "objects": [{"name": "Locomotive",
        "components": [{"type": "RailcarController", "railcarType": "locomotive", "maxSpeedFactor": 60,
                        "chassis": {"railwayMeshTransform": "#body", "railwayAnchorPoints": ["#front", "#rear"]}}],
        "children": [{"name": "body", "layer": "Car", "scale": [3, 3, 8], "components": [{"type": "BoxCollider"},
                        {"type": "MeshRenderer", "mesh": "Shapes/Box"}]},
                     {"name": "front", "at": [0, 0, 2.5]}, {"name": "rear", "at": [0, 0, -2.5]}]}]})");
}

TEST(DeliveryGame, VehicleOfTheLevelIsBuiltFromTheCompositionAndDrivesOff) {
    ProvideLocomotive();
    // The path covers 3000 units in 200 s, which is 15 units per second of clip time. Starting at
    // 0.1 of its length puts the train 20 s in, at z = 300.
    Resources::Provide("Clips/Anim.json", R"({"asset": "AnimationClip", "length": 200, "wrap": "Loop",
        "tracks": [{"value": "position", "keys": [[0, 0, 0, 0], [200, 0, 0, 3000]], "linear": true}]})");
    MainScene::ProvideScene("Delivery01", R"({"name": "Level", "children": [
        {"name": "Path", "components": [{"type": "ClipPlayer", "clips": ["Clips/Anim"]}]},
        {"name": "Train", "components": [{"type": "TrainContainer", "MAIN_TRAIN": true, "controlledByInput": true,
            "railcarAnimationTemplate": "#Path", "initAnimationNormalizedTime": 0.1}]}]})");
    MainScene scene{.edition = Edition34};
    scene.levels = R"({"sceneName": "Delivery01", "prefsID": 1})";
    scene.components = R"({"type": "TrainGameManager", "RAILCARS_USED_IN_THIS_GAME": [
        {"unitTemplate": "Units/Locomotive", "type": "locomotive"}]},
        {"type": "TrainManager"}, {"type": "TrainLevelManager"})";
    OpenSceneWithBridge(1, scene);
    auto* game = TrainGameManager::Instance();
    // The test never assigns the train. The manager has to pick it up from the level scene, where
    // it is marked as MAIN_TRAIN.
    ASSERT_TRUE(game->mainTrain);
    // The train in the level has no wagons of its own, so this single unit was built from the
    // catalogue.
    ASSERT_EQ(game->mainTrain->railcars.size(), 1u);

    const float start = game->mainTrain->railcars[0]->Position().z;
    game->SetThrottleButtonDown(true);
    RunFor(10);
    // The limit of 20 units is kept well below the path's full pace, which leaves room for the
    // train to speed up.
    EXPECT_GT(game->mainTrain->railcars[0]->Position().z, start + 20);
}
