/*
 * Tests the bar of vehicle buttons, the picker that shuffles it anew for coins, and the badge that
 * tells of something to buy. `PickedLevel` sets up the wallet, the bar and the picker and then
 * builds a race, whose vehicles fill the bar. During a draw the pictures on the buttons turn, then
 * come to rest on the vehicles of the level. Going to the race cuts a draw short.
 */
#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/match/CarShopBadge.h"
#include "game/racing/match/CarTypeButton.h"
#include "game/racing/match/CarTypeButtonController.h"
#include "game/racing/match/ChunkPicker.h"
#include "tests/game/racing/match/RaceOnChunks.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;
using Board = BoardManager::Board;

/// A race whose vehicles are offered on a bar of buttons, with a picker on the play menu.
struct PickedLevel {
    Boards boards{Board::playMenu, Board::gamePlay, Board::levelSelect};
    CoinsManager* wallet = SceneObject::Create("Wallet")->Add<CoinsManager>();
    SceneObject* bar = Element("Bar", boards);
    UiRect* coinsButton = Element("Coins", boards).Size(200, 80);
    UiRect* videoButton = Element("Video", boards).Size(300, 80);
    UiText* price = Element("Price", boards).With<UiText>();
    // Declared before `race` so that it is built first, and after the elements above, which
    // `PreparePicker` hands to it.
    ChunkPicker* picker;
    RaceOnChunks race;

    // The comma expression shows the menu just before the race is built, so the board is up when
    // the level comes; two frames then let the picker react.
    explicit PickedLevel(int level, bool showOnMenu = true)
        : picker(PreparePicker(showOnMenu)), race((boards.manager->ShowBoard(Board::playMenu), level)) {
        RunFrames(2);
    }

    std::vector<CarTypeButton*> Buttons() const { return bar->AllBelow<CarTypeButton>(); }
    // True once the buttons show the pictures of the level's vehicles in the same order; while a
    // draw is turning they differ.
    bool ShowsLevel() const {
        Refs<Sprite> shown;
        for (const auto* button : Buttons()) shown.push_back(button->ButtonSprite());
        return shown == race.control->AvailableCarSprites;
    }

private:
    ChunkPicker* PreparePicker(bool showOnMenu) {
        Placed<CarTypeButtonController>(SceneObject::Create("Buttons"), [&](CarTypeButtonController& buttons) {
            SceneObject* original = Element("Button", bar).Size(100, 100);
            original->Add<Button>();
            buttons.originalButton = Placed<CarTypeButton>(original, [&](CarTypeButton& button) {
                button.image = Element("Image", original).With<UiImage>();
                button.image->Host()->Add<AnimatedObject>();
                button.selectedObject = SceneObject::Create("Selected", original);
            });
        });
        return Placed<ChunkPicker>(SceneObject::Create("Picker"), [&](ChunkPicker& it) {
            it.showOnMenu = showOnMenu;
            it.coinsButtonParent = coinsButton->Host();
            it.videoButtonParent = videoButton->Host();
            it.buttonsParent = bar;
            it.priceTexts = {price};
            it.panelAnims = {Element("Panel", boards).With<GuiRectAnim>()};
        });
    }
};

TEST(ChunkPicker, ShufflesTheFirstLevelAndEachBoughtOne) {
    TQPluginsBinding::isInReview = false;
    PickedLevel scene(5);
    EXPECT_EQ(scene.Buttons().size(), 3u);
    EXPECT_TRUE(scene.picker->panelAnims[0]->show);
    RunFor(0.7);
    EXPECT_FALSE(scene.ShowsLevel()) << "still turning";
    RunFor(1.2);
    EXPECT_TRUE(scene.ShowsLevel());

    scene.picker->ButtonCoins();
    EXPECT_EQ(scene.price->Text(), "1,000") << "too poor";
    scene.wallet->AddCoins(5000, true, false);
    // After n purchases the price is 1,000 + 125 n²: 1,125, 1,500 and 2,125 for 1, 2 and 3. The
    // three purchases cost 1,000 + 1,125 + 1,500 = 3,625 of the 5,000 coins.
    for (const char* next : {"1,125", "1,500", "2,125"}) {
        scene.picker->ButtonCoins();
        EXPECT_EQ(scene.price->Text(), next);
    }
    EXPECT_EQ(scene.wallet->CoinsValue(), 5000u - 1000 - 1125 - 1500);
    RunFor(0.7);
    EXPECT_FALSE(scene.ShowsLevel());
    scene.picker->ButtonPlay();
    scene.boards.manager->ShowBoard(Board::gamePlay);
    scene.picker->ButtonCoins();
    EXPECT_EQ(scene.price->Text(), "2,125") << "a finger on the panel as it slides out";
    // The draw of the last purchase was still turning a moment ago; leaving for the race has to
    // put the level's pictures on the buttons early.
    RunFor(0.1);
    EXPECT_TRUE(scene.ShowsLevel()) << "the race doesn't wait for the draw";
}

TEST(ChunkPicker, OffersNothingWhereTwoVehiclesAreAllThereIs) {
    // Level 0 offers two vehicles, and the panel stays away even though `showOnMenu` is set.
    const PickedLevel onMenu(0);
    EXPECT_EQ(onMenu.Buttons().size(), 2u);
    EXPECT_FALSE(onMenu.picker->panelAnims[0]->show);
}

TEST(ChunkPicker, KeepsAPictureWhenThereIsNoOther) {
    const PickedLevel scene(5);
    // With no vehicle unlocked, the draw has no picture to turn to and must leave the one that is
    // shown.
    for (CarTypeParams& params : scene.race.control->carParams) params.isUnlocked = false;
    Sprite* shown = Make<Sprite>();
    for (CarTypeButton* button : scene.Buttons()) button->SetButtonSprite(shown);
    RunFor(0.7);
    for (const CarTypeButton* button : scene.Buttons()) EXPECT_EQ(button->ButtonSprite(), shown);
}

TEST(ChunkPicker, OffersANewVehicleAtOnce) {
    const PickedLevel scene(5);
    // During a race the unlock waits: the new vehicle heads the level once the menu opens, which
    // also clears the flag. With the menu already up, `UnlockCar` brings about both at once.
    scene.boards.manager->ShowBoard(Board::gamePlay);
    scene.race.control->UnlockCar(CarTypeEnum::Tank);
    scene.boards.manager->ShowBoard(Board::playMenu);
    EXPECT_EQ(scene.race.control->AvailableCarTypes.front(), CarTypeEnum::Tank);
    EXPECT_FALSE(ChunkPicker::ForceShowPickerAnimation);

    scene.race.control->UnlockCar(CarTypeEnum::MoonRover);
    EXPECT_EQ(scene.race.control->AvailableCarTypes.front(), CarTypeEnum::MoonRover) << "the menu is up already";
    EXPECT_FALSE(ChunkPicker::ForceShowPickerAnimation);
}

TEST(ChunkPicker, HasNoVideoInReview) {
    const struct {
        bool isInReview;
        const char* coinsButton;
        bool hasCoinsButton, hasVideoButton;
        // In review the coins button is there even if the remote value says false, and it takes on
        // 300, the width of the missing video button. Otherwise the remote value decides about it,
        // and its width stays 200.
        float width;
    } cases[]{{true, "false", true, false, 300}, {false, "true", true, true, 200}, {false, "false", false, true, 200}};
    for (const auto& [isInReview, coinsButton, hasCoinsButton, hasVideoButton, width] : cases) {
        TQPluginsBinding::isInReview = isInReview;
        // Both settings have to be in place before the scene is built, since the buttons are
        // checked as soon as that is done.
        ProvideRemoteValues({{"_GAME_PICKER_BUTTON_COINS_STATE", coinsButton}});
        const PickedLevel scene(5);
        EXPECT_EQ(scene.coinsButton->Host()->IsActiveSelf(), hasCoinsButton);
        EXPECT_EQ(scene.videoButton->Host()->IsActiveSelf(), hasVideoButton);
        EXPECT_EQ(scene.coinsButton->Width(), width);
        for (SceneObject* root : Scenes::Active().Roots()) Destroy(root);
        RunFrames(1);
    }
}

TEST(CarTypeButton, SwitchesToItsVehicleDuringTheRace) {
    const PickedLevel scene(0);
    const auto buttons = scene.Buttons();
    // Buttons are 100 wide, so an offset of 200 keeps the second clear of the first and the click
    // meets the one intended.
    UiRect::Of(buttons[1]->Host())->SetAnchorOffset({200, 0});
    const auto isSelected = [&](int i) { return buttons[i]->selectedObject->IsActiveSelf(); };
    EXPECT_FALSE(buttons[0]->button->interactable);
    scene.race.Start();
    // Either button may hold the starting vehicle, so the test asks which one is marked and clicks
    // the other.
    const int current = isSelected(0) ? 0 : 1;
    EXPECT_TRUE(isSelected(current));
    EXPECT_FALSE(isSelected(1 - current));
    Click(buttons[1 - current]->button);
    EXPECT_TRUE(isSelected(1 - current));
    EXPECT_FALSE(isSelected(current));
    EXPECT_EQ(scene.race.control->CurrentCarType, scene.race.control->AvailableCarTypes[1 - current]);
}

TEST(CarShopBadge, ShowsWhenSomethingCanBeBought) {
    const RaceOnChunks race;
    auto* wallet = SceneObject::Create("Wallet")->Add<CoinsManager>();
    SceneObject* mark = SceneObject::Create("Mark");
    auto* badge =
        Placed<CarShopBadge>(SceneObject::Create("Badge"), [&](CarShopBadge& it) { it.badgeObjects = {mark}; });
    RunFrames(1);
    EXPECT_FALSE(mark->IsActiveSelf());
    wallet->AddCoins(1000, true, false);
    // Switching the badge off and on makes it look at the wallet again; after an unlock it follows
    // without this.
    badge->Host()->SetActive(false);
    badge->Host()->SetActive(true);
    EXPECT_TRUE(mark->IsActiveSelf());
    race.control->UnlockCar(CarTypeEnum::MoonRover);
    EXPECT_TRUE(mark->IsActiveSelf()) << "one is left";
    race.control->UnlockCar(CarTypeEnum::Tank);
    EXPECT_FALSE(mark->IsActiveSelf());
}
