/*
 * Checks CarParameterManager: what upgrades cost, what they do to the vehicle, how levels are kept
 * for each mode and edition, and when a button sells for coins or for a video. Most tests open a
 * SmallEconomy, change the wallet or the levels and press the real buttons; the price test builds
 * its own managers with constant curves instead. Remote values are set before the manager is told
 * to read them. The last test covers CarParameterValues, which places a vehicle's values within
 * the range of all vehicles.
 */
#include <gmock/gmock.h>

#include "engine/storage/SettingsStore.h"
#include "game/core/ui/ExtremeModeController.h"
#include "game/economy/roster/CarParameterValues.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Looks the manager up on each call, so no reference is kept from a scene that a reload has
// replaced.
CarParameterManager& Upgrades() {
    return SmallEconomy::Upgrades();
}
CoinsManager& Wallet() {
    return SmallEconomy::Wallet();
}
void SetRemote(const char* key, const char* value) {
    ProvideRemoteValues({{key, value}});
}

}  // namespace

TEST(Upgrades, TheFirstEngineIsBoughtFromTheFirstRun) {
    SmallEconomy().Open();
    EXPECT_FLOAT_EQ(Upgrades().GetCurrentCoinMultiplier(), 0.1f);
    EXPECT_EQ(Upgrades().GetCurrentMinUpgradePrice(), 100);
    Wallet().AddCoins(627, true, false);

    Upgrades().engineUpgradeButton->ButtonAction();
    // The first level costs 100 of the 627 coins. The balance is stored as text, the level as a
    // number.
    EXPECT_EQ(SettingsStore::GetText("coinsValueString"), "527");
    EXPECT_EQ(SettingsStore::GetInt("engineUpgradeIndex"), 1);
    EXPECT_EQ(Upgrades().GetEngineUpgradePrice(), 150);
    EXPECT_EQ(Upgrades().GetCurrentMaxUpgradePrice(), 150);
    // The engine now costs 150 and the other two still 100 each: 350 / 3 is 116.67, rounded to
    // 117.
    EXPECT_EQ(Upgrades().GetAverageUpgradePrice(), 117);
    EXPECT_FLOAT_EQ(Upgrades().currentParameters.torque, 817);
    EXPECT_FLOAT_EQ(Upgrades().currentParameters.speedLimit, 111);
    EXPECT_FLOAT_EQ(Upgrades().currentParameters.flyingBoost, 4);
}

TEST(Upgrades, PricesFollowTheRemoteValues) {
    // The linear factor mixes the two curves: 50 percent between 100 and 2000 gives 1050, and 150
    // is treated as 100. The multiplier then scales the result, where "12a" is no number and
    // counts as 100 percent. The lowest price is 10, halves go to the even neighbour (132.5 to
    // 132, 133.5 to 134), and a price too large for an int stops at its maximum.
    const struct {
        const char *linearFactor, *multiplier;
        float curve;
        int price;
    } cases[] = {{"0", "100", 4.5f, 10},   {"0", "100", 132.5f, 132}, {"0", "100", 133.5f, 134},
                 {"50", "100", 100, 1050}, {"100", "100", 100, 2000}, {"150", "100", 100, 2000},
                 {"0", "12a", 100, 100},   {"0", "200", 100, 200},    {"0", "100", 1e12f, 2'147'483'647}};
    for (const auto& remote : cases) {
        SetRemote("GAME_PRICE_CURVE_LINEAR_FACTOR_PERCENTAGES", remote.linearFactor);
        SetRemote("GAME_PRICE_CURVE_MULTIPLIER_FACTOR_PERCENTAGES", remote.multiplier);
        // A new manager for each case, so nothing is left over from the one before. It must read
        // the remote values after they were set above.
        CarParameterManager prices;
        prices.priceCurve = Curve::Constant(remote.curve);
        prices.priceCurveLinear = Curve::Constant(2000);
        prices.UpdateRemoteParameters();
        EXPECT_EQ(prices.GetPrice(0), remote.price) << remote.linearFactor << " " << remote.curve;
    }
}

TEST(Upgrades, EachHundredLevelsHasItsRange) {
    SmallEconomy().Open();
    // Torque rises by 17 a level up to level 100 and by 10 after it: level 50 gives 800 + 850 =
    // 1650, and level 199 gives 2500 + 990 = 3490.
    const struct {
        int level;
        float torque;
    } cases[] = {{0, 800}, {50, 1650}, {100, 2500}, {150, 3000}, {199, 3490}};
    for (const auto& tuned : cases) {
        Upgrades().SetEngineUpgradeIndex(tuned.level);
        Upgrades().UpdateCurrentCarParameters();
        EXPECT_FLOAT_EQ(Upgrades().currentParameters.torque, tuned.torque);
    }
    // Five more levels change nothing at 199, where counting stops. The other mode still begins at
    // 0, since it keeps a level of its own.
    Upgrades().ChangeEngineVal(5);
    EXPECT_EQ(Upgrades().engineUpgradeIndex(), 199);
    ExtremeModeController::SetIsExtreme(true);
    EXPECT_EQ(Upgrades().engineUpgradeIndex(), 0);
    Upgrades().ChangeEngineVal(-1);
    EXPECT_TRUE(SettingsStore::Has("engineUpgradeIndexE1")) << "mode first, then level";
}

TEST(Upgrades, TheHighestLevelOfOneModeDoesNotEndTheOther) {
    SmallEconomy().Open();
    SceneObject::Create("Modes")->Add<ExtremeModeController>();
    auto& modes = *ExtremeModeController::Instance();
    modes.SwitchMode();
    // The coins are added in the mode in which the engine is bought at the end, and they pay
    // exactly its first level.
    Wallet().AddCoins(100, true, false);
    modes.SwitchMode();
    Upgrades().ChangeEngineVal(199);
    // The button is shared by both modes, so what it knows about the highest level has to be
    // renewed at each switch.
    EXPECT_TRUE(Upgrades().engineUpgradeButton->maxUpgrade);
    modes.SwitchMode();
    EXPECT_FALSE(Upgrades().engineUpgradeButton->maxUpgrade);
    Upgrades().engineUpgradeButton->ButtonAction();
    EXPECT_EQ(Upgrades().engineUpgradeIndex(), 1);
}

TEST(Upgrades, SomeEditionsCountAnewOnEachLevel) {
    SmallEconomy economy;
    economy.scene.edition = Edition00;
    economy.Open();
    Upgrades().SetEngineUpgradeIndex(250);
    Wallet().AddCoins(1'000'000, true, false);
    Upgrades().engineUpgradeButton->ButtonAction();
    EXPECT_EQ(Upgrades().engineUpgradeIndex(), 251) << "no cap";
    // Only what was bought on the current level counts for use. The 250 levels set directly don't,
    // so one purchase gives 1 while the total is 251.
    EXPECT_EQ(Upgrades().EngineLevelReadyToUse(), 1);
    EXPECT_EQ(Upgrades().engineUpgradeButton->myLevelIndex, 251);
    LevelSelectController::Instance()->SetCurrentLevel(2);  // behind the last one
    EXPECT_EQ(Upgrades().EngineLevelReadyToUse(), 0) << "the next pass begins without them";
}

TEST(Upgrades, ALoweredLevelIsNotBoughtAgain) {
    SmallEconomy().Open();
    Wallet().AddCoins(1'000'000, true, false);
    Upgrades().ChangeEngineVal(49);
    using State = UpgradeButton::State;
    // Level 49 puts the engine's button into another state than the tires, which are still at 0.
    EXPECT_EQ(Upgrades().engineUpgradeButton->state, State::customizeForCoins);
    EXPECT_EQ(Upgrades().tiresUpgradeButton->state, State::forCoins);
    Upgrades().ChangeEngineVal(-1);
    // The engine is at 48 after having been at 49. The press neither raises it nor costs anything,
    // so the million coins remain.
    Upgrades().engineUpgradeButton->ButtonAction();
    EXPECT_EQ(Upgrades().engineUpgradeIndex(), 48);
    EXPECT_EQ(Wallet().CoinsValue(), 1'000'000u);
    Upgrades().ChangeOfflineEarningVal(true);
    Upgrades().ChangeOfflineEarningVal(false);
    Upgrades().offlineEarningsUpgradeButton->ButtonAction();
    EXPECT_EQ(Upgrades().offlineEarningUpgradeIndex(), 1);
}

TEST(Upgrades, AreSoldFromTheSecondVisitOfThePlayMenuOn) {
    SmallEconomy().Open();
    const auto isSold = [] { return BoardManager::Instance()->CurrentBoardIs(BoardManager::Board::playMenu, true); };
    EXPECT_FALSE(isSold());
    GameManager::Instance()->StartGameplay();
    // A started run and a reload are enough for the second visit; the run need not be ended.
    SmallEconomy::Reload();
    EXPECT_TRUE(isSold());
}

TEST(Upgrades, OneThatCostsTooMuchIsOfferedForAVideo) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge(2, SmallEconomy().Scene());
    // Lets the manager choose again, then collects the buttons that are offered for a video at
    // that moment.
    const auto offered = [](int changedTrack = -1) {
        Upgrades().UpdateBoard(changedTrack);
        std::vector<UpgradeButton*> buttons;
        for (UpgradeButton* button : FindAll<UpgradeButton>())
            if (button->state == UpgradeButton::State::forVideo) buttons.push_back(button);
        return buttons;
    };
    // The wallet is empty and no upgrade can be paid, yet just one of the three is offered.
    ASSERT_EQ(offered().size(), 1u);
    offered().front()->ButtonAction();
    // Gives the video time to end, because the level is granted only after it.
    RunFor(8);
    EXPECT_EQ(Upgrades().SumUpgradesLvl() + Upgrades().offlineEarningUpgradeIndex(), 1);

    // Level 10 puts tires and offline earnings out of reach, while 300 coins still pay for the
    // engine. Twenty updates then show that the choice isn't drawn anew each time.
    Upgrades().SetTiresUpgradeIndex(10);
    Upgrades().SetOfflineEarningUpgradeIndex(10);
    Wallet().AddCoins(300, true, false);
    const auto first = offered();
    ASSERT_EQ(first.size(), 1u);
    for (int i = 0; i < 20; ++i) EXPECT_EQ(offered(0), first) << "stays while the engine can be paid";
    Wallet().SpendCoins(300);

    SetRemote("_GAME_FORCE_UPGRADE_FOR_VIDEO", "true");
    // With the coins spent and the remote value set, all three are offered at once. The flag below
    // outweighs even that.
    EXPECT_EQ(offered().size(), 3u);
    TQPluginsBinding::isInReview = true;
    EXPECT_EQ(offered().size(), 0u);
}

TEST(CarParameterValues, ShowsEachVehicleWithinTheRangeOfAll) {
    SmallEconomy economy;
    economy.Open();  // all are as fast as each other; one is heavier
    // All speeds are equal, so the range has no width. The result is then 1 instead of a division
    // by zero.
    EXPECT_EQ(CarParameterValues::GetValuePercent(SmallEconomy::CarA, CarParameterValues::SPEED), 1);
    EXPECT_EQ(CarParameterValues::GetValuePercent(SmallEconomy::CarA, CarParameterValues::WEIGHT), 1);
    EXPECT_EQ(CarParameterValues::GetValuePercent(SmallEconomy::CarB, CarParameterValues::WEIGHT), 0);
    // An unknown vehicle gives 0.
    EXPECT_EQ(CarParameterValues::GetValuePercent(99, CarParameterValues::SPEED), 0);
}
