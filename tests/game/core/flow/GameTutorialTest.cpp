/*
 * Checks how the tutorial depends on the number of runs already ended: it freezes the first run
 * until a touch, holds the third until two upgrades are bought, and leaves later ones alone. The
 * stored count is written before the scene opens, so the tutorial starts out from it. Freezing
 * changes the global time scale and master volume, and several tests check that each way out of a
 * run restores both.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/flow/GameTutorial.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/MainScene.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;

namespace {

void OpenAfterRuns(int runs, const std::string& settings = "") {
    // Must come before the scene opens; the tutorial would otherwise start with the count of a new
    // player.
    SettingsStore::SetInt("attemptsEndCounter", runs);
    MainScene{.components = R"({"type": "CarParameterManager"})",
              .objects = R"({"name": "Tutorial", "components": [{"type": "GameTutorial")" + settings + "}]}"}
        .Open();
}

}  // namespace

TEST(GameTutorial, FreezesTheFirstRunUntilTheScreenIsTouched) {
    OpenAfterRuns(0);
    GameManager::Instance()->StartGameplay();
    RunFor(1);
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_LT(Audio::masterVolume, 0.1f);
    Clock::SetTimeScale(0.5f);  // a slow motion goes on in real time
    RunFrames(1);
    Clock::SetTimeScale(1);  // and ends
    RunFrames(1);
    // The freeze gives way to another time scale while that lasts, but takes hold again once the
    // scale is back at 1.
    EXPECT_EQ(Clock::TimeScale(), 0);

    Input::Feed(InputEvent::Press(0, {540, 200}));
    RunFor(1);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_GT(Audio::masterVolume, 0.9f);

    // Letting go freezes the run again, so a single touch doesn't end the tutorial. The stopped
    // car does, within one frame.
    Input::Feed(InputEvent::Release(0));
    RunFor(1);
    EXPECT_EQ(Clock::TimeScale(), 0);
    RearWheelDrive::carStopped = true;
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(Audio::masterVolume, 1);
}

TEST(GameTutorial, LeavingWhileFrozenLeavesNothingQuiet) {
    OpenAfterRuns(0);
    GameManager::Instance()->StartGameplay();
    RunFor(1);
    // Destroys the component in the middle of a freeze, with no touch or end of the run to undo
    // it. It has to give back time and volume itself.
    Destroy(FindFirst<GameTutorial>());
    RunFrames(1);
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(GameTutorial, ASkippedRunLeavesItsResultPageNeitherFrozenNorQuiet) {
    OpenAfterRuns(0);
    GameManager::Instance()->StartGameplay();
    RunFor(1);
    // The run ends without a touch, so the end of gameplay must lift the freeze.
    GameManager::Instance()->EndGameplay();
    RunFrames(1);
    EXPECT_EQ(Audio::masterVolume, 1);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(GameTutorial, ASkipFreesTheTimeThatItsAdBreakWaitsFor) {
    OpenAfterRuns(0);
    GameManager::Instance()->StartGameplay();
    RunFor(1);
    // The flag alone must lift the freeze within a frame, while the run itself has not ended yet.
    GameManager::skipWasUsed = true;
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(GameTutorial, TheThirdRunWaitsForBothUpgrades) {
    SettingsStore::SetText(CoinsManager::CoinsStringValuePrefsName, "12");  // enough for one of them
    OpenAfterRuns(2);
    RunFor(1);
    const auto* upgrades = CarParameterManager::Instance();
    const int price = upgrades->GetEngineUpgradePrice() + upgrades->GetBoostUpgradePrice();
    // The wallet has been raised from 12 to exactly the price of both upgrades together.
    EXPECT_EQ(int(CoinsManager::Instance()->CoinsValue()), price);
    // Coins spent elsewhere are made up for within two frames, or the player could no longer buy
    // both upgrades and the run would stay blocked.
    CoinsManager::Instance()->SpendCoins(50);
    RunFrames(2);
    EXPECT_EQ(int(CoinsManager::Instance()->CoinsValue()), price) << "spent on something else";
    ProvideRemoteValues({{"GAME_PRICE_CURVE_VALUE_TO_ADD", "100"}});
    // The new values take effect with this event. The balance must follow at once, since no frame
    // runs before the check.
    TQPluginsBinding::InitializationEvent.Raise();
    EXPECT_EQ(int(CoinsManager::Instance()->CoinsValue()), 200) << "other prices have arrived";
    EXPECT_TRUE(GameTutorial::IsAnyTutorialEnabled);
    // The request is refused while the upgrades are missing. One of them isn't enough; the second
    // starts the run without another call to StartGameplay.
    GameManager::Instance()->StartGameplay();
    EXPECT_FALSE(GameManager::inGameplay);

    CarParameterManager::EngineUpgradeEvent.Raise(1);
    EXPECT_FALSE(GameManager::inGameplay);
    CarParameterManager::BoostUpgradeEvent.Raise(1);
    EXPECT_TRUE(GameManager::inGameplay);
    EXPECT_TRUE(GameTutorial::IsHandTutorialEnabled);
}

TEST(GameTutorial, LaterRunsAreFree) {
    OpenAfterRuns(3);
    EXPECT_FALSE(GameTutorial::IsAnyTutorialEnabled);
}
