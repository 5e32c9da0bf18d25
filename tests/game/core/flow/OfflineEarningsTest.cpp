/*
 * Checks the coins offered for time away: when the offer appears, how large it is, how it is paid
 * and when the next absence begins. An absence is the distance between the current seconds and a
 * stored start, so the tests move the start back instead of letting time pass. Showing the board
 * comes before reading the amounts or pressing its buttons. The helper opens a scene with the
 * manager; tests that need the bridge open their own.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/flow/OfflineEarningsManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "tests/game/services/bridge/BridgeScene.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

// Dereferences without a check, so a scene that holds the manager has to be open.
OfflineEarningsManager& Earnings() {
    return *OfflineEarningsManager::Instance();
}

/// Comes back to the play menu after so many seconds.
void ComeBackAfter(int seconds, MultiProject::MultiProjectTypeEnum edition = Edition10) {
    // The clock is pinned first, because the start time below is counted back from it.
    Clock::SetUtc(DateTime::Of(2024, 5, 31));
    MainScene{.edition = edition, .components = R"({"type": "OfflineEarningsManager"})"}.Open();
    OfflineEarningsManager::SetOfflineEarningsTimeStart(GameManager::GetNowSeconds() - seconds);
}

}  // namespace

TEST(OfflineEarnings, AreOfferedAfterAQuarterOfAnHour) {
    ComeBackAfter(900);
    // The limit itself is excluded: 15 * 60 = 900 seconds is still too short, and 901 is enough.
    EXPECT_FALSE(Earnings().CanShowOfflineEarnings());
    ComeBackAfter(901);
    EXPECT_TRUE(Earnings().CanShowOfflineEarnings());
    GameManager::SetPopupType(GameManager::PopupTypeEnum::RateMe);
    // The absence is still 901 seconds, so the popup type alone turns the answer.
    EXPECT_FALSE(Earnings().CanShowOfflineEarnings());
    ComeBackAfter(901, Edition34);
    EXPECT_FALSE(Earnings().CanShowOfflineEarnings());
}

TEST(OfflineEarnings, WaitForTheRemoteValues) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}}, 3);
    // Written straight to the store before the scene opens, so the manager finds an hour's absence
    // at its start. ComeBackAfter would store it only after opening.
    SettingsStore::SetInt("oets", GameManager::GetNowSeconds() - 3600);
    OpenSceneWithBridge(2, {.edition = Edition10, .components = R"({"type": "OfflineEarningsManager"})"});
    // An hour is more than enough for an offer, so what holds the board back here is the wait for
    // the remote values.
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);
    RunFor(10);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::offlineEarnings);
}

TEST(OfflineEarnings, GrowByTheHourUpToALimit) {
    // One hour gives 1000 coins. Ten hours would give 10000 at that rate but stop at 2000. The
    // total is double the coins in both cases. With -1 the start lies an hour in the future, which
    // has to give 0 and not a negative amount.
    const struct { int hours, coins, total; } cases[] = {{1, 1000, 2000}, {10, 2000, 4000}, {-1, 0, 0}};
    for (const auto& away : cases) {
        ComeBackAfter(away.hours * 3600);
        BoardManager::Instance()->ShowBoard(Board::offlineEarnings);
        EXPECT_EQ(Earnings().offlineEarningCoinsValue, away.coins);
        EXPECT_EQ(Earnings().offlineEarningsTotalCoinsValue, away.total);
    }
}

TEST(OfflineEarnings, CollectingBeginsANewAbsenceAndLeadsBack) {
    ComeBackAfter(3600);
    BoardManager::Instance()->ShowBoard(Board::offlineEarnings);
    Earnings().ButtonGet();
    EXPECT_EQ(OfflineEarningsManager::OfflineEarningsTimeStart(), GameManager::GetNowSeconds());
    RunFor(0.2);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);
}

TEST(OfflineEarnings, WhatTheOpenBoardOffersWaitsForTheNextStart) {
    ComeBackAfter(3600);
    const int left = OfflineEarningsManager::OfflineEarningsTimeStart();
    BoardManager::Instance()->ShowBoard(Board::offlineEarnings);
    Earnings().OnQuit();
    // Quitting with the offer still uncollected keeps the old start, so the same absence counts
    // again at the next start.
    EXPECT_EQ(OfflineEarningsManager::OfflineEarningsTimeStart(), left);
    Earnings().ButtonGet();
    Earnings().ButtonGet();
    // One hour's total is 2000, so the second press has paid nothing.
    EXPECT_EQ(CoinsManager::Instance()->CoinsValue(), 2000u);
    RunFor(0.2);
    Earnings().OnQuit();
    // Once the offer is collected and the board has closed, quitting stamps the current time.
    EXPECT_EQ(OfflineEarningsManager::OfflineEarningsTimeStart(), GameManager::GetNowSeconds());
}

TEST(OfflineEarnings, ATicketPaysLikeAVideoEvenOverARun) {
    OpenSceneWithBridge(2, {.edition = Edition10,
                            .components = R"({"type": "OfflineEarningsManager", "multiplierIndicator": "#Needle"})",
                            .objects = R"({"name": "Needle", "components": [{"type": "MultiplierIndicator"}]})"});
    // Sets the start before showing the board, since the amounts are read right after it. It can
    // be called during a run, which the test relies on.
    const auto showAfter = [](int seconds) {
        OfflineEarningsManager::SetOfflineEarningsTimeStart(GameManager::GetNowSeconds() - seconds);
        BoardManager::Instance()->ShowBoard(Board::offlineEarnings);
        return Earnings().offlineEarningsTotalCoinsValue;
    };
    auto* wallet = CoinsManager::Instance();
    wallet->AddTickets(1, true, false);
    GameManager::Instance()->StartGameplay();
    EXPECT_EQ(showAfter(3600), 2000);
    Earnings().ButtonWatchAd();
    RunFor(1.4);
    // The factor is read from the manager, not fixed, because it depends on where the indicator
    // stopped.
    EXPECT_EQ(int(wallet->CoinsValue()), 2000 * Earnings().currentMultiplier);

    RunFor(2);
    // The board was opened over a run, so it leads back to the run and not to the play menu.
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::gamePlay);
    // Half an hour gives half of the 2000 for an hour: parts of an hour count, and the multiplier
    // of the previous offer is not carried over.
    EXPECT_EQ(showAfter(1800), 1000);
}
