/*
 * Checks when the bonus level is offered and what it pays. The first test walks through attempt
 * numbers under several schedules. The second collects coins into a shared total, sets the
 * multiplier, and opens the result page, which works out both rewards from them.
 */
#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "game/economy/scoring/BonusLevelCoin.h"
#include "game/economy/scoring/BonusLevelPopup.h"
#include "game/economy/scoring/BonusLevelResultPage.h"
#include "game/level/goals/BonusCaterpillar.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

TEST(BonusLevel, IsOfferedEveryFewRuns) {
    // With first 4 and interval 10 the offers fall on 4, 14 and 24. Interval 0 leaves a single
    // offer, and first 0 turns offers off.
    const struct {
        int first, interval;
        std::vector<int> runs;
    } cases[] = {{4, 10, {4, 14, 24}}, {4, 0, {4}}, {0, 10, {}}};
    TQPluginsBinding::isInReview = false;
    MainScene{.objects = R"({"name": "Offer", "components": [{"type": "BonusLevelPopup"}]})"}.Open();
    for (const auto& schedule : cases) {
        BonusLevelPopup::Instance()->FIRST_ATTEMPT = schedule.first;
        BonusLevelPopup::Instance()->INTERVAL = schedule.interval;
        std::vector<int> offered;
        for (int run = 0; run <= 24; ++run) {
            GameManager::Instance()->SetAttemptsCounter(run);
            if (BonusLevelPopup::Instance()->CanShowPopup()) offered.push_back(run);
        }
        EXPECT_EQ(offered, schedule.runs) << schedule.first << " " << schedule.interval;
    }
}

TEST(BonusLevel, PaysItsCoinsOnce) {
    SmallEconomy economy;
    economy.objects = R"({"name": "Page", "components": [{"type": "BonusLevelResultPage"}]})";
    economy.Open();
    SmallEconomy::Upgrades().currentParameters.coinsMultiplier = 0.5f;
    auto* car = SceneObject::Create("Car")->Add<BoxCollider>();
    for (int i = 0; i < 3; ++i) {
        auto* coin = SceneObject::Create("Coin")->Add<BonusLevelCoin>();
        // A coin touched twice counts once: three coins make 600, so 200 each.
        for (int touch = 0; touch < 2; ++touch) coin->OnTriggerEnter(*car);
    }
    EXPECT_EQ(BonusLevelCoin::totalCoinsReward, 600);
    BonusCaterpillarController::multiplier = 3;

    BonusLevelResultPage& page = *BonusLevelResultPage::Instance();
    BoardManager::Instance()->ShowBoard(BoardManager::Board::liveOps_resultPage);
    RunFor(2);
    // This agrees with 600 × (3 + 0.5), the two multipliers added together. The video reward is
    // six times as much.
    EXPECT_EQ(page.totalGetReward, 2100);
    EXPECT_EQ(page.totalVideoReward, 12600);
    page.AddVideoReward();
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 12600u);
    // The video reward has been paid, so the plain button must leave the wallet unchanged.
    page.ButtonGet();
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 12600u);
}
