/*
 * Plays whole runs in the main scene and checks that boards, levels and counters follow. One test
 * walks from the play menu through a won run into the next level and a new session. The other
 * repeats short runs thousands of times and compares the heap before and after. A restart needs a
 * few frames before the level can be checked or played again.
 */
#include <gtest/gtest.h>
#include <malloc.h>

#include "engine/core/Journal.h"
#include "game/core/ui/BoardManager.h"
#include "tests/support/MainScene.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

GameManager& Game() {
    return *GameManager::Instance();
}
LevelSelectController& Levels() {
    return *LevelSelectController::Instance();
}
Board ShownBoard() {
    return BoardManager::Instance()->CurrentBoard();
}

void PlayOneRun() {
    Game().StartGameplay();
    Game().EndGameplay();
    Game().RestartLevel();
    RunFrames(5);
}

}  // namespace

TEST(GameFlow, LeadsFromTheStartThroughARunToTheNextLevel) {
    MainScene().Open();
    EXPECT_TRUE(Game().IsInited);
    EXPECT_EQ(ShownBoard(), Board::playMenu);
    EXPECT_EQ(GameManager::SessionCounter(), 1);

    Game().StartGameplay();
    Game().StartGameplay();  // a run is in progress
    EXPECT_EQ(ShownBoard(), Board::gamePlay);
    EXPECT_TRUE(GameManager::inGameplay);
    EXPECT_EQ(Game().AttemptsCounter(), 1);

    GameManager::win = true;
    Game().EndGameplay();
    EXPECT_EQ(ShownBoard(), Board::resultPage);
    EXPECT_FALSE(GameManager::inGameplay);

    EXPECT_TRUE(Levels().UnlockNextLevel());
    Levels().SetCurrentLevel(1);
    Game().RestartLevel();
    RunFrames(5);
    EXPECT_FALSE(GameManager::win);
    EXPECT_EQ(ShownBoard(), Board::playMenu);
    EXPECT_EQ(Levels().CurrentSelectedLevelIndex(), 1);
    EXPECT_TRUE(Levels().IsLevelLoaded);
    EXPECT_TRUE(Scenes::Find("Level02").IsOpen());
    EXPECT_FALSE(Scenes::Find("Level01").IsOpen());
    EXPECT_EQ(Game().AttemptsCounter(), 1);
    // The total of attempts goes on, while the count for the level begins at 0 with the new level.
    EXPECT_EQ(Game().AttemptsPerLevel(), 0);
    EXPECT_EQ(GameManager::SessionCounter(), 1);  // the same process

    // Stands for a new process: stored values stay, so the session counter rises to 2.
    World::Restart();
    MainScene().Open();
    EXPECT_EQ(GameManager::SessionCounter(), 2);
}

TEST(GameFlow, AThousandRunsLeaveNothingBehind) {
    MainScene().Open();
    const auto bytesAfterRuns = [](int count) {
        for (int i = 0; i < count; ++i) PlayOneRun();
        // Entries that the runs left in the journal would otherwise count as memory left behind.
        Journal::Clear();
        return mallinfo2().uordblks;
    };
    const size_t before = bytesAfterRuns(2000);  // tables and caches have their size by then
    // The limit allows 20 bytes a run. With glibc on a 64-bit system the smallest block takes 32,
    // so losing one in each run would exceed it.
    EXPECT_LT(bytesAfterRuns(500), before + 10'000);
    EXPECT_EQ(Game().AttemptsCounter(), 2500);
}
