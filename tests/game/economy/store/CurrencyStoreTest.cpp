/*
 * Checks the panel that gives coins and gems: what a reward is worth, how often it can be taken,
 * how the panel opens and closes, and which promoted apps pay for a visit. CurrencyPage() gives
 * the panel alone and StoreObjects() the larger store, and OnCanvas makes either a scene. Tests
 * with videos or remote settings open it with the bridge. Results are read from the wallet, from
 * visible objects and from the dots on buttons that count what can still be taken.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Journal.h"
#include "engine/outside/AdMediation.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/ScrollView.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/offers/PaidVisits.h"
#include "game/economy/store/ButtonCoinsForCP.h"
#include "game/economy/store/StoreTabs.h"
#include "game/services/promotion/DisplayAppController.h"
#include "sdk/foundation/localization/Label.h"
#include "tests/game/economy/store/StoreScene.h"
#include "tests/support/PromotedApps.h"

using namespace engine;
using enum DisplayAppEnumType;
using Board = BoardManager::Board;

namespace {

// Needs an open scene that holds the panel, since the pointer is followed without a check.
CoinsStorePanel& Panel() {
    return *CoinsStorePanel::Instance();
}
// FindObject passes over inactive objects, so a hidden object counts as not seen.
bool IsSeen(const char* object) {
    return FindObject(object) != nullptr;
}
std::string TextOf(const char* object) {
    return FindObject(object)->Get<UiText>()->Text();
}

}  // namespace

TEST(CurrencyStore, PaysByThePriceOfTheNextUpgrade) {
    OnCanvas(CurrencyPage()).Open();
    struct Case {
        float price;
        int coins, gems;
    };
    // The coins fit 1.5 times the price, cut down to hundreds or, for larger sums, to thousands:
    // 1234 gives 1851, then 1800, and 12345 gives 18517, then 18000. Cheap upgrades still pay 500
    // coins and 2 gems.
    for (const Case& c : {Case{100, 500, 2},
                          {1234, 1800, 2},
                          {6667, 10000, 2},
                          {12345, 18000, 2},
                          {37500, 56000, 2},
                          {52500, 78000, 4},
                          {100000, 150000, 7}}) {
        // A constant curve gives the next upgrade this price whatever its level.
        SmallEconomy::Upgrades().priceCurve = Curve::Constant(c.price);
        Panel().RefreshStore();
        EXPECT_EQ(Panel().RewardVideoValue(), c.coins) << c.price;
        EXPECT_EQ(Panel().GemsRewardVideoValue(), c.gems) << c.price;
    }
    Panel().ShowStore(CoinsStoreTypeEnum::Coins);
    EXPECT_EQ(TextOf("Coins"), "+150,000");

    // Without upgrades there is no price to go by, so the panel falls back to its lowest amounts.
    // The frame in between lets the object disappear.
    Destroy(&SmallEconomy::Upgrades());
    RunFrames(1);
    Panel().RefreshStore();
    EXPECT_EQ(Panel().RewardVideoValue(), 500) << "nothing to buy";
    EXPECT_EQ(Panel().GemsRewardVideoValue(), 2);
}

TEST(CurrencyStore, ThePackForMarketingBuildsIsTheThird) {
    OnCanvas(CurrencyPage()).Open();
    // No amounts are set yet, so the pack pays nothing and leaves a journal entry.
    Panel().AddRewardPack("coinsPack3");
    EXPECT_TRUE(Journal::Has("The currency store has no amount for this pack"));
    Panel().capacities = {10, 20, 70};
    // The 3 in the name counts from one, so it picks 70, the last of the three amounts.
    Panel().AddRewardPack("coinsPack3");
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 70u);
}

TEST(CurrencyStore, OneVideoPaysInEachScene) {
    OpenWithBridge(OnCanvas(CurrencyPage()));
    FindObject("Notice")->Get<Quorvane::UI::Label>()->SetFont(Font::BuiltIn());
    Panel().ShowStore(CoinsStoreTypeEnum::Coins);
    EXPECT_EQ(DotOn("Get coins"), "2");
    EXPECT_EQ(DotOn("Get gems"), "1");

    AdMediation::answers.rewards = false;
    PressButton("Coins video");
    RunFor(8);
    EXPECT_TRUE(IsSeen("Coins video")) << "cancelled, it can be taken again";
    AdMediation::answers.rewards = true;
    PressButton("Coins video");
    RunFor(8);
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 500u);
    EXPECT_EQ(TextOf("Notice"), "+500");
    EXPECT_FALSE(IsSeen("Coins video"));
    EXPECT_TRUE(IsSeen("Gems video"));
    // The dot has gone from 2 to 1, because the gems video can still be taken.
    EXPECT_EQ(DotOn("Get coins"), "1");
    // The reward is called directly, past the hidden button. The panel itself must refuse to pay
    // twice in one scene.
    Panel().RewardVideoCoinsSucces();
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 500u);

    // The limit lasts as long as the scene, so a reload makes the video available again.
    SmallEconomy::Reload();
    RunFor(1);
    EXPECT_TRUE(Panel().CanShowRewardVideo());
}

TEST(CurrencyStore, DeliveryEditionsKeepTheirCoinsElsewhere) {
    SmallEconomy economy = OnCanvas(CurrencyPage());
    economy.scene.edition = Edition37;
    economy.Open();
    // Gems still go to the wallet in this edition, and the game keeps running.
    Panel().RewardVideoGemsSucces();
    EXPECT_EQ(SmallEconomy::Wallet().GemsValue(), 2u);
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 1);
    Panel().RewardVideoCoinsSucces();
    RunFrames(1);
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 0u);
    // The coins haven't reached the wallet, and game time has been stopped instead.
    EXPECT_EQ(Clock::TimeScale(), 0);
}

TEST(CurrencyStore, IsAScreenOfItsOwnWithoutTheStore) {
    OnCanvas(CurrencyPage(R"(, "guiRectAnims": ["#Currency panel"])")).Open();
    BoardManager* boards = BoardManager::Instance();
    boards->ShowBoard(Board::resultPage);
    Panel().ShowStore(true, CoinsStoreTypeEnum::Coins);
    EXPECT_TRUE(IsSeen("Blocker"));
    // The store comes with a delay: at 0.4 seconds the old board still shows, at 0.6 the store has
    // replaced it. The blocker is there from the start.
    RunFor(0.4);
    EXPECT_EQ(boards->CurrentBoard(), Board::resultPage);
    RunFor(0.2);
    EXPECT_EQ(boards->CurrentBoard(), Board::coinsStore);
    Panel().CloseStore();
    EXPECT_EQ(boards->CurrentBoard(), Board::resultPage);
    EXPECT_FALSE(IsSeen("Blocker"));

    Panel().ShowStore(true, CoinsStoreTypeEnum::Coins);
    // Closing during the delay must also cancel the opening, or the store would appear a moment
    // later.
    Panel().CloseStore();
    RunFor(1);
    EXPECT_EQ(boards->CurrentBoard(), Board::resultPage) << "closed before it came";
}

TEST(CurrencyStore, OpensAtASection) {
    OnCanvas(StoreObjects()).Open();
    // The offset grows as the list is scrolled down, and 0 is its top.
    const auto top = [] { return FindObject("Currency panel")->Get<ScrollView>()->content->AnchorOffset().y; };
    PressButton("Get gems");
    RunFrames(2);
    // The list begins at 30; 250 lie between the middle of its first child and that of the gems, which is 200 high.
    EXPECT_EQ(top(), 30 + 350 - 100);
    // None names no section, so the list stays where it was.
    Panel().RefreshStore(CoinsStoreTypeEnum::None);
    EXPECT_EQ(top(), 280);
    Panel().RefreshStore(CoinsStoreTypeEnum::Bundles);
    EXPECT_EQ(top(), 0);
    // At a height of 900, too little list remains below the gems to bring them to the top. The
    // scroll stops at the end, which is position 0.
    FindObject("Currency panel")->Get<UiRect>()->SetSize({400, 900});
    Panel().RefreshStore(CoinsStoreTypeEnum::Gems);
    EXPECT_EQ(FindObject("Currency panel")->Get<ScrollView>()->VerticalPosition(), 0) << "the end of the list";
}

TEST(CurrencyStore, StaysAwayFromARun) {
    OnCanvas(CurrencyPage(R"(, "guiRectAnims": ["#Currency panel"])")).Open();
    BoardManager* boards = BoardManager::Instance();
    boards->ShowBoard(Board::playMenu);
    // The wallet is empty both times and HasCoins says so. During a run it must not bring up the
    // store as well.
    GameManager::inGameplay = true;
    EXPECT_FALSE(SmallEconomy::Wallet().HasCoins(100, true, true));
    RunFor(1);
    EXPECT_EQ(boards->CurrentBoard(), Board::playMenu);
    GameManager::inGameplay = false;
    EXPECT_FALSE(SmallEconomy::Wallet().HasCoins(100, true, true));
    RunFor(1);
    EXPECT_EQ(boards->CurrentBoard(), Board::coinsStore);
}

TEST(CurrencyStore, OpensAPageThatHasNeverBeenThere) {
    // The page is hidden until its tab opens, so the button has to reach it through the tabs. The
    // unused tab places are null and have to be tolerated.
    OnCanvas(R"({"name": "Get gems", "components": [{"type": "Button"}, {"type": "ButtonOpenGemsStore"}]},
        {"name": "Store", "components": [{"type": "StoreTabs", "storeTabs": [null, null, null, "#Tab"]}]},
        {"name": "Tab", "components": [{"type": "StoreTabButton", "storeTabType": "Currency",
            "panelContaigner": "#Page"}]},
        {"name": "Page", "components": [{"type": "GuiRectAnim"}, {"type": "CoinsStorePanel"}]})")
        .Open();
    EXPECT_FALSE(IsSeen("Page"));
    PressButton("Get gems");
    EXPECT_TRUE(IsSeen("Page"));
}

// With no currency store in the scene, the button hides itself.
TEST(CurrencyStore, ButtonsThatOpenItNeedIt) {
    OnCanvas(R"({"name": "Tickets", "components": [{"type": "ButtonOpenTicketsStore"}]})").Open();
    EXPECT_FALSE(IsSeen("Tickets"));
}

namespace {

/// What is seen of the offers, by their order in the list: "05 04! ", with a mark when paid.
std::string AppsInSight() {
    std::string seen;
    for (const SceneObject* object : FindObject("Apps")->Children()) {
        const auto* button = object->Get<ButtonCoinsForCP>();
        // Skips children that aren't offers and offers that are hidden.
        if (!button || !object->IsActiveSelf()) continue;
        // Drops the eight letters of "PromoApp", so "PromoApp05" becomes "05".
        seen += button->appNameTxt.front()->Text().substr(8);
        seen += object->Find("Installed")->IsActiveSelf() ? "! " : " ";
    }
    return seen;
}

void OpenWithApps(const std::string& isDisabled) {
    ProvidePromotedApps({"PromoApp03", "PromoApp04", "PromoApp05", "PromoApp06", "PromoApp07"});
    // The order repeats an app, mixes upper and lower case, and has entries that match no app. The
    // list must still show 05 and 04 once each.
    OpenWithBridge(OnCanvas(StoreObjects()),
                   {{"_GAME_CROSSPROMO_DISABLED", isDisabled},
                    {"_GAME_CROSSPROMO_ORDER", ";PromoApp05;promoapp04;PromoApp03;PROMOAPP05;NONE;Chess;"}});
    Panel().ShowStore(CoinsStoreTypeEnum::CrossPromo);
}

}  // namespace

TEST(CurrencyStore, PaysForTheFirstVisitOfAnotherApp) {
    OpenWithApps("false");
    EXPECT_EQ(AppsInSight(), "05 04 ") << "not the one that unlocks a vehicle";
    EXPECT_EQ(FindObject("Apps")->Child(1)->Find("Icon")->Get<AnimatedObject>()->DeltaStartTime(), 0);
    EXPECT_FLOAT_EQ(FindObject("Apps")->Child(2)->Find("Icon")->Get<AnimatedObject>()->DeltaStartTime(), 0.2f);
    // Two of these eight are the visits that can still be paid. With promotion switched off, as in
    // the last test, the dot shows 6.
    EXPECT_EQ(DotOn("Open"), "8");

    // Taps the offer at a place, then reports an app as shown, which need not be the same one.
    // Returns the coins in the wallet afterwards.
    const auto visit = [](int place, DisplayAppEnumType app) {
        FindObject("Apps")->Child(place)->Get<Button>()->clicked.Raise();
        DisplayAppController::AppDisplayedEvent.Raise(app);
        return SmallEconomy::Wallet().CoinsValue();
    };
    DisplayAppController::AppDisplayedEvent.Raise(PromoApp04);
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 0u) << "not opened from here";
    // The tap was on 05, but the page of 04 was shown, so 04 is the one paid and marked.
    EXPECT_EQ(visit(1, PromoApp04), 500u) << "another tap came before its page";
    // The same app shown again adds nothing.
    EXPECT_EQ(visit(2, PromoApp04), 500u);
    EXPECT_EQ(AppsInSight(), "05 04! ");
    EXPECT_EQ(DotOn("Open"), "7");
    // The paid visit is stored under the app's number, so it is still known after the reload.
    EXPECT_EQ(SettingsStore::GetInt("cscpunl_4"), 1);

    SmallEconomy::Reload();
    RunFor(1);
    Panel().ShowStore(CoinsStoreTypeEnum::CrossPromo);
    // The paid app moves to the end, and 06 comes in although the configured order doesn't name
    // it.
    EXPECT_EQ(AppsInSight(), "05 06 04! ");
    // A visit paid elsewhere marks the offer at once, without a reload and without moving it.
    PaidVisits::Add(PromoApp06);
    EXPECT_EQ(AppsInSight(), "05 06! 04! ") << "paid on the page with more games";
}

TEST(CurrencyStore, PromotesNoAppsWhenSwitchedOff) {
    OpenWithApps("true");
    EXPECT_EQ(AppsInSight(), "");
    EXPECT_EQ(DotOn("Open"), "6");
}
