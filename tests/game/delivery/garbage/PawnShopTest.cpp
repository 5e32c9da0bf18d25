/*
 * Collects finds in a pawn shop, sells them through the buttons of its list and checks rows,
 * banner, badge and game time. Shop builds the panel, a wallet and a single template row, from
 * which the controller makes a row for each usable item definition. RegisterCollectedItem raises
 * the count of an item, and a click on its row sells one piece into the wallet. Opening the panel
 * halts the clock, which has to return to its earlier scale afterwards.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/garbage/PawnShopController.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "tests/game/delivery/garbage/TrashItems.h"
#include "tests/support/Boards.h"

using namespace engine;

namespace {

/// A shop that buys clocks for 40 and vases for 30, with its panel and a wallet.
struct Shop {
    // The order of the members counts: the list is created on the screen, and the template row on
    // the list.
    Screen screen;
    TrainGameManager* game = SceneObject::Create("Game")->Add<TrainGameManager>();
    TrainCoinsManager* wallet = SceneObject::Create("Wallet")->Add<TrainCoinsManager>();
    SceneObject* list = Element("List", screen);
    PawnShopController* shop;

    explicit Shop(std::vector<std::string> ids = {"Clock", "Vase"}) {
        shop = Placed<PawnShopController>(SceneObject::Create("Shop"), [&](PawnShopController& one) {
            one.panelRoot = Element("Panel", screen).With<GuiRectAnim>();
            one.foundBannerRoot = Element("Banner", screen).With<GuiRectAnim>();
            one.unsoldCountText = Element("Badge", screen).With<UiText>();
            for (const std::string& id : ids) one.itemDefinitions.push_back({.itemId = id, .displayName = "Old " + id});
            // Only the first definition gets a price of its own; the others keep the default.
            one.itemDefinitions[0].sellValue = 40;
            // One view is enough, because the controller replaces it with a row for each
            // definition.
            one.itemViews = {Template()};
        });
        // Gives the shop a frame to start up before a test uses its rows.
        RunFrames(1);
    }
    PawnShopController::PawnShopItemView Template() const {
        Element row("Row", list);
        Element texts("Texts", row);
        PawnShopController::PawnShopItemView view;
        view.nameText = Element("Name", texts).With<UiText>();
        view.valueText = Element("Value", texts).With<UiText>();
        view.countText = Element("Count", texts).With<UiText>();
        view.foundObject = Element("SoldOut", row).Rect()->Host();
        view.notFoundObject = Element("Unknown", row).Rect()->Host();
        view.sellButton = Element("Sell", row).With<Button>();
        return view;
    }
    const PawnShopController::PawnShopItemView& Row(size_t i) const { return shop->itemViews.at(i); }
};

}  // namespace

TEST(PawnShop, SellsFindsOneByOne) {
    Shop world;
    ASSERT_EQ(world.shop->itemViews.size(), 2u);
    EXPECT_TRUE(world.Row(1).notFoundObject->IsActiveSelf());
    auto* trash = AddTrash("A", {}, "Clock");
    world.shop->RegisterCollectedItem(trash);
    // The same object counts twice, since finds are counted by their id and not by the object.
    world.shop->RegisterCollectedItem(trash);
    // A reference into the vector of views: it stays valid as long as the shop does not rebuild
    // its rows.
    const auto& row = world.Row(0);
    EXPECT_EQ(row.nameText->Text(), "Old Clock");
    EXPECT_EQ(row.valueText->Text(), "VALUE: $40");
    EXPECT_EQ(row.countText->Text(), "x2");
    EXPECT_EQ(world.shop->unsoldCountText->Text(), "2");

    row.sellButton->clicked.Raise();
    // The number is shown from two pieces on; a single one has no label but can still be sold.
    EXPECT_EQ(row.countText->Text(), "");
    EXPECT_TRUE(row.sellButton->Host()->IsActiveSelf());
    // The first click sells the last clock and the second finds nothing, so the wallet ends at 2 *
    // 40 = 80.
    for (int i = 0; i < 2; ++i) row.sellButton->clicked.Raise();
    EXPECT_EQ(world.wallet->GetCoins(), 80) << "nothing is left for the third time";
    EXPECT_FALSE(row.sellButton->Host()->IsActiveSelf());
    EXPECT_FALSE(row.valueText->Host()->IsActiveSelf());
    // Sold out is not the same as unknown: the clock row changes to its own sign, while the vase
    // keeps the one for items not yet found.
    EXPECT_TRUE(row.foundObject->IsActiveSelf());
    EXPECT_TRUE(world.Row(1).notFoundObject->IsActiveSelf());

    world.shop->RegisterCollectedItem(trash);
    Destroy(world.wallet->Host());
    RunFrames(1);
    // Without a wallet the sale must not happen at all, or the item would be lost without payment.
    world.shop->SellItem("Clock");
    EXPECT_EQ(world.shop->GetOwnedCount("Clock"), 1) << "nobody can be paid";
}

TEST(PawnShop, RowsFollowTheCatalogue) {
    // The definition with an empty id gets no row, so three definitions give two views.
    Shop world({"", "Clock", "Vase"});
    ASSERT_EQ(world.shop->itemViews.size(), 2u);
    // The template stays in the list as its first child. The rows therefore lie one place further
    // than their views: view 1 is child 2.
    EXPECT_EQ(world.list->Child(0)->name.Text(), "Row");
    EXPECT_EQ(world.list->Child(1)->name.Text(), "Row_Clock");
    EXPECT_EQ(world.list->Child(2)->name.Text(), "Row_Vase");
    EXPECT_TRUE(world.Row(1).nameText->Host()->IsBelow(world.list->Child(2)));
}

TEST(PawnShop, BannerComesOnceForEachKind) {
    Shop world;
    auto* trash = AddTrash("A", {}, "Clock");
    world.shop->ShowFoundBanner(trash);
    EXPECT_TRUE(world.shop->foundBannerRoot->show);
    // The banner closes by itself within this time.
    RunFor(1.7);
    EXPECT_FALSE(world.shop->foundBannerRoot->show);
    // The clock was announced before, so the second call shows nothing, even though the shop has
    // not registered a single piece.
    world.shop->ShowFoundBanner(trash);
    EXPECT_FALSE(world.shop->foundBannerRoot->show);
}

TEST(PawnShop, PanelGivesBackTheTimeScale) {
    Shop world;
    Clock::SetTimeScale(0.5f);
    RunFrames(1);
    world.shop->ShowPanel();
    RunFrames(1);
    // Opening an open panel must not remember the halted clock, or closing would bring back 0
    // instead of 0.5.
    world.shop->ShowPanel();
    EXPECT_EQ(Clock::TimeScale(), 0);
    world.shop->TogglePanel();
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 0.5f);

    auto* other = Element("Other board", world.screen).With<GuiRectAnim>();
    DrivingBoard::Open(other);
    RunFrames(1);
    // The shop opens while another board already holds the clock at 0. When that board closes
    // first, the shop alone has to keep the game halted.
    world.shop->ShowPanel();
    DrivingBoard::Close(other);
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 0);
    world.shop->HidePanel();
    RunFrames(1);
    // The scale to return to is the one from before both boards, not the 0 found when the shop
    // opened.
    EXPECT_EQ(Clock::TimeScale(), 0.5f) << "whatever was open when the shop opened";
}
