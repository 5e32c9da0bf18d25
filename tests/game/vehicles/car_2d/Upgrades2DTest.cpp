/*
 * Checks the shop for engine, boost and earnings upgrades: prices, limits, remote scaling and the
 * offer to watch a video instead of paying. The tests open the scene, give coins and press the
 * real buttons, then read the wallet and the values that Car2DParameters derives from its curves.
 * There are two kinds of index, one for the selected level and one across levels, and prices and
 * car speed follow different ones. Remote values have to be provided before the code that reads
 * them runs.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/vehicles/car_2d/Car2DParameters.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/JumpLevel.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;

static Car2DParameters& Upgrades() {
    return *Car2DParameters::Instance();
}

TEST(Upgrades2D, PricesFollowAllLevelsAndTheCarTheSelectedOne) {
    JumpLevel::Scene().Open();
    CoinsManager::Instance()->AddCoins(100, true, false);
    int changed = 0;
    Car2DParameters::EngineUpgradeEvent.Subscribe([&](int level) { changed = level; });
    Upgrades().engineUpgradeButton->ButtonAction();
    // The first engine upgrade costs 50 of the 100 coins.
    EXPECT_EQ(CoinsManager::Instance()->CoinsValue(), 50u);
    EXPECT_EQ(changed, 1);
    EXPECT_EQ(EventCount("UPGRADE_ENGINE_FOR_COINS"), 0) << "analytics are off without the bridge";
    EXPECT_EQ(Upgrades().GetEngineUpgradePrice(), 60);
    EXPECT_EQ(Upgrades().GetCurrentMinUpgradePrice(), 50);
    // One price has risen to 60 and the other two are still 50: 160 / 3 is 53.3, given as 53.
    EXPECT_EQ(Upgrades().GetAverageUpgradePrice(), 53);
    // A level of -1 stands for the current one, so the result changes with the selected level:
    // 1238 here, 1200 after the switch below.
    EXPECT_FLOAT_EQ(Upgrades().GetSpeed(-1, true), 1238);

    // The next step costs 60 and only 50 coins are left, so the press must change nothing.
    Upgrades().engineUpgradeButton->ButtonAction();
    EXPECT_EQ(Upgrades().engineUpgradeIndex(), 1) << "too dear";

    LevelSelectController::Instance()->SetCurrentLevel(1);
    EXPECT_EQ(Upgrades().GetEngineUpgradePrice(), 60);
    EXPECT_FLOAT_EQ(Upgrades().GetSpeed(-1, true), 1200);
}

TEST(Upgrades2D, EndAtTheHighestLevel) {
    JumpLevel::Scene().Open();
    CoinsManager::Instance()->AddCoins(100000, true, false);
    // 199 is the highest index. Neither a paid press nor a video reward may go past it, and no
    // coins are taken.
    Upgrades().SetEngineUpgradeIndexPerLevel(199);
    Upgrades().SetOfflineEarningUpgradeIndex(199);
    Upgrades().UpdateBoard();
    Upgrades().engineUpgradeButton->ButtonAction();
    Upgrades().earningsUpgradeButton->ButtonAction();
    EXPECT_EQ(CoinsManager::Instance()->CoinsValue(), 100000u);
    Upgrades().AddVideoEngineReward();
    EXPECT_EQ(Upgrades().engineUpgradeIndexPerLevel(), 199);
    EXPECT_EQ(Upgrades().engineUpgradeIndex(), 1);
}

TEST(Upgrades2D, RemoteConfigurationScalesTheLevelOfAllButTheBoost) {
    // A percentage: level 50 is read from the speed curve as 50 * 50 / 100 = 25. The boost curve
    // returns its own input, so its 50 shows that the level was not scaled.
    ProvideRemoteValues({{"_GAME_UPGRADE_MULTIPLIER_LEVEL_0", "50"}});
    JumpLevel::Scene().Open();
    Upgrades().parameterBoostPowerCurve = Curve::Linear(0, 0, 100, 100);
    EXPECT_FLOAT_EQ(Upgrades().GetSpeed(50, true), Upgrades().parameterSpeedCurve.Evaluate(25));
    EXPECT_FLOAT_EQ(Upgrades().GetBoostPower(50, false), 50);
    Upgrades().priceCurve = Curve::Constant(12.5f);
    // The price of 12.5 becomes 12; the half is not rounded up.
    EXPECT_EQ(Upgrades().GetPrice(0), 12);
}

TEST(Upgrades2D, OneThatCostsTooMuchIsOfferedForAVideo) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge(2, JumpLevel::Scene());
    const auto offered = [] {
        // The board is refreshed first, because that is when the buttons take on their state.
        Upgrades().UpdateBoard();
        std::vector<UpgradeButton*> buttons;
        for (UpgradeButton* button : FindAll<UpgradeButton>())
            if (button->state == UpgradeButton::State::forVideo) buttons.push_back(button);
        return buttons;
    };
    ASSERT_EQ(offered().size(), 1u);
    offered().front()->ButtonAction();
    RunFor(8);
    // Which of the three upgrades is offered is left open, so the sum of their indexes is checked:
    // the video gave one step in all.
    EXPECT_EQ(
        Upgrades().engineUpgradeIndex() + Upgrades().boostUpgradeIndex() + Upgrades().offlineEarningUpgradeIndex(), 1);
    EXPECT_TRUE(Upgrades().AnyUpgradesWasClicked());
    ProvideRemoteValues({{"_GAME_FORCE_UPGRADE_FOR_VIDEO", "true"}});
    // The forced setting puts all three buttons into the video state.
    EXPECT_EQ(offered().size(), 3u);
}
