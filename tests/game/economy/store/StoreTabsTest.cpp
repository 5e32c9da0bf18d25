/*
 * Checks which page the store opens, which board it leads back to, how it delays a page, what
 * number its button shows and how it guides a newcomer. The tests act through buttons, boards and
 * direct calls, then look at the events raised and at which named objects can be found. StoreTabs
 * and BoardManager are reached through Instance(), and the store is fetched again after a reload
 * because the old pointer belongs to the scene before it.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/economy/store/StoreTabButton.h"
#include "game/economy/store/StoreTabs.h"
#include "tests/game/economy/store/StoreScene.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {

/// What the store tells of itself: "+Vehicle -Vehicle ".
struct StoreEvents {
    std::string seen;

    // The handler holds a pointer to this object, so a copy would not receive events; they would
    // still go to the first one.
    StoreEvents() {
        StoreTabs::ShowHideEvent.Subscribe(
            [this](StoreTabEnum tab, bool isShown) { seen += (isShown ? "+" : "-") + NameOf(tab) + " "; });
    }
    // Empties the record while returning it, so each expectation sees only what happened since the
    // one before.
    std::string Take() { return std::exchange(seen, ""); }
};

Board Current() {
    return BoardManager::Instance()->CurrentBoard();
}
// A panel also counts as unseen when only its parent is hidden: "Vehicle panel" has no flag of its
// own, but its page starts inactive.
bool IsPanelSeen(const char* panel) {
    return FindObject(panel) != nullptr;
}

}  // namespace

TEST(StoreTabs, OpensWhereThePlayerLeftItAndLeadsBack) {
    OnCanvas(StoreObjects()).Open();
    StoreEvents events;
    StoreTabs* store = StoreTabs::Instance();
    EXPECT_FALSE(IsPanelSeen("Vehicle panel"));

    PressButton("Open");
    EXPECT_EQ(events.Take(), "+Vehicle ");
    EXPECT_EQ(Current(), Board::coinsStore);
    EXPECT_TRUE(IsPanelSeen("Vehicle panel"));
    EXPECT_FALSE(IsPanelSeen("Currency panel"));
    FindObject("Currency tab")->Get<StoreTabButton>()->Clicked();
    RunFor(3);
    EXPECT_FALSE(IsPanelSeen("Vehicle panel"));
    EXPECT_TRUE(IsPanelSeen("Currency panel"));
    store->HideStoreTab();
    // Changing the tab reports just the new page; there is no "-Vehicle " for the one that made
    // room.
    EXPECT_EQ(events.Take(), "+Currency -Currency ");
    EXPECT_EQ(Current(), Board::playMenu);

    // Starting from another board than the play menu shows that hiding the store leads back to
    // where it was opened.
    BoardManager::Instance()->ShowBoard(Board::resultPage);
    store->ShowStoreTab();
    store->HideStoreTab();
    EXPECT_EQ(events.Take(), "-Currency ") << "the page had stayed";
    EXPECT_EQ(Current(), Board::resultPage);

    SmallEconomy::Reload();
    // The tab shown last outlives the reload, so asking for the vehicle board brings up the
    // currency page on the store's board. Hiding it then leads to the play menu, not to the board
    // that was asked for.
    BoardManager::Instance()->ShowBoard(Board::carSelect);
    EXPECT_EQ(events.Take(), "+Currency ");
    EXPECT_EQ(Current(), Board::coinsStore);
    StoreTabs::Instance()->HideStoreTab();
    EXPECT_EQ(Current(), Board::playMenu);
    PressButton("Open");
    BoardManager::Instance()->ShowBoard(Board::playMenu);
    EXPECT_FALSE(StoreTabs::Instance()->CloseStoreTab(true)) << "closed with its board";
}

TEST(StoreTabs, InEdition42EachBoardHasItsPage) {
    SmallEconomy economy = OnCanvas(StoreObjects());
    economy.scene.edition = Edition42;
    economy.Open();
    StoreEvents events;
    StoreTabs::Instance()->ShowStoreTab(StoreTabEnum::Character, CoinsStoreTypeEnum::None, 0);
    EXPECT_EQ(events.Take(), "+Character ");
    // The character page was shown last, yet this board brings up the vehicles. Without this
    // edition the same call opens the last tab, as the test above shows.
    BoardManager::Instance()->ShowBoard(Board::carSelect);
    EXPECT_EQ(events.Take(), "+Vehicle ");
}

TEST(StoreTabs, ADelayedPageBlocksInputUntilItComes) {
    OnCanvas(StoreObjects()).Open();
    StoreTabs* store = StoreTabs::Instance();
    // A delay of 0.01 seconds counts as none: the page is there at once and nothing blocks the
    // input.
    store->ShowStoreTab(StoreTabEnum::Vehicle, CoinsStoreTypeEnum::None, 0.01f);
    EXPECT_TRUE(IsPanelSeen("Vehicle panel"));
    EXPECT_FALSE(IsPanelSeen("Delay"));
    // With half a second the blocker appears immediately and the page only later; after 0.6
    // seconds they have changed places.
    store->ShowStoreTab(StoreTabEnum::Currency, CoinsStoreTypeEnum::None, 0.5f);
    EXPECT_TRUE(IsPanelSeen("Delay"));
    EXPECT_FALSE(IsPanelSeen("Currency panel"));
    RunFor(0.6);
    EXPECT_FALSE(IsPanelSeen("Delay"));
    EXPECT_TRUE(IsPanelSeen("Currency panel"));
    store->ShowStoreTab(StoreTabEnum::Vehicle, CoinsStoreTypeEnum::None, 0.5f);
    store->HideStoreTab();
    EXPECT_FALSE(IsPanelSeen("Delay")) << "nobody would take it away later";
}

TEST(StoreTabs, DotsTellHowManyOffersWait) {
    OnCanvas(StoreObjects()).Open();
    RunFrames(5);
    EXPECT_EQ(DotOn("Open"), "6") << "four vehicles, coins and gems";
    SmallEconomy::Roster().UnlockCarManually(SmallEconomy::ForGems1, false);
    SmallEconomy::Wallet().AddCoins(1, true, false);
    // No frame runs between the changes and this check, so the number has to be brought up to date
    // within those calls.
    EXPECT_EQ(DotOn("Open"), "5");

    World::StartAfresh();
    // The currency page starts active this time, and the count must come out the same.
    OnCanvas(StoreObjects("", true)).Open();
    RunFrames(5);
    EXPECT_EQ(DotOn("Open"), "6") << "the page was hidden before it created its buttons";
}

namespace {

// Begins with a comma because it is appended to the fields of StoreTabs. Only the first step names
// a tab and a helper index.
constexpr const char* TwoSteps = R"(, "tutorialSteeps": [
    {"storeTutorialTab": "Vehicle", "storeTutorialHelperIndex": 3, "tutorialObjects": ["#Hint 1"]},
    {"tutorialObjects": ["#Hint 2"], "hideOnTutorial": ["#Open"]}])";

// The helper lists the indices 2 and 3, so its pointer appears with the first step, which carries
// 3, and goes when the second begins. The helper's own object is inactive and must work all the
// same.
SmallEconomy WithTutorial() {
    return OnCanvas(StoreObjects(TwoSteps) + R"(, {"name": "Hint 1"}, {"name": "Hint 2"}, {"name": "Helper",
        "active": false, "components": [{"type": "StoreTabsTutorialHelper", "storeTutorialHelperIndex": [2, 3],
        "tutorialObjects": ["#Pointer"]}]}, {"name": "Pointer", "active": false})");
}

}  // namespace

TEST(StoreTabs, ShowsANewcomerAroundOnce) {
    SettingsStore::SetInt("attemptsCounter", 1);  // the first run has no menu
    OpenWithBridge(WithTutorial());
    EXPECT_TRUE(StoreTabs::IsAnyTutorialShownOrTrying());
    EXPECT_TRUE(IsPanelSeen("Hint 1"));
    EXPECT_TRUE(IsPanelSeen("Pointer"));
    StoreTabs::Instance()->NextTutorialSteep();
    RunFor(0.1);
    EXPECT_FALSE(IsPanelSeen("Hint 1"));
    EXPECT_FALSE(IsPanelSeen("Pointer"));
    EXPECT_TRUE(IsPanelSeen("Hint 2"));
    EXPECT_FALSE(IsPanelSeen("Open"));

    // The reload comes in the middle of the second step. That step is not resumed, and the button
    // it had hidden is back.
    SmallEconomy::Reload();
    RunFor(1);
    EXPECT_FALSE(StoreTabs::IsAnyTutorialShownOrTrying()) << "interrupted, but seen";
    EXPECT_FALSE(IsPanelSeen("Hint 2"));
    EXPECT_TRUE(IsPanelSeen("Open"));
}

TEST(StoreTabs, ANewcomerWhoPlaysIsLeftAlone) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}}, 2);
    OpenSceneWithBridge(0.1, WithTutorial().Scene());
    GameManager::Instance()->StartGameplay();
    RunFor(4);
    EXPECT_FALSE(StoreTabs::IsAnyTutorialShownOrTrying());
    // Starting to play early must not count as having seen the tutorial.
    EXPECT_FALSE(StoreTabs::Instance()->TutorialWasShown());
}
