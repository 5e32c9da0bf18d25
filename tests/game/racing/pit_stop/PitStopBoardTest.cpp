/*
 * Checks the panel that guides the player through a pit stop: marks and a bar for clicks, a hint
 * for holding, and its effect on the banner. The board listens to the static events of
 * PitStopSpot, so the tests raise these directly and need no race. InitPopup sets the number of
 * clicks and the kind of input and comes before ShowPopup in the tests that raise events.
 */
#include <gtest/gtest.h>

#include "game/core/ui/BannerController.h"
#include "game/racing/pit_stop/PitStopBoard.h"
#include "game/racing/pit_stop/PitStopSpot.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/Boards.h"

using namespace engine;

namespace {
PitStopBoard* PlaceBoard(SceneObject* parent, const std::function<void(PitStopBoard&)>& settings) {
    auto* panel = Element("Popup", parent).Size(600, 300).With<GuiRectAnim>();
    auto* board = Placed<PitStopBoard>(panel->Host(), [&](PitStopBoard& one) {
        one.miniTutorialObjects = {SceneObject::Create("Hint")};
        one.progressBar = {Element("Bar", parent).With<UiImage>()};
        settings(one);
    });
    // The board has to hide itself in its first frames, although its panel is placed active.
    RunFrames(2);
    EXPECT_FALSE(board->Host()->IsActive());
    return board;
}
}  // namespace

TEST(PitStopBoard, MarksEachClick) {
    const Boards boards({});
    auto* tint = Make<Material>();
    PitStopBoard* board = PlaceBoard(boards, [&](PitStopBoard& one) {
        one.selecteTintMaterial = tint;
        // The step gets a parent of its own, so that the steps made from it can be counted there.
        // Its mark is its first child, which the test later looks up by index.
        one.pitStopSteepObject = Element("Step", Element("Steps", boards)).Rect()->Host();
        Element("Mark", one.pitStopSteepObject).With<UiImage>();
    });
    board->InitPopup(4, false);
    SceneObject* steps = board->pitStopSteepObject->Parent();
    ASSERT_EQ(steps->ChildCount(), 4);
    const auto mark = [&](int step) { return steps->Child(step)->Child(0)->Get<UiImage>(); };
    board->ShowPopup();
    // Clicks count from 1 and steps from 0, so click 2 belongs to step 1.
    PitStopSpot::OnPitStopPlayerClick.Raise(1);
    EXPECT_EQ(mark(0)->material, tint);
    PitStopSpot::OnPitStopPlayerClick.Raise(2);
    // Only the latest mark wears the tint; the one before gets its plain look back but stays
    // visible.
    EXPECT_FALSE(mark(0)->material);
    EXPECT_EQ(mark(1)->material, tint);
    EXPECT_TRUE(mark(1)->Host()->IsActive());
    EXPECT_FALSE(mark(2)->Host()->IsActive());
    RunFor(3);
    // Two of four clicks fill half the bar, and the three seconds before give it time to get
    // there.
    EXPECT_NEAR(board->progressBar[0]->fill, 0.5f, 0.01f);
    EXPECT_TRUE(board->miniTutorialObjects[0]->IsActive());
    PitStopSpot::OnPitStopPlayerClick.Raise(4);
    EXPECT_FALSE(board->miniTutorialObjects[0]->IsActive());
    board->HidePopup();
    // The object stays active while the panel closes and is switched off only afterwards.
    EXPECT_TRUE(board->Host()->IsActive());
    RunFor(2);
    EXPECT_FALSE(board->Host()->IsActive());
}

TEST(PitStopBoard, HintsUntilTheScreenIsHeld) {
    const Boards boards({});
    PitStopBoard* board = PlaceBoard(boards, [](PitStopBoard&) {});
    board->InitPopup(0, true);
    board->ShowPopup();
    SceneObject* hint = board->miniTutorialObjects[0];
    PitStopSpot::OnPitStopPlayerHoldInput.Raise(0.3f);
    EXPECT_FALSE(hint->IsActive());
    // Letting go at 0.4 is too early, so the hint comes back. At 1 the hold is complete and it
    // stays away.
    PitStopSpot::OnPitStopPlayerReleaseInput.Raise(0.4f);
    EXPECT_TRUE(hint->IsActive());
    PitStopSpot::OnPitStopPlayerReleaseInput.Raise(1);
    EXPECT_FALSE(hint->IsActive());
}

TEST(PitStopBoard, TakesTheBannersPlace) {
    OpenSceneWithBridge(2, {.components = R"({"type": "BannerController", "boardsWithBanner": ["playMenu"]})"});
    TQPluginsBinding::Instance()->ShowInterstitialAd(false);  // no banner is shown before
    RunFor(5);
    const Screen screen;
    PitStopBoard* board = PlaceBoard(screen, [](PitStopBoard&) {});
    GameManager::Instance()->SetAttemptsCounter(2);
    BoardManager::Instance()->ShowBoard(BoardManager::Board::playMenu);
    const auto* banner = BannerController::Instance();
    EXPECT_TRUE(banner->BannerIsShown());
    board->ShowPopup();
    EXPECT_FALSE(banner->BannerIsShown());
    board->HidePopup();
    // The banner returns at once, without waiting for the panel to close.
    EXPECT_TRUE(banner->BannerIsShown());
}
