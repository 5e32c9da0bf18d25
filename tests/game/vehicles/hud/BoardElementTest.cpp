/*
 * Checks when a HUD element is shown, using the show flag of its GuiRectAnim as the answer. The
 * fixture opens a small economy, sets the count of ended runs and then builds the screen. Each
 * test places elements with their rules set and then changes boards, flags or events to see them
 * react.
 */
#include <gtest/gtest.h>

#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/services/bridge/DebugController.h"
#include "game/vehicles/car_2d/Car2DParameters.h"
#include "game/vehicles/hud/CommonBoardElement.h"
#include "tests/support/Boards.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

/// The play menu of a player who has ended two runs.
struct BoardElement : testing::Test {
    std::optional<Screen> screen;

    BoardElement() {
        SmallEconomy().Open();
        GameManager::Instance()->SetAttemptsEndCounter(2);
        screen.emplace();
    }
    // Gives the element two boards before set runs, so a rule can still replace them, and runs a
    // frame so that the element has decided by the time it is returned.
    CommonBoardElement* Place(const std::function<void(CommonBoardElement&)>& set) const {
        const Element place("Hint", *screen);
        place.Rect()->Host()->Add<GuiRectAnim>();
        auto* element = Placed<CommonBoardElement>(place, [&](CommonBoardElement& one) {
            one.showOnBoards = {Board::playMenu, Board::gamePlay};
            set(one);
        });
        RunFrames(1);
        return element;
    }
    static bool IsSeen(const CommonBoardElement* element) { return element->Get<GuiRectAnim>()->show; }
    static bool IsSeenOn(Board board, const CommonBoardElement* element) {
        BoardManager::Instance()->ShowBoard(board);
        return IsSeen(element);
    }
};

}  // namespace

TEST_F(BoardElement, FollowsItsRules) {
    // Two runs have ended, so a threshold of 2 is met and 3 is not. With showOnlyOnThisAttempts
    // the count must match, and 2 is not 1. Without useEndAttempts the ended runs don't count, and
    // none has been started here.
    const struct {
        const char* name;
        std::function<void(CommonBoardElement&)> set;
        bool isSeen;
    } cases[] = {
        {"no rule", [](auto&) {}, true},
        {"from the second run", [](auto& one) { one.showFromGameAttempts = 2; }, true},
        {"from the third run", [](auto& one) { one.showFromGameAttempts = 3; }, false},
        {"only after the first", [](auto& one) { one.showFromGameAttempts = 1, one.showOnlyOnThisAttempts = true; },
         false},
        {"counting started runs", [](auto& one) { one.showFromGameAttempts = 1, one.useEndAttempts = false; }, false},
        {"too poor for an upgrade", [](auto& one) { one.showWhenNoUpgrades = true; }, false},
    };
    for (const auto& rule : cases) EXPECT_EQ(IsSeen(Place(rule.set)), rule.isSeen) << rule.name;

    const auto offersUpgrades = [](auto& one) { one.showWhenNoUpgrades = true; };
    // showWhenNoUpgrades asks for two things: enough coins for an upgrade and no upgrade bought
    // yet. 5000 coins fulfil the first, and engine index 1 then breaks the second.
    SmallEconomy::Wallet().SetCoinsValue(5000);
    EXPECT_TRUE(IsSeen(Place(offersUpgrades)));
    SmallEconomy::Upgrades().SetEngineUpgradeIndex(1);
    EXPECT_FALSE(IsSeen(Place(offersUpgrades)));

    ProvideRemoteValues({});
    TQPluginsBinding::isInReview = true;
    EXPECT_TRUE(IsSeen(Place([](auto& one) { one.showFromGameAttempts = 3; })));
}

TEST_F(BoardElement, ComesAndGoesWithTheBoards) {
    const auto* element = Place([](auto& one) { one.ignoreBoardWaitForPM = true; });
    const auto* late = Place([](auto& one) { one.showFromGameAttempts = 3; });
    EXPECT_TRUE(IsSeen(element));
    EXPECT_TRUE(IsSeenOn(Board::waitForPM, element));
    EXPECT_FALSE(IsSeenOn(Board::settings, element));
    EXPECT_TRUE(IsSeenOn(Board::gamePlay, element));
    // gamePlay is among this element's boards, yet its run threshold still holds it back.
    EXPECT_FALSE(IsSeen(late));
    DebugController::SetDebugValue(DebugValueType::HUD_ENABLED, false);
    EXPECT_FALSE(IsSeenOn(Board::playMenu, element));
}

TEST_F(BoardElement, GivesWayToTheFortuneWheel) {
    const auto* element = Place([](auto& one) { one.hideWhenFortuneWheel = true; });
    // The flag changes before the event is raised, so a handler that reads it finds the new state.
    FortuneWheelPopup::IsShowed = true;
    FortuneWheelPopup::ShowEvent.Raise();
    EXPECT_FALSE(IsSeen(element));
    FortuneWheelPopup::IsShowed = false;
    FortuneWheelPopup::HideEvent.Raise();
    EXPECT_TRUE(IsSeen(element));
}

TEST_F(BoardElement, LeavesForGoodAfterAnUpgrade) {
    const auto* element = Place([](auto& one) { one.hideWithAnyUpgrade = true; });
    EXPECT_TRUE(IsSeen(element));
    Car2DParameters::BoostUpgradeEvent.Raise(1);
    EXPECT_FALSE(IsSeen(element));
    // gamePlay is on its list, but a change of board doesn't undo the hiding.
    EXPECT_FALSE(IsSeenOn(Board::gamePlay, element));
}
