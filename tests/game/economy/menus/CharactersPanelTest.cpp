/*
 * Opens a main scene described in JSON, with a character panel and one template button, and checks
 * what the buttons show, buy and select. The panel copies the template for each character, and
 * every copy switches its decorations by the character's price, promotion and state. Helpers find
 * a button by its prefsName and list the visible decorations as text, so an expectation reads like
 * a picture of the button. Further tests cover the first choice of a character, the flash that
 * hides a change of vehicle, and the comparison of two models.
 */
#include "game/economy/menus/CharactersPanel.h"

#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/economy/menus/CharacterFirstChooseScreen.h"
#include "game/economy/menus/CharacterLoadBlink.h"
#include "game/economy/menus/CharacterSelectButton.h"
#include "game/economy/menus/CheckModelChilds.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/promotion/DisplayAppController.h"
#include "tests/support/Boards.h"
#include "tests/support/MainScene.h"

using namespace engine;
using Game::Character::CharacterManager;
using Board = BoardManager::Board;

namespace {

// One character for each way to get it: free, for coins, for gems and through a promoted app. The
// entries have no brackets around them, because WithCharacters puts them into its own list. A
// character without a currency is paid in coins.
constexpr const char* SomeCharacters = R"({"prefsName": "free", "isDefaultUnlocked": true},
    {"prefsName": "cheap", "price": 1000}, {"prefsName": "dear", "price": 50, "currency": "gems"},
    {"prefsName": "first app", "crossPromoType": "PromoApp01"},
    {"prefsName": "visited", "crossPromoType": "PromoApp02", "addMoreCoins": true})";

// Describes the scene without opening it, so that a test can still add objects. A value such as
// "#Glow" refers to the object of that name, so a renamed child must be renamed in both places.
MainScene WithCharacters(const std::string& characters = SomeCharacters) {
    MainScene scene;
    scene.components = R"({"type": "CharacterManager", "characters": [)" + characters + "]}";
    scene.objects = R"({"name": "Page", "components": [{"type": "CharactersPanel", "originButton": "#Button"}],
        "children": [{"name": "Button", "components": [{"type": "UiImage"}, {"type": "Button", "graphic": "#Own"},
            {"type": "CharacterSelectButton", "button": "#Button", "availableObjects": ["#Available"],
             "lockedObjects": ["#Locked"], "unlockedObjects": ["#Unlocked"], "selectedObjects": ["#Selected"],
             "selectedButtonGraphics": "#Glow", "lockedCrossPromoContent": "#Visit", "badgesMoreCoins": ["#MoreCoins"],
             "currencyViews": [{"currencyType": "coins", "content": ["#Coins"], "price": ["#Coins"]},
                               {"currencyType": "gems", "content": ["#Gems"], "price": ["#Gems"]}],
             "crossPromoObjects": ["#Promo"],
             "objectsPerProduct": [{"crossPromoType": "PromoApp01", "objects": ["#App1"]},
                                   {"crossPromoType": "PromoApp02", "objects": ["#App2"]}]}],
         "children": [{"name": "Own", "components": [{"type": "UiImage"}]},
            {"name": "Glow", "components": [{"type": "UiImage"}]}, {"name": "Available"}, {"name": "Locked"},
            {"name": "Unlocked"}, {"name": "Selected"}, {"name": "Visit"}, {"name": "MoreCoins"},
            {"name": "Coins", "components": [{"type": "UiText"}]}, {"name": "Gems", "components": [{"type": "UiText"}]},
            {"name": "Promo"}, {"name": "App1"}, {"name": "App2"}]}]})";
    return scene;
}

// The first choice screen has buttons for the same characters, hence the check of the parent. The
// template may have no character, so characterParams is tested before its name is read. A missing
// button throws, since a reference can't be null.
CharacterSelectButton& ButtonOf(const std::string& prefsName) {
    for (auto* button : FindAll<CharacterSelectButton>(Inactive::Include))
        if (button->characterParams && button->characterParams->prefsName == prefsName &&
            button->Host()->Parent()->name == "Page")
            return *button;
    throw std::out_of_range(prefsName);
}

/// The decorations that a button shows.
std::string Face(const std::string& prefsName) {
    // The order of this list fixes the order of the words, and each is followed by a space;
    // expected texts must keep to both. The own active flag is read, so the answer doesn't depend
    // on whether the panel around the button is open.
    std::string shown;
    for (const char* part : {"Available", "Locked", "Unlocked", "Selected", "Visit", "MoreCoins", "Coins", "Gems",
                             "Promo", "App1", "App2"})
        if (auto* found = ButtonOf(prefsName).Host()->Find(part); found && found->IsActiveSelf())
            shown += std::string(part) + " ";
    return shown;
}

}  // namespace

TEST(CharactersPanel, ShowsWhatEachCharacterCosts) {
    WithCharacters().Open();
    CoinsManager::Instance()->AddCoins(1000, true, false);
    CharactersPanel::Instance()->RefreshButtons();
    EXPECT_EQ(Face("free"), "Unlocked Coins ");
    // The balance is exactly the price of 1000, which is enough. The character for gems stays out
    // of reach, as coins don't count for it.
    EXPECT_EQ(Face("cheap"), "Available Locked Coins ");
    EXPECT_EQ(Face("dear"), "Locked Gems ");
    EXPECT_EQ(Face("visited"), "Available Locked Visit MoreCoins Promo App2 ");
    EXPECT_EQ(ButtonOf("cheap").currencyViews[0].price.front()->Text(), "1,000");
    // These are "cheap" and "visited", the two that show Available above. An unlocked character
    // such as "free" is no longer counted.
    EXPECT_EQ(CharactersPanel::Instance()->GetAvailableCount(), 2);
}

TEST(CharactersPanel, AClickBuysAndSelects) {
    WithCharacters().Open();
    CharacterSelectButton& cheap = ButtonOf("cheap");
    // Without coins the click is accepted but changes nothing.
    cheap.button->clicked.Raise();
    EXPECT_FALSE(cheap.characterParams->IsUnlocked());
    CoinsManager::Instance()->AddCoins(1500, true, false);
    cheap.button->clicked.Raise();
    // One click does both: it takes the 1000 coins and selects the character, with no second click
    // needed.
    EXPECT_EQ(CoinsManager::Instance()->CoinsValue(), 500u);
    EXPECT_EQ(Face("cheap"), "Unlocked Selected Coins ");
    EXPECT_EQ(cheap.button->graphic->ObjectName(), "Glow");

    ButtonOf("free").button->clicked.Raise();
    EXPECT_EQ(Face("free"), "Unlocked Selected Coins ");
    // Selecting another character takes the selection away here but leaves the purchase.
    EXPECT_EQ(Face("cheap"), "Unlocked Coins ");
    // The template names a graphic for the selected state alone, so in other states the button
    // goes back to the one it began with.
    EXPECT_EQ(cheap.button->graphic->ObjectName(), "Own") << "where a state has no graphic";
}

TEST(CharactersPanel, AVisitUnlocksAPromotedCharacter) {
    WithCharacters().Open();
    // The event names an app and not a character: the panel has to find the one with that
    // crossPromoType, then unlock and select it. Other promoted characters stay as they are.
    DisplayAppController::AppDisplayedEvent.Raise(DisplayAppEnumType::PromoApp02);
    EXPECT_EQ(Face("visited"), "Unlocked Selected MoreCoins Promo App2 ");
}

TEST(CharacterFirstChooseScreen, OffersTwoCharactersUntilItIsClosed) {
    MainScene scene = WithCharacters(R"({"prefsName": "a", "price": 10}, {"prefsName": "b", "price": 20},
        {"prefsName": "c", "price": 30}, {"prefsName": "app", "crossPromoType": "PromoApp01"})");
    // Begins with a comma because it is appended to the list of objects that WithCharacters has
    // already filled.
    scene.objects += R"(, {"name": "Starters",
        "components": [{"type": "CharacterFirstChooseScreen", "buttonsParent": "#Starters"}]})";
    scene.Open();
    ASSERT_EQ(BoardManager::Instance()->CurrentBoard(), Board::characterFirstChoose);
    const auto buttons = FindObject("Starters")->Children();
    ASSERT_EQ(buttons.size(), 2u);
    EXPECT_EQ(buttons[1]->Get<CharacterSelectButton>()->currencyViews[0].price.front()->Text(), "20");
    buttons[1]->Get<CharacterSelectButton>()->ButtonClicked();
    // No coins were added in this test and the price is 20, so the choice on this screen is a
    // gift.
    EXPECT_EQ(Face("b"), "Unlocked Selected Coins ");
    for (int i = 0; i < 100; ++i) {
        RunFrames(1);
        const float a = buttons[0]->LocalScale().x, b = buttons[1]->LocalScale().x;
        // One button grows by as much as the other shrinks, so the two scales add up to 2 in every
        // frame.
        EXPECT_NEAR(a + b, 2, 0.01f) << "in opposite phase";
        EXPECT_NEAR(a, 1, 0.0661f);
    }

    // Choosing a character has not ended the offer: the screen comes back at the next start. It
    // takes ClosePopup to end it for good.
    scene.Open();
    ASSERT_EQ(BoardManager::Instance()->CurrentBoard(), Board::characterFirstChoose);
    FindFirst<CharacterFirstChooseScreen>()->ClosePopup();
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);
    scene.Open();
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::playMenu);
}

TEST(CharacterFirstChooseScreen, ASingleCharacterPulsesToo) {
    MainScene scene = WithCharacters(R"({"prefsName": "a", "price": 10})");
    scene.objects += R"(, {"name": "Starters",
        "components": [{"type": "CharacterFirstChooseScreen", "buttonsParent": "#Starters"}]})";
    scene.Open();
    RunFrames(3);
    ASSERT_EQ(FindObject("Starters")->ChildCount(), 1);
    // There is no second button to alternate with here. A scale that came out as not a number
    // would fail this check too.
    EXPECT_NEAR(FindObject("Starters")->Child(0)->LocalScale().x, 1, 0.0661f);
}

TEST(CharacterLoadBlink, CoversTheChangeOfVehicles) {
    SceneObject* object = SceneObject::Create("Flash");
    auto* image = SceneObject::Create("Image", object)->Add<UiImage>();
    auto* blink = object->Add<CharacterLoadBlink>();
    RunFrames(1);
    EXPECT_FALSE(image->IsEnabled());

    const NewCarCounterManager::CarSettings car;
    NewCarCounterManager::BeforeSelectedCarEvent.Raise(car);
    // The image has to stay fully opaque for as long as the change takes; the second event, and
    // not the time, starts the fading.
    RunFor(1);
    EXPECT_TRUE(image->IsEnabled());
    EXPECT_EQ(image->color.a, 1);
    NewCarCounterManager::SelectedCarEvent.Raise(car);
    // The figures fit a wait of 0.05 s and a fade of 0.33 s: after half of it, 0.165 s, the
    // opacity is near 0.5. Both are over after 0.38 s, within the 0.5 s allowed at the end.
    RunFor(0.05 + 0.165);
    EXPECT_NEAR(image->color.a, 0.5f, 0.1f);
    // Comes in the middle of the fade. If that went on, the image would be gone after the second
    // that follows.
    NewCarCounterManager::BeforeSelectedCarEvent.Raise(car);
    RunFor(1);
    EXPECT_EQ(image->color.a, 1) << "a new change ends the fading";
    blink->StartHideBlink();
    RunFor(0.5);
    EXPECT_FALSE(image->IsEnabled());
}

TEST(CheckModelChilds, ComparesNamesInTheirOrder) {
    const auto model = [](const char* name, std::initializer_list<const char*> bones) {
        SceneObject* root = SceneObject::Create(name);
        // Every bone gets a child named Tip, so the comparison has to go below the first level,
        // and two bones count as four objects.
        for (const char* bone : bones) SceneObject::Create("Tip", SceneObject::Create(bone, root));
        return root;
    };
    // The listener captures nothing, so it can reach this list only because it is static.
    static Static<std::vector<std::string>> lines;
    Log::AddListener([](const Log::Line& line) { lines.push_back(line.text); });
    SceneObject* good = model("Good", {"Arm", "Leg"});
    // The twin has an effect object between its bones. It is left out of the comparison together
    // with its Tip, so the models match and nothing is logged.
    CheckModelChilds::CheckModels(good, model("Twin", {"Arm", "CFXM Smoke", "Leg"}), true);
    EXPECT_TRUE(lines.empty());
    CheckModelChilds::CheckModels(good, model("Bad", {"Arm"}), true);
    // A mismatch logs three lines: the counts, the table of names and the verdict. A name without
    // a partner is set against "---".
    EXPECT_THAT(lines.Value(), testing::ElementsAre("model1Childs.Count = 4, model2Childs.Count = 2",
                                                    testing::HasSubstr("\tLeg (model1)\t\t--- (model2)\t\tFalse\n"),
                                                    "FAIL! Good and Bad"));
}
