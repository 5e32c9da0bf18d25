#include <gtest/gtest.h>
#include <malloc.h>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/QuestionPopup.h"
#include "tests/support/MainScene.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

GameManager& Game() { return *GameManager::Instance(); }
LevelSelectController& Levels() { return *LevelSelectController::Instance(); }
Board ShownBoard() { return BoardManager::Instance()->CurrentBoard(); }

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
    EXPECT_EQ(Game().AttemptsPerLevel(), 0);
    EXPECT_EQ(GameManager::SessionCounter(), 1);  // the same process

    World::Restart();
    MainScene().Open();
    EXPECT_EQ(GameManager::SessionCounter(), 2);
}

TEST(GameFlow, AThousandRunsLeaveNothingBehind) {
    MainScene().Open();
    for (int i = 0; i < 100; ++i) PlayOneRun();
    const size_t before = mallinfo2().uordblks;
    for (int i = 0; i < 900; ++i) PlayOneRun();
    EXPECT_LT(mallinfo2().uordblks, before + 100'000);
    EXPECT_EQ(Game().AttemptsCounter(), 1000);
}
