/*
 * Checks that the banner follows both the number of runs and the current board. The bridge and the
 * scene are set up first; then boards are switched and the controller is asked at once, and again
 * after a second.
 */
#include <gtest/gtest.h>

#include "game/core/ui/BannerController.h"
#include "tests/game/services/bridge/BridgeScene.h"

using namespace engine;
using Board = BoardManager::Board;

TEST(BannerController, ShowsOnItsBoardsOnceTheSecondRunHasBegun) {
    OpenSceneWithBridge(2, {.components = R"({"type": "BannerController", "boardsWithBanner": ["playMenu"]})"});
    auto* bridge = TQPluginsBinding::Instance();
    bridge->ShowInterstitialAd(false);  // none is shown before
    RunFor(5);
    const auto* banner = BannerController::Instance();
    const auto isShownOn = [&](Board board) {
        BoardManager::Instance()->ShowBoard(board);
        return banner->BannerIsShown();
    };
    GameManager::Instance()->SetAttemptsCounter(1);
    EXPECT_FALSE(isShownOn(Board::playMenu));
    GameManager::Instance()->SetAttemptsCounter(2);
    EXPECT_TRUE(isShownOn(Board::playMenu));
    RunFor(1);
    EXPECT_TRUE(banner->BannerIsShown());
    EXPECT_FALSE(isShownOn(Board::settings));

    int hides = 0;
    TQPluginsBinding::BannerHideEvent.Subscribe([&] { ++hides; });
    // The settings board is not in the controller's list, so it has to take down a banner it did
    // not ask for, and must do so once.
    EXPECT_TRUE(bridge->ShowBanner());  // shown by others where none belongs
    RunFor(1);
    EXPECT_EQ(hides, 1);
}
