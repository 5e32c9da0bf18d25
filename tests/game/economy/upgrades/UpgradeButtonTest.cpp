/*
 * Checks a single UpgradeButton: its pause before a video, its rows of lights and the coins they
 * pay, its face and when it can be pressed. Most tests use PlacedButton, which builds the button
 * with a wallet and no game scene; one opens the whole economy because the answer depends on the
 * store. Levels count from 0, so level 4 is the fifth and fills the first row. Visible states are
 * compared as short patterns of stars and dots.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "tests/support/Boards.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;
using State = UpgradeButton::State;

namespace {

/// A button with rows of five lights, five icons and the three faces.
struct PlacedButton {
    // Members are created in this order, and it matters: the panel needs the screen, and the
    // button needs the panel.
    Screen screen;
    CoinsManager* wallet = SceneObject::Create("Wallet")->Add<CoinsManager>();
    SceneObject* panel = Element("Panel", screen);
    UpgradeButton* button = Placed<UpgradeButton>(Element("Button", panel), [&](UpgradeButton& all) {
        SceneObject* host = all.Host();
        all.button = Element("Press", host).With<Button>();
        all.levelValueTxt = Element("Level", host).With<UiText>();
        all.chunksParent = SceneObject::Create("Lights", host);
        all.iconsParent = SceneObject::Create("Icons", host);
        for (const auto& parent : {all.chunksParent, all.iconsParent})
            for (int i = 0; i < 5; ++i) SceneObject::Create("Child", parent);
        all.forCoins = SceneObject::Create("Coins", host);
        all.forVideoAd = SceneObject::Create("Video", host);
        all.maxLevelContent = SceneObject::Create("Most", host);
    });

    // Reads each child's own flag, so the pattern can be told even while the panel above is
    // hidden. The first of five alone gives "*....".
    static std::string Pattern(const SceneObject* parent) {
        std::string pattern;
        for (const SceneObject* child : parent->Children()) pattern += child->IsActiveSelf() ? '*' : '.';
        return pattern;
    }
    std::string Lights() const { return Pattern(button->chunksParent); }
    std::string Icons() const { return Pattern(button->iconsParent); }
    bool CanPress() const { return button->button->interactable; }
};

}  // namespace

TEST(UpgradeButton, ARowOfTapsStartsNoVideo) {
    PlacedButton placed;
    int taken = 0;
    placed.button->OnButtonAction.Subscribe([&] { ++taken; });
    for (int tap = 0; tap < 3; ++tap) placed.button->ButtonAction();
    EXPECT_EQ(taken, 3);
    placed.button->SetState(State::forVideo);  // the coins are gone
    // These taps come 0.2, 0.4 and 0.6 seconds after the change and are all refused. The one at
    // 0.9 is taken, although only 0.3 seconds have passed since the last refused tap.
    for (int tap = 0; tap < 3; ++tap) {
        RunFor(0.2);
        placed.button->ButtonAction();
    }
    EXPECT_EQ(taken, 3);
    RunFor(0.3);  // refused taps don't make the pause longer
    placed.button->ButtonAction();
    EXPECT_EQ(taken, 4);
}

TEST(UpgradeButton, EachFullRowOfLightsPaysCoins) {
    PlacedButton placed;
    UpgradeButton& button = *placed.button;
    button.SetLevel(4, true);
    EXPECT_EQ(placed.Lights(), "*****");
    EXPECT_EQ(placed.Icons(), "*....");
    EXPECT_EQ(placed.wallet->coinsValueFast(), 0u);

    // Level 5 begins the second row, and that pays 500 coins for the full one. The lights then run
    // down from both ends before the first light of the new row and the second icon appear.
    button.SetLevel(5, true);
    EXPECT_EQ(placed.wallet->coinsValueFast(), 500u);
    EXPECT_TRUE(button.IsUpgradeAnimationCor());
    button.SetPrice(600);
    // Asking for a button that isn't gray has no effect during the animation. Afterwards the price
    // decides, and 500 coins don't cover 600.
    button.SetGray(false, false);
    EXPECT_FALSE(placed.CanPress()) << "not before the lights have run down";
    RunFor(0.4);
    EXPECT_EQ(placed.Lights(), ".***.");
    RunFor(1);
    EXPECT_EQ(placed.Lights(), "*....");
    EXPECT_EQ(placed.Icons(), ".*...");
    EXPECT_FALSE(placed.CanPress()) << "600 coins are too many";

    // The second argument tells whether the level comes from a press. Level 25 begins a row too,
    // but without a press it pays nothing. Five full rows also bring the icons round to the first.
    button.SetLevel(25, false);
    EXPECT_EQ(placed.Icons(), "*....");
    EXPECT_EQ(placed.wallet->coinsValueFast(), 500u) << "no press, no coins";
}

TEST(UpgradeButton, WorksAgainAfterItWasHiddenInTheMiddleOfARow) {
    PlacedButton placed;
    placed.button->SetPrice(100);
    placed.button->SetLevel(10, true);
    RunFor(0.2);
    // Hiding the panel ends the animation at once. The button must come back in its final state:
    // level 10 means one light and the third icon.
    placed.panel->SetActive(false);
    EXPECT_FALSE(placed.button->IsUpgradeAnimationCor());
    RunFor(1);
    placed.panel->SetActive(true);
    EXPECT_TRUE(placed.CanPress());
    EXPECT_EQ(placed.Lights(), "*....");
    EXPECT_EQ(placed.Icons(), "..*..");
}

TEST(UpgradeButton, ShowsWhatAPressCosts) {
    PlacedButton placed;
    UpgradeButton& button = *placed.button;
    // "most" is the answer when neither of the other two faces is active.
    const auto face = [&] {
        return button.forCoins->IsActive() ? "coins" : button.forVideoAd->IsActive() ? "video" : "most";
    };
    // The level is 134, and the text shows one more because levels count from 0.
    button.SetLevel(1234 - 1100, false);
    EXPECT_EQ(button.levelValueTxt->Text(), "135");
    button.SetState(State::forVideo);
    EXPECT_STREQ(face(), "video");
    button.SetState(State::customizeForCoins, true);
    EXPECT_STREQ(face(), "coins");
    button.SetGray(false, false);
    EXPECT_TRUE(placed.CanPress());

    // 199 is the highest level: its face stays even when a video is asked for, and the button
    // can't be made pressable.
    button.SetLevel(199, false);
    button.SetState(State::forVideo);
    EXPECT_STREQ(face(), "most");
    button.SetGray(false, false);
    EXPECT_FALSE(placed.CanPress());
}

TEST(UpgradeButton, CanBePressedWhileThatMayOpenTheStore) {
    SmallEconomy().Open();
    GameManager::Instance()->SetAttemptsCounter(3);
    UpgradeButton& button = *SmallEconomy::Upgrades().engineUpgradeButton;
    button.button = SceneObject::Create("Press")->Add<Button>();
    // Passes true for gray, which is how a button looks that the player can't pay for. It stays
    // pressable only while a store exists and may be opened.
    const auto canPressWhenPoor = [&] {
        button.SetGray(true, false);
        return button.button->interactable;
    };
    EXPECT_FALSE(canPressWhenPoor()) << "no store here";
    SceneObject::Create("Store")->Add<CoinsStorePanel>();
    EXPECT_TRUE(canPressWhenPoor());
    CoinsManager::SetAllowToOpenCoinsStore(false);
    EXPECT_FALSE(canPressWhenPoor()) << "once is enough";
}

TEST(UpgradeButton, NeedsNeitherLightsNorAsManyIcons) {
    PlacedButton placed;
    for (SceneObject* icon : placed.button->iconsParent->Children())
        if (icon->Index() > 1) Destroy(icon);
    // Destroyed objects leave their parent only after a frame, so the count of children would be
    // wrong without it.
    RunFrames(1);
    placed.button->SetLevel(20, false);
    // Level 20 calls for the fifth icon. Just two are left, so the last one takes its place.
    EXPECT_EQ(placed.Icons(), ".*");
    for (SceneObject* light : placed.button->chunksParent->Children()) Destroy(light);
    RunFrames(1);
    placed.button->SetLevel(5, true);
    // Without lights there is no row to fill, so level 5 pays nothing here instead of 500.
    EXPECT_EQ(placed.wallet->coinsValueFast(), 0u);
}
