/*
 * Checks the list of vehicles: which cards it holds and in what order, how a card shows and
 * changes the state of its vehicle, and where the list scrolls. WithStore describes one card, and
 * the panel makes the rest from it, one for each entry of the roster. Because all cards carry the
 * same inner names, the helpers go through Card(id) and search below it. Showing the carSelect
 * board brings the cards up to date, so several tests switch boards before they look.
 */
#include <gmock/gmock.h>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiText.h"
#include "game/economy/vehicle_store/CarSelectButton.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;
using namespace UI::CarSelect;
using Board = BoardManager::Board;

namespace {

NewCarCounterManager& Roster() {
    return SmallEconomy::Roster();
}

// The card's parts are bare objects that only need to be switched on and off. The "Soon" tile
// stands outside the list, so it is no child that Order would come across.
SmallEconomy WithStore() {
    SmallEconomy economy;
    economy.objects = R"({"name": "Store", "components": [{"type": "CarSelectPanel",
        "originButton": "#Card", "comingSoonTrans": "#Soon"}, {"type": "ScrollView", "content": "#Cards"}],
        "rect": {"size": [400, 400]}, "children": [{"name": "Soon"},
        {"name": "Cards", "rect": {"size": [400, 2000]}, "components": [{"type": "ListLayout"}], "children": [
        {"name": "Card", "components": [{"type": "UiRect"}, {"type": "Button"}, {"type": "CarSelectButton",
            "button": "#Card", "title": "#Title", "gemsPrices": ["#Price"], "gemsObjects": ["#Price"],
            "lockedGemsContent": "#Gems", "lockedContent": "#Locked", "unlockedContent": "#Open",
            "temporaryLockedContent": "#Try", "temporaryUnlockedContent": "#Tried", "videoCountTxt": "#Videos"}],
         "children": [{"name": "Title", "components": [{"type": "UiText"}]},
            {"name": "Price", "components": [{"type": "UiText"}]}, {"name": "Videos", "components": [{"type": "UiText"}]},
            {"name": "Gems"}, {"name": "Locked"}, {"name": "Open"}, {"name": "Try"}, {"name": "Tried"}]}]}]},
        {"name": "Hider", "components": [{"type": "CarSelectButtonHider", "consent": ["#Hint"]}]}, {"name": "Hint"})";
    return economy;
}

// Searches hidden cards as well, since some are not offered at the moment. A missing card throws,
// so the test fails with a reason instead of using a null pointer.
CarSelectButton& Card(int carID) {
    for (auto* card : FindAll<CarSelectButton>(Inactive::Include))
        if (card->Index() == carID) return *card;
    throw std::out_of_range("no card");
}
/// The last letters of the names on the list.
std::string Order() {
    // Works because the names in the tests end in different letters: "CarA" gives "A". Each child
    // of the list has to be a card.
    std::string order;
    for (SceneObject* object : FindObject("Cards")->Children())
        order += object->Get<CarSelectButton>()->carSettings()->name.back();
    return order;
}
/// What is shown of the ways to get and to use the entry.
std::string Face(int carID) {
    // The parts are listed in a fixed order with a space behind each, so the expected text ends in
    // a space too. Only a part's own flag counts, not whether the card is visible.
    std::string shown;
    for (const char* part : {"Gems", "Locked", "Open", "Try", "Tried"})
        if (Card(carID).Host()->Find(part)->IsActiveSelf()) shown += std::string(part) + " ";
    return shown;
}

}  // namespace

TEST(CarSelectPanel, HasACardForEachEntryInItsOrder) {
    WithStore().Open();
    EXPECT_EQ(Order(), "HGEFABCD");
    // Titles are numbered separately for each kind: the first vehicle for gems is "CAR: 1"
    // although CarB is already "CAR: 2", and the rare ones begin at 1 again.
    EXPECT_EQ(Card(SmallEconomy::CarB).title->Text(), "CAR: 2");
    EXPECT_EQ(Card(SmallEconomy::ForGems1).title->Text(), "CAR: 1");
    EXPECT_EQ(Card(SmallEconomy::ForApp).title->Text(), "RARE: 1");
    EXPECT_EQ(CarSelectPanel::Instance()->GetAvailableCount(), 4);
    EXPECT_EQ(CarSelectPanel::Instance()->EnabledCarButtons, 8);
}

TEST(CarSelectPanel, PutsTheNextPromotedAppFirst) {
    SmallEconomy economy = WithStore();
    // PromoApp02 comes first in the order, so CarE leads the list. CarF belongs to the same app
    // but doesn't follow directly; it gets its own place behind CarC.
    economy.roster = R"("crossPromoOrder": ["PromoApp02", "PromoApp01"], "carParameters": [{"name": "CarA"},
        {"name": "CarB", "isUnlockedByGems": true}, {"name": "CarC", "socialType": "TWITTER"},
        {"name": "CarD", "crossPromoType": "PromoApp01"}, {"name": "CarE", "crossPromoType": "PromoApp02"},
        {"name": "CarF", "crossPromoType": "PromoApp02"}])";
    economy.Open();
    EXPECT_EQ(Order(), "ECFDBA") << "two vehicles for one app keep a place each";
    // This marks CarE, index 4 when counting from 0. It gives up the first place to CarF and moves
    // behind CarD.
    SettingsStore::SetInt("cu4", 1);
    SmallEconomy::Reload();
    EXPECT_EQ(Order(), "FCDEBA");
}

TEST(CarSelectPanel, OnlySpecialVehiclesStandBesideAForcedOne) {
    SmallEconomy economy = WithStore();
    // The level prescribes CarC, so the cards of the normal vehicles disappear and two special
    // ones remain.
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarC"})";
    economy.Open();
    EXPECT_EQ(Order(), "HG");
    EXPECT_EQ(CarSelectPanel::Instance()->EnabledCarButtons, 2);
    EXPECT_TRUE(FindObject("Hint"));

    // The same economy is opened again with its level unchanged, but the roster now has no special
    // vehicles. The list is empty, and the hint goes with it.
    World::StartAfresh();
    economy.roster = R"("carParameters": [{"name": "CarA"}, {"name": "CarC"}])";
    economy.Open();
    EXPECT_EQ(Order(), "");
    EXPECT_FALSE(FindObject("Hint"));
}

TEST(CarSelectPanel, ATileBelowTheLastCardTellsOfMoreToCome) {
    WithStore().Open();
    BoardManager::Instance()->ShowBoard(Board::carSelect);  // hides cards that are not offered now
    // The frame lets the layout place the cards before their positions are compared.
    RunFrames(1);
    // CarD is the last card of the list. Positions grow upwards, so 330 less means below it.
    EXPECT_FLOAT_EQ(FindObject("Soon")->LocalPosition().y, Card(SmallEconomy::CarD).Host()->LocalPosition().y - 330);
}

TEST(CarSelectPanel, ReviewersSeeNoVehicleThatTheyWouldLose) {
    WithStore().Open();
    TQPluginsBinding::isInReview = true;
    // Goes to the play menu first so that the vehicle board is really entered again and the cards
    // are renewed.
    const auto isShown = [] {
        BoardManager::Instance()->ShowBoard(Board::playMenu);
        BoardManager::Instance()->ShowBoard(Board::carSelect);
        return Card(SmallEconomy::ForVisit).Host()->IsActive();
    };
    EXPECT_FALSE(isShown());
    Roster().UnlockCarManually(SmallEconomy::ForVisit, false);
    EXPECT_TRUE(isShown());
}

TEST(CarSelectPanel, SellsVehiclesForGems) {
    WithStore().Open();
    BoardManager::Instance()->ShowBoard(Board::carSelect);
    CarSelectButton& card = Card(SmallEconomy::ForGems2);
    EXPECT_EQ(Face(SmallEconomy::ForGems2), "Gems Locked ");
    EXPECT_EQ(card.gemsPrices.front()->Text(), "50");
    // One gem short of the price of 50: the purchase must be refused and take nothing. With 2 more
    // it succeeds and leaves 49 + 2 - 50 = 1.
    SmallEconomy::Wallet().AddGems(49, true, false);
    card.BuyCarByGems();
    EXPECT_FALSE(Roster().IsCarUnlocked(SmallEconomy::ForGems2));
    SmallEconomy::Wallet().AddGems(2, true, false);
    card.BuyCarByGems();
    EXPECT_EQ(SmallEconomy::Wallet().GemsValue(), 1u);
    EXPECT_EQ(Face(SmallEconomy::ForGems2), "Open ");
    // Buying also selects the vehicle, and loading it takes a few frames.
    RunFrames(5);
    EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::ForGems2);
    EXPECT_TRUE(Roster().IsCarLoaded);
}

TEST(CarSelectPanel, ACardFollowsItsVehicle) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge(2, WithStore().Scene());
    BoardManager::Instance()->ShowBoard(Board::carSelect);
    EXPECT_EQ(Face(SmallEconomy::CarC), "Locked Try ");
    const auto click = [](int carID) { Card(carID).Host()->Get<Button>()->clicked.Raise(); };
    // The vehicle is locked, so the click leaves the selection as it was.
    click(SmallEconomy::CarC);
    EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::CarA);

    Card(SmallEconomy::CarC).TryCarByVideo();
    RunFor(8);
    EXPECT_EQ(Face(SmallEconomy::CarC), "Tried ");
    // Chooses CarA first, so that the next click proves that a vehicle on trial can be selected by
    // hand.
    click(SmallEconomy::CarA);
    EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::CarA);
    click(SmallEconomy::CarC);
    EXPECT_EQ(Roster().SelectedCarID(), SmallEconomy::CarC);

    Card(SmallEconomy::ForVisit).BuyCarByVideo();
    RunFor(8);
    // This vehicle takes three videos, so the first one is only counted.
    EXPECT_EQ(Card(SmallEconomy::ForVisit).videoCountTxt->Text(), "1/3");
}

TEST(CarSelectPanel, ScrollsToTheVehicleChosenLast) {
    WithStore().Open();
    BoardManager* boards = BoardManager::Instance();
    const auto* list = FindFirst<ScrollView>();
    const auto show = [&](int carID) {
        boards->ShowBoard(Board::playMenu);
        // Has to be set before the board is shown, because the panel reads it then and puts it
        // back to -1.
        CarSelectPanel::ShowSliderOnID = carID;
        boards->ShowBoard(Board::carSelect);
        return list->VerticalPosition();
    };
    EXPECT_EQ(show(SmallEconomy::CarD), 1) << "the first time the list begins at its top";
    EXPECT_EQ(show(SmallEconomy::CarD), 0);
    // Position 1 is the top and 0 the bottom. The third of eight cards is 2 of 7 steps down, and
    // CarD, the eighth, is at 1 - 7 / 7 = 0.
    EXPECT_NEAR(show(SmallEconomy::ForGems1), 1 - 2 / 7.0f, 1e-5f);
    EXPECT_EQ(CarSelectPanel::ShowSliderOnID, -1);
}

TEST(CarSelectPanel, FirstChoicesAreUnlockedNormalVehicles) {
    WithStore().Open();
    SceneObject* screen = SceneObject::Create("Screen");
    const auto cards = CarSelectPanel::Instance()->GetInstanceOfTwoFirstButtons(screen);
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_EQ(cards[1]->Get<CarSelectButton>()->Index(), SmallEconomy::CarB);
    EXPECT_EQ(cards[1]->Parent(), screen);
    EXPECT_TRUE(Roster().IsCarUnlocked(SmallEconomy::CarB));
    // A second call returns the same objects instead of making more.
    EXPECT_EQ(CarSelectPanel::Instance()->GetInstanceOfTwoFirstButtons(screen), cards);
}
