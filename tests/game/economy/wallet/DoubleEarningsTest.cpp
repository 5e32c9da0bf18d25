/*
 * Tests a timed boost of earnings by moving the clock and asking the manager what is left. Open
 * loads a scene with the manager, Offer finds it, and Pass lets time go by. The end is judged by
 * UTC time, so a jump of the clock is enough to reach it, but frames must run for the manager to
 * notice.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/ui/UiText.h"
#include "game/economy/wallet/DoubleEarningsManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/MainScene.h"

using namespace engine;
using Factor = DoubleEarningsManager::MultiplierValue;

namespace {

DoubleEarningsManager& Offer() {
    return *DoubleEarningsManager::Instance();
}
void Open() {
    MainScene{.components = R"({"type": "DoubleEarningsManager"})"}.Open();
}

/// Both clocks move on, as in the game.
void Pass(double seconds) {
    // UTC jumps first, so the frames that follow already see the later time.
    Clock::SetUtc(Clock::UtcNow() + TimeSpan::Seconds(seconds));
    RunFor(2);
}

}  // namespace

TEST(DoubleEarnings, BoostsTwiceAndThreeTimesInTurn) {
    Open();
    for (Factor factor : {Factor::doubleUp, Factor::triple, Factor::doubleUp}) {
        Offer().EnableDoubleEarnings();
        EXPECT_EQ(Offer().multiplierValue, factor);
        EXPECT_TRUE(Offer().DoubleEarningsIsOn());
        Pass(300);
        // The boost lasts 600 s and this makes it 630: after 300 + 320 = 620 s it still runs, and
        // 20 more end it.
        Offer().AddTime(30);
        Pass(320);
        EXPECT_TRUE(Offer().DoubleEarningsIsOn());
        Pass(20);
        EXPECT_FALSE(Offer().DoubleEarningsIsOn());
        EXPECT_EQ(Offer().EnableTime(), 0);
    }
    // With no boost running there is nothing to extend, so the time is dropped.
    Offer().AddTime(30);
    EXPECT_EQ(Offer().EnableTime(), 0);
}

TEST(DoubleEarnings, OneBoughtWhileTheLastOneFadesOutIsKept) {
    Open();
    Offer().EnableDoubleEarnings();
    Clock::SetUtc(Clock::UtcNow() + TimeSpan::Seconds(601));
    RunFor(1.2);  // its end is shown for a moment
    EXPECT_FALSE(Offer().DoubleEarningsIsOn());
    EXPECT_EQ(Offer().DoubleEarningsCompletedCounter(), 0);
    // Finishing the first boost must not switch off this one, which already has the next factor in
    // turn.
    Offer().EnableDoubleEarnings();
    RunFor(3);
    EXPECT_TRUE(Offer().DoubleEarningsIsOn());
    EXPECT_EQ(Offer().multiplierValue, Factor::triple);
}

TEST(DoubleEarnings, OutlivesARestartButIsNotCountedWhenItEndsMeanwhile) {
    Open();
    Offer().EnableDoubleEarnings();
    World::Restart();
    Open();
    EXPECT_TRUE(Offer().DoubleEarningsIsOn());
    World::Restart();
    // The boost runs out while no manager is there, so the next Open finds it over.
    Pass(600);
    Open();
    EXPECT_FALSE(Offer().DoubleEarningsIsOn());
    EXPECT_EQ(Offer().DoubleEarningsCompletedCounter(), 0);
}

TEST(DoubleEarnings, IsOfferedOnSomeAttemptsOfALevel) {
    Open();
    TQPluginsBinding::isInReview = false;
    std::vector<int> offered;
    for (int attempt = 0; attempt < 13; ++attempt) {
        GameManager::Instance()->SetAttemptsPerLevel(attempt);
        if (Offer().CanShowButton()) offered.push_back(attempt);
    }
    EXPECT_THAT(offered, testing::ElementsAre(2, 3, 5, 7, 9, 10, 11, 12));
}
