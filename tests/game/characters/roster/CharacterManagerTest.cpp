/*
 * Checks the catalogue of characters: its order, who is unlocked, what a purchase or a visit to an
 * app changes, and what is remembered after a restart. Entries are built by small helpers and
 * handed to a manager in a scene with a wallet. The tests then select or unlock by name and
 * compare the announcements, gathered as one text in the order they came. A restart of the world
 * clears the scene but keeps what was saved, which is how lasting effects are told from passing
 * ones.
 */
#include "game/characters/roster/CharacterManager.h"

#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/promotion/DisplayAppController.h"
#include "tests/support/Boards.h"

using namespace engine;
using Game::Character::CharacterManager;
using CharaterParameters = CharacterManager::CharaterParameters;
using Currency = OutfitEnums::OutfitCurrencyEnum;

namespace {

CharaterParameters Character(const std::string& name, int price, Currency currency = Currency::coins) {
    CharaterParameters entry;
    entry.name = entry.prefsName = name;
    entry.price = price;
    entry.currency = currency;
    return entry;
}
CharaterParameters OfApp(const std::string& name, DisplayAppEnumType app, bool addMoreCoins = false) {
    // The 999 is only a filler, as the price of an app's character follows from its rank among the
    // apps.
    CharaterParameters entry = Character(name, 999);
    entry.crossPromoType = app;
    entry.addMoreCoins = addMoreCoins;
    return entry;
}
CharaterParameters FromStart(const std::string& name, int price) {
    CharaterParameters entry = Character(name, price);
    entry.isDefaultUnlocked = true;
    return entry;
}

/// A catalogue in a scene with a wallet, and what it announces.
struct Catalogue {
    CharacterManager* manager;
    // Member initializers run before the body of the constructor, so the wallet is there when the
    // manager is placed.
    CoinsManager* wallet = SceneObject::Create("Wallet")->Add<CoinsManager>();
    std::string events;

    explicit Catalogue(const CharacterManager::Entries& characters) {
        manager = Placed<CharacterManager>(SceneObject::Create("Characters"), [&](CharacterManager& catalogue) {
            catalogue.characters = characters;
            catalogue.crossPromoOrder = {DisplayAppEnumType::PromoApp03};
        });
        // Subscribed after the manager was placed, so the text holds nothing that was announced
        // during its start.
        CharacterManager::CharacterUnlockedEvent.Subscribe(
            [this](const CharaterParameters& entry) { events += "unlocked " + entry.name + ", "; });
        CharacterManager::CharacterSelectedStateEvent.Subscribe(
            [this](const CharaterParameters& entry, bool state) { events += (state ? "+" : "-") + entry.name + ", "; });
    }

    CharaterParameters& operator[](const std::string& name) const {
        // The result of the search is used unchecked, so the name must be in the catalogue.
        // Looking up by name also spares the tests from knowing the sorted position.
        return *std::ranges::find(manager->Characters(), name, &CharaterParameters::name);
    }
    // Reading empties the text, so each call gives only what was announced since the last one.
    std::string Events() { return std::exchange(events, ""); }
    std::string Names() const {
        std::string names;
        for (const auto& entry : manager->Characters()) names += entry.name + " ";
        return names;
    }
};

}  // namespace

TEST(CharacterManager, StoreShowsPromotedAppsThenFreeThenCheapOnes) {
    Catalogue catalogue({Character("Gems", 100, Currency::gems), Character("Rich", 5000), Character("Poor", 2000),
                         OfApp("App1", DisplayAppEnumType::PromoApp01), FromStart("Free", 3000),
                         OfApp("App3", DisplayAppEnumType::PromoApp03)});
    // Only App3 is in the promotion order, so it leads App1. Free comes before Poor although 3000
    // is more than 2000, because being unlocked from the start counts first. Gems is last in spite
    // of its 100, as prices are compared only within one currency.
    EXPECT_EQ(catalogue.Names(), "App3 App1 Free Poor Rich Gems ");
    EXPECT_TRUE(catalogue["App3"].IsUnlocked()) << "the first app's rank is 0, and so is its price";
    EXPECT_FALSE(catalogue["App1"].IsUnlocked());
}

TEST(CharacterManager, SomebodyCanAlwaysPlay) {
    Catalogue catalogue({Character("Rich", 5000), Character("Poor", 2000)});
    // When nobody is free from the start, the cheapest, here at 2000, is given away.
    EXPECT_TRUE(catalogue["Poor"].isDefaultUnlocked);
    EXPECT_FALSE(catalogue["Rich"].isDefaultUnlocked);
    EXPECT_EQ(Catalogue({}).manager->GetSelectedCharacter(), nullptr);
}

TEST(CharacterManager, ALockedOneIsOnlyForALook) {
    const CharacterManager::Entries characters{FromStart("Free", 0), FromStart("Other", 0), Character("Poor", 2000)};
    {
        Catalogue catalogue(characters);
        catalogue.manager->SelectCharacter(catalogue["Other"]);
        // Choosing the current one again is refused and announces nothing, as the text below
        // shows.
        EXPECT_FALSE(catalogue.manager->SelectCharacter(catalogue["Other"])) << "the current one already";
        catalogue.manager->SelectCharacter(catalogue["Poor"]);
        EXPECT_TRUE(catalogue["Poor"].IsSelected());
        EXPECT_EQ(catalogue.Events(), "+Other, -Other, +Poor, ");
    }
    World::Restart();
    Catalogue catalogue(characters);
    // Poor was the last choice but is locked, so the last unlocked one, Other, comes back. The
    // second call succeeds too, and puts him down and up again instead of doing nothing.
    EXPECT_TRUE(catalogue.manager->SelectDefaultOrLastCharacter());
    EXPECT_TRUE(catalogue.manager->SelectDefaultOrLastCharacter());
    EXPECT_EQ(catalogue.Events(), "+Other, -Other, +Other, ");
}

TEST(CharacterManager, BoughtOnceForGood) {
    const CharacterManager::Entries characters{FromStart("Free", 0), Character("Poor", 2000),
                                               Character("Gems", 100, Currency::gems)};
    {
        Catalogue catalogue(characters);
        catalogue.wallet->AddCoins(1000, true, false);
        EXPECT_FALSE(catalogue["Poor"].IsAvailableToBuy());
        // With 1000 coins against a price of 2000 the attempt fails as a whole: no coins go, and
        // nothing is announced.
        EXPECT_FALSE(catalogue.manager->TryUnlockCharacter(catalogue["Poor"]));
        EXPECT_EQ(catalogue.wallet->CoinsValue(), 1000u);
        EXPECT_EQ(catalogue.Events(), "");

        catalogue.wallet->AddCoins(1500, true, false);
        catalogue.wallet->AddGems(150, true, false);
        EXPECT_TRUE(catalogue["Poor"].IsAvailableToBuy());
        EXPECT_TRUE(catalogue.manager->TryUnlockCharacter(catalogue["Poor"]));
        EXPECT_TRUE(catalogue.manager->TryUnlockCharacter(catalogue["Gems"]));
        // 1000 + 1500 - 2000 leaves 500 coins, and 150 - 100 leaves 50 gems. Each purchase also
        // selects the new character, after it has been announced as unlocked.
        EXPECT_EQ(catalogue.wallet->CoinsValue(), 500u);
        EXPECT_EQ(catalogue.wallet->GemsValue(), 50u);
        EXPECT_EQ(catalogue.Events(), "unlocked Poor, +Poor, unlocked Gems, -Poor, +Gems, ");
    }
    World::Restart();
    // A new manager built from the same locked entries finds the purchase in what was saved.
    EXPECT_TRUE(Catalogue(characters)["Poor"].IsUnlocked());
}

TEST(CharacterManager, AVisitToTheAppUnlocksItsCharacter) {
    const auto app = DisplayAppEnumType::PromoApp01;
    // App3 heads the promotion order and is free, so App has a rank above 0 and really needs the
    // visit.
    Catalogue catalogue({OfApp("App3", DisplayAppEnumType::PromoApp03), OfApp("App", app, true), OfApp("Second", app),
                         FromStart("Free", 0)});
    EXPECT_TRUE(catalogue["App"].IsAvailableToBuy());
    // True means here that the page could be opened. The unlocking itself waits for the event that
    // the app was displayed.
    EXPECT_TRUE(catalogue.manager->TryUnlockCharacter(catalogue["App"]));
    EXPECT_EQ(catalogue.Events(), "") << "the page has only been opened";

    DisplayAppController::AppDisplayedEvent.Raise(app);
    EXPECT_EQ(catalogue.Events(), "unlocked App, +App, ");
    EXPECT_TRUE(catalogue.manager->CanAddMoreCoins());
    // Two characters belong to the same app, but one visit unlocks only the first of them.
    EXPECT_FALSE(catalogue["Second"].IsUnlocked());
    DisplayAppController::AppDisplayedEvent.Raise(DisplayAppEnumType::NONE);
    EXPECT_EQ(catalogue.Events(), "");
}

TEST(CharacterManager, PriceLaddersGoOnWithTheirLastStep) {
    Catalogue catalogue({Character("A", 1), Character("B", 2), Character("C", 3), Character("D", 4)});
    // Two steps for four characters: A costs coins and B gems, and the last step goes on for C and
    // D. Capitals make no difference.
    catalogue.manager->outfitTypes = "coins, Gems";
    catalogue.manager->coinsPrices = "0, 20x";
    catalogue.manager->EDITOR_FillPrices();
    EXPECT_TRUE(Journal::Has("[ZENTOR] [CharacterManager] [EDITOR_FillPrices] Error: "));
    // A list that cannot be read is reported and changes no price. Even the valid 0 in front of
    // the "20x" is not applied, as A still costs 1 further down.
    EXPECT_EQ(catalogue["B"].price, 2);

    catalogue.manager->coinsPrices = "";
    catalogue.manager->EDITOR_FillPrices();
    // An empty list leaves the prices as they are.
    EXPECT_EQ(catalogue["A"].price, 1);

    catalogue.manager->coinsPrices = "7";
    catalogue.manager->gemsPrices = "100, 50";
    catalogue.manager->EDITOR_FillPrices();
    EXPECT_EQ(catalogue["A"].price, 7);
    EXPECT_EQ(catalogue["B"].price, 100);
    // The gem prices count only the characters sold for gems: B gets 100, C gets 50, and D repeats
    // that last step.
    EXPECT_EQ(catalogue["D"].price, 50);
    // Filling in prices sorts the catalogue anew, so B with 100 gems now stands behind C and D
    // with 50.
    EXPECT_EQ(catalogue.Names(), "A C D B ");
}
