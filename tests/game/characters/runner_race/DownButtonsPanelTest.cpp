#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/ui/Button.h"
#include "game/characters/runner_race/DownButtonsPanel.h"
#include "tests/support/Boards.h"
#include "tests/support/MainScene.h"
#include "tests/support/SilentGame.h"

using namespace engine;

namespace {

using Board = BoardManager::Board;

/// Buttons 200 apart, with one badge and one highlight each.
struct Bar {
    Boards boards{{Board::playMenu, Board::coinsStore, Board::levelSelect, Board::settings}};
    std::vector<Button*> buttons;
    DownButtonsPanel* panel;

    explicit Bar(int attempts, int count = 5) {
        SilentGame()->SetAttemptsCounter(attempts);
        SceneObject* parent = Element("Buttons", boards).Size(1000, 100);
        for (int i = 0; i < count; ++i)
            buttons.push_back(Element("Button", parent).At(200.0f * float(i - 2), 0).Size(150, 100).With<Button>());
        panel = Placed<DownButtonsPanel>(Element("Bar", boards).Rect()->Host(), [&](DownButtonsPanel& bar) {
            bar.buttonParent = parent;
            bar.buttonHighlights = Marks();
            bar.buttonNotificationsOncePerSession = Marks();
            bar.additionalPlayButton = SceneObject::Create("Play");
            bar.downPanelVerticalIndicator = Element("Mark", boards).Size(0, 0).Rect();
            bar.downPanelVerticalIndicatorMoveSize = {40, 20};
        });
    }
    static std::vector<Ref<SceneObject>> Marks() {
        std::vector<Ref<SceneObject>> marks;
        for (int i = 0; i < 5; ++i) marks.emplace_back(SceneObject::Create("Mark"));
        return marks;
    }
    /// One letter for each mark: on or off.
    static std::string Seen(const std::vector<Ref<SceneObject>>& marks) {
        std::string seen;
        for (SceneObject* mark : marks) seen += mark->IsActive() ? 'x' : '.';
        return seen;
    }
};

}  // namespace

TEST(BottomBar, ShowsNewsUntilAButtonIsPressed) {
    {
        Bar quiet(20);
        EXPECT_EQ(Bar::Seen(quiet.panel->buttonNotificationsOncePerSession), ".....");
    }
    World::StartAfresh();
    Bar bar(21, 4);
    EXPECT_EQ(Bar::Seen(bar.panel->buttonNotificationsOncePerSession), "xxxxx");
    EXPECT_TRUE(Journal::Has("Znaleziono tylko 4 przycisków, ale przypisano 5 eventów."));
    int presses = 0;
    bar.panel->buttonEvents[3].Subscribe([&] { ++presses; });
    bar.buttons[3]->clicked.Raise();
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(Bar::Seen(bar.panel->buttonNotificationsOncePerSession), "xxx.x");
}

TEST(BottomBar, FollowsTheBoards) {
    Bar bar(20);
    SceneObject* play = bar.panel->additionalPlayButton;
    play->SetActive(false);
    EXPECT_EQ(Bar::Seen(bar.panel->buttonHighlights), ".....");
    bar.boards.manager->ShowBoard(Board::playMenu);
    EXPECT_EQ(Bar::Seen(bar.panel->buttonHighlights), "..x..");
    RunFor(0.15);
    EXPECT_TRUE(play->IsActive());

    bar.boards.manager->ShowBoard(Board::levelSelect);
    EXPECT_FALSE(play->IsActive());
    bar.boards.manager->ShowBoard(Board::playMenu);
    RunFrames(2);
    bar.panel->ShowCoinsStore();
    RunFor(0.2);
    EXPECT_FALSE(play->IsActive());
    bar.boards.manager->ShowBoard(Board::settings);
    EXPECT_EQ(Bar::Seen(bar.panel->buttonHighlights), "x....");
}

TEST(BottomBar, ItsMarkTravelsSmallAndRestsUnderTheButton) {
    Bar bar(20);
    const UiRect* mark = bar.panel->downPanelVerticalIndicator;
    RunFrames(2);
    bar.boards.manager->ShowBoard(Board::levelSelect);
    RunFor(0.2);
    EXPECT_LT(mark->Width(), 41);
    EXPECT_GT(mark->AnchorOffset().x, 0);
    RunFor(3);
    EXPECT_NEAR(mark->AnchorOffset().x, 400, 1);
    EXPECT_NEAR(mark->Width(), 150, 1);
    EXPECT_NEAR(mark->Height(), 64, 1);
}

TEST(BottomBar, ItsActionsAreWiredInTheScene) {
    MainScene::ProvideScene("Menu", R"({"name": "Door"}, {"name": "Bar", "components": [{"type": "DownButtonsPanel",
        "buttonEvents": [[], [], [{"on": "#Door", "call": "SetActive", "with": false}], [], []]}]})");
    Scenes::Load("Menu");
    RunFrames(2);
    ASSERT_TRUE(FindObject("Door"));
    FindFirst<DownButtonsPanel>()->InvokeButtonRACE();
    EXPECT_FALSE(FindObject("Door"));
}
