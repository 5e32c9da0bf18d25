/*
 * Checks how a run's distance and points become coins, and how bonuses, editions, boosts and the
 * remote multiplier change the sum. The first tests call a bare ResultScreenManager directly. The
 * others prepare the state first, then let EarningRun::End do the reckoning once and read the
 * totals from the page. Remote values and stored settings are set after World::StartAfresh and
 * before Open, so that the scene starts with them.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/economy/wallet/DoubleEarningsManager.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/ResultPage.h"

using namespace engine;

TEST(Reward, DistancePaysLessTheFartherItGoes) {
    // The first hundred metres pay 3 each, the second hundred 2 and those beyond 1. So 199 m give
    // 300 + 99 * 2 = 498, and 250 m give 300 + 200 + 50 = 550.
    const std::pair<int, int> cases[] = {{0, 0}, {99, 297}, {100, 300}, {199, 498}, {250, 550}};
    for (const auto& [metres, coins] : cases) {
        auto* page = SceneObject::Create("Page")->Add<ResultScreenManager>();
        page->SetTotalDistance(metres);
        page->AddDistanceToTotalReward();
        EXPECT_EQ(page->totalReward, coins) << metres;
        Destroy(page->Host());
    }
}

// Without the flag the sign is dropped, so -30 and -20 make 50. With it the loss is taken off, but
// the sum stops at 0: 30 less 100 does not become -70.
TEST(Reward, PointsCountAsPositiveUnlessLossesAreAllowed) {
    auto* page = SceneObject::Create("Page")->Add<ResultScreenManager>();
    page->AddTotalReward(-30);
    page->AddTotalReward(-20, false);
    EXPECT_EQ(page->totalReward, 50);
    page->AddTotalReward(-20, true);
    EXPECT_EQ(page->totalReward, 30);
    page->AddTotalReward(-100, true);
    EXPECT_EQ(page->totalReward, 0);
    page->AddTotalGemsReward(3);
    EXPECT_EQ(page->totalGemsReward, 0) << "without a counter there are no gems";
}

TEST(Reward, TheFirstLevelsPayForAnUpgradeAtLeast) {
    EarningRun().Open();
    EarningRun::End();
    // The run earned nothing, yet the bonus lies between 151 and 201, more than the 100 coins of
    // the first upgrade.
    EXPECT_GE(Page().totalBonus, 101 + 50);
    EXPECT_LE(Page().totalBonus, 101 + 100);

    World::StartAfresh();
    EarningRun().Open();
    // A skipped run must not collect that gift: it gets no coins at all, just one gem.
    GameManager::skipWasUsed = true;
    EarningRun::End();
    EXPECT_EQ(Page().BaseTotal(), 0);
    EXPECT_EQ(Page().totalGemsReward, 1);
}

TEST(Reward, EachEditionHasItsOwnBonus) {
    // With a coin multiplier of 0.1, 1000 points make 1100, and level number 3 turns that into
    // 3300. The last two editions are given 9999 points to show that their sums don't grow with
    // the points; ranges stand where the sum isn't a single fixed number.
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        bool isWon;
        int points, least, most;
    } cases[] = {
        {Edition02, false, 1000, 1100, 1100},
        {Edition11, false, 1000, 3300, 3300},  // times the level's number
        {Edition32, false, 9999, 1550, 1649},  // the first run
        {Edition25, true, 9999, 198, 210},     // about one upgrade at twice its price
    };
    for (const auto& run : cases) {
        World::StartAfresh();
        SettingsStore::SetInt("TotalLevelID", 3);
        if (run.edition == Edition25) ProvideRemoteValues({{"_GAME_END_COIN_MULTIPLIER", "2"}});
        EarningRun{.edition = run.edition}.Open();
        SmallEconomy::Upgrades().currentParameters.coinsMultiplier = 0.1f;
        Page().totalReward = run.points;
        GameManager::win = run.isWon;
        EarningRun::End();
        EXPECT_GE(Page().BaseTotal(), run.least) << NameOf(run.edition);
        EXPECT_LE(Page().BaseTotal(), run.most) << NameOf(run.edition);
    }
}

TEST(Reward, ABoostAndASpecialVehicleAddUp) {
    EarningRun().Open();
    auto* boost = SceneObject::Create("Boost")->Add<DoubleEarningsManager>();
    boost->multiplierValue = DoubleEarningsManager::MultiplierValue::triple;
    // The boost counts from its enable time, so setting that to now makes it run during the
    // reckoning.
    boost->SetEnableTime(GameManager::GetNowSeconds());
    SmallEconomy::Roster().SetSelectedCarID(SmallEconomy::ForVisit);
    Page().totalReward = 1000;
    EarningRun::End();
    // The boost is applied first, and the bonus is a tenth of the tripled sum: 300 of 3000, not
    // 100 of 1000. The share for the vehicle, 60, is kept in a total of its own.
    EXPECT_EQ(Page().totalReward, 3000);
    EXPECT_EQ(Page().totalBonus, 300);
    EXPECT_EQ(Page().totalBonusByCar, 60);
}

// The multiplier is drawn between the two ends, so a range is checked and each case is repeated
// three times. If the ends are the wrong way round, as with 6 and 2, the lower end wins, and a
// longer distance doesn't change that.
TEST(Reward, TheVideoMultiplierStaysBetweenItsRemoteEnds) {
    const struct {
        const char *low, *high;
        int distance, least, most;
    } cases[] = {{"3", "4", 100, 3, 4}, {"5", "5", 100, 5, 5}, {"6", "2", 100, 6, 6}, {"6", "2", 400, 6, 6}};
    for (const auto& draw : cases)
        for (int i = 0; i < 3; ++i) {
            World::StartAfresh();
            ProvideRemoteValues({{"_GAME_END_MULTIPLIER_MIN", draw.low},
                                 {"_GAME_END_MULTIPLIER_MAX", draw.high},
                                 {"_GAME_END_MULTIPLIER_MAX_PROBABILITY", "0"}});
            EarningRun().Open();
            Points().AddTotalDistancePoints(float(draw.distance));
            EarningRun::End();
            EXPECT_GE(Page().currentVideoMultiplier, draw.least);
            EXPECT_LE(Page().currentVideoMultiplier, draw.most);
        }
}
