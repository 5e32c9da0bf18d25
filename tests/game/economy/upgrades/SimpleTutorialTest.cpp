/*
 * Checks the two parts of the upgrade tutorial: the first is on when the scene first opens and
 * ends as a run starts, the second leads through the three upgrade buttons after a reload. Each
 * test therefore starts and ends a run and reloads before it presses anything. The static flag
 * IsAnyTutorialEnabled tells whether a part is on, and an event reports the steps of the second.
 */
#include <gmock/gmock.h>

#include "engine/storage/SettingsStore.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/upgrades/SimpleTutorial.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

SmallEconomy WithTutorial() {
    SmallEconomy economy;
    economy.objects = R"({"name": "Tutorial", "components": [
        {"type": "SimpleTutorial", "hideUpgradesButtonAfterSecondTutorial": true}]})";
    economy.upgrades = R"("hideUpgradesButtonsOnEveryNewLevel": true)";
    return economy;
}

}  // namespace

TEST(SimpleTutorial, TeachesTheUpgradesBeforeTheSecondRun) {
    std::vector<int> steps;
    WithTutorial().Open();
    EXPECT_TRUE(SimpleTutorial::IsAnyTutorialEnabled);
    GameManager::Instance()->StartGameplay();
    EXPECT_FALSE(SimpleTutorial::IsAnyTutorialEnabled);
    // The fallback is 1, so the check passes only if a 0 was really stored.
    EXPECT_EQ(SettingsStore::GetInt("tut1", 1), 0);
    GameManager::Instance()->EndGameplay();
    SmallEconomy::Wallet().AddCoins(3, true, false);
    // Subscribed before the reload because step 0 is announced before the first press. The next
    // test subscribes after it and sees no 0.
    SimpleTutorial::ShowSecondTutorialSteepEvent.Subscribe([&](int step) { steps.push_back(step); });

    GameManager::Instance()->SetAttemptsPerLevel(0);  // the first run has reached a new level
    SmallEconomy::Reload();
    const auto& upgrades = SmallEconomy::Upgrades();
    EXPECT_TRUE(BoardManager::Instance()->CurrentBoardIs(BoardManager::Board::playMenu, true));
    // The 3 coins are filled up to the price of 100, not increased by it, which would give 103.
    EXPECT_EQ(SmallEconomy::Wallet().coinsValueFast(), 100u);
    // At 300 percent a first level costs 300 instead of 100, and the wallet is raised to match
    // once the event comes.
    ProvideRemoteValues({{"GAME_PRICE_CURVE_MULTIPLIER_FACTOR_PERCENTAGES", "300"}});
    TQPluginsBinding::InitializationEvent.Raise();
    EXPECT_EQ(SmallEconomy::Wallet().coinsValueFast(), 300u);
    for (const auto& button :
         {upgrades.engineUpgradeButton, upgrades.tiresUpgradeButton, upgrades.offlineEarningsUpgradeButton}) {
        EXPECT_TRUE(SimpleTutorial::IsAnyTutorialEnabled);
        // One purchase uses up the 300 coins, so the tutorial has to provide for the next two by
        // itself.
        button->ButtonAction();
    }
    EXPECT_FALSE(SimpleTutorial::IsAnyTutorialEnabled);
    EXPECT_THAT(steps, testing::ElementsAre(0, 1, 2));
    EXPECT_EQ(upgrades.SumUpgradesLvl() + upgrades.offlineEarningUpgradeIndex(), 3) << "each could be paid";

    SmallEconomy::Reload();
    EXPECT_FALSE(SimpleTutorial::IsAnyTutorialEnabled) << "once";
}

TEST(SimpleTutorial, EachButtonLeadsToTheStepAfterItsOwn) {
    WithTutorial().Open();
    GameManager::Instance()->StartGameplay();
    GameManager::Instance()->EndGameplay();
    SmallEconomy::Reload();
    std::vector<int> steps;
    SimpleTutorial::ShowSecondTutorialSteepEvent.Subscribe([&](int step) { steps.push_back(step); });
    const auto& upgrades = SmallEconomy::Upgrades();
    auto* shake = SceneObject::Create("Shake")->Add<AnimatedObject>();
    upgrades.engineUpgradeButton->dontEnoughCoinsAnim = shake;

    upgrades.tiresUpgradeButton->ButtonAction();
    upgrades.engineUpgradeButton->ButtonAction();
    upgrades.engineUpgradeButton->ButtonAction();
    // Tires lead to step 2 and the engine to step 1, whatever came before. The second press of the
    // engine adds no step.
    EXPECT_THAT(steps, testing::ElementsAre(2, 1));
    EXPECT_TRUE(SimpleTutorial::IsAnyTutorialEnabled);
    upgrades.offlineEarningsUpgradeButton->ButtonAction();
    EXPECT_FALSE(SimpleTutorial::IsAnyTutorialEnabled);
    RunFor(0.4);
    // Still active 0.4 seconds after the last press and gone by 0.6, so the menu is not cleared in
    // the moment of the press.
    EXPECT_TRUE(shake->Host()->IsActive());
    RunFor(0.2);
    EXPECT_FALSE(shake->Host()->IsActive()) << "the buttons leave the menu";
}

TEST(SimpleTutorial, TeachesNothingThatWasDone) {
    WithTutorial().Open();
    GameManager::Instance()->StartGameplay();
    GameManager::Instance()->EndGameplay();
    SmallEconomy::Reload();
    const auto& upgrades = SmallEconomy::Upgrades();
    upgrades.offlineEarningsUpgradeButton->ButtonAction();
    upgrades.tiresUpgradeButton->ButtonAction();
    // Tires lead to the step of the offline earnings, which were already pressed, so the tutorial
    // ends although the engine was left out.
    EXPECT_FALSE(SimpleTutorial::IsAnyTutorialEnabled);
    upgrades.engineUpgradeButton->ButtonAction();
    EXPECT_FALSE(SimpleTutorial::IsAnyTutorialEnabled);
}
