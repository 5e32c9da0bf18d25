/*
 * Fills a mystery box by watched videos, opens it and checks what it gives. MysteryBox counts the
 * videos and MysteryBoxPanel shows and pays the prize, so both exist before a test begins, and
 * Open takes the full path from the box to the claim on the panel. The number of videos needed
 * grows from 3 to 4 to 5 as boxes are opened.
 */
#include "game/economy/offers/MysteryBox.h"

#include <gtest/gtest.h>

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "tests/support/Boards.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

/// The play menu with an empty box and its panel.
class MysteryBoxes : public testing::Test {
protected:
    MysteryBoxes() {
        SmallEconomy().Open();
        panel = SceneObject::Create("Panel")->Add<MysteryBoxPanel>();
        box = Placed<MysteryBox>(SceneObject::Create("Box"), [](MysteryBox& all) {
            all.counterTxt = SceneObject::Create("Counter")->Add<UiText>();
            all.collectContentObjects = {SceneObject::Create("Open")};
            // Ten chunks leave room for the 3, 4 or 5 videos that a box needs here.
            for (int i = 0; i < 10; ++i) {
                all.chunksEnableParents.push_back(SceneObject::Create("Chunk"));
                all.chunksEnableImages.push_back(SceneObject::Create("Filled")->Add<UiImage>());
            }
        });
    }
    void Watch(int videos) const {
        for (int i = 0; i < videos; ++i) box->VideoWatchedWithSuccess();
    }
    std::string Counter() const { return box->counterTxt->Text(); }
    bool CanOpen() const { return box->collectContentObjects.front()->IsActive(); }
    void Open() const {
        box->OpenMysteryBox();
        // The panel gets two frames to come up before the claim.
        RunFrames(2);
        panel->ClaimRewardAndClose();
    }

    MysteryBoxPanel* panel;
    MysteryBox* box;
};

}  // namespace

TEST_F(MysteryBoxes, TheFirstGivesTheVehicleBehindTheTimer) {
    Watch(2);
    EXPECT_EQ(Counter(), "2/3");
    EXPECT_FALSE(CanOpen());
    Watch(1);
    EXPECT_TRUE(CanOpen());
    Open();
    EXPECT_EQ(Counter(), "0/4");
    // CarB is passed over because its own timer is running, and the prize goes to CarC, with no
    // coins on top.
    EXPECT_FALSE(SmallEconomy::Roster().IsCarUnlocked(SmallEconomy::CarB)) << "its timer runs";
    EXPECT_TRUE(SmallEconomy::Roster().IsCarUnlocked(SmallEconomy::CarC));
    EXPECT_EQ(SmallEconomy::Wallet().CoinsValue(), 0u);

    Watch(10);
    // The counter isn't capped at the 4 needed, but the six extra videos are lost on opening.
    EXPECT_EQ(Counter(), "10/4");
    Open();
    EXPECT_FALSE(SmallEconomy::Roster().IsCarUnlocked(SmallEconomy::CarD));
    // This time the prize is 300 to 450 coins and no vehicle.
    const uint32_t coins = SmallEconomy::Wallet().CoinsValue();
    EXPECT_GE(coins, 300u);
    EXPECT_LE(coins, 450u);
    EXPECT_EQ(Counter(), "0/5") << "too many videos don't count for the next one";
}

TEST_F(MysteryBoxes, TakeTicketsOnlyForThemselves) {
    using Bonus = TQPluginsBinding::BonusType;
    // The event also tells of videos watched for other bonuses, so the box has to check the type
    // before it counts.
    TQPluginsBinding::VideoRewardedEvent.Raise(Bonus::result_page, true);
    EXPECT_EQ(Counter(), "0/3");
    TQPluginsBinding::VideoRewardedEvent.Raise(Bonus::mystery_box, true);
    EXPECT_EQ(Counter(), "1/3");
}

TEST_F(MysteryBoxes, OpenOnceTheGameIsReady) {
    int shown = 0;
    MysteryBoxPanel::OnShowEvent.Subscribe([&](bool) { ++shown; });
    // Until the game is ready a request marks the panel as showing but doesn't raise the event.
    // The two requests in this test lead to one showing.
    GameManager::Instance()->IsInited = false;
    box->OpenMysteryBox();
    RunFrames(3);
    EXPECT_EQ(shown, 0);
    EXPECT_TRUE(MysteryBoxPanel::IsShowed) << "other popups wait meanwhile";
    GameManager::Instance()->IsInited = true;
    box->OpenMysteryBox();
    RunFrames(3);
    EXPECT_EQ(shown, 1);
}

TEST_F(MysteryBoxes, APanelThatSlidesAwayByItselfOpensAgain) {
    // The fixture's panel has no animation, so it makes way for one whose animation switches its
    // object off when hidden.
    Destroy(panel->Host());
    RunFrames(1);
    const Screen screen;
    auto* slide = Element("Panel", screen).With<GuiRectAnim>();
    slide->disableObjectOnHide = true;
    panel = Placed<MysteryBoxPanel>(slide->Host(), [&](MysteryBoxPanel& all) { all.popupRectAnims = {slide}; });
    // The panel's object is off from the start, so opening the box has to switch it on first.
    EXPECT_FALSE(panel->Host()->IsActive());
    box->OpenMysteryBox();
    RunFrames(2);
    EXPECT_TRUE(panel->Host()->IsActive());
    panel->ClaimRewardAndClose();
    EXPECT_FALSE(MysteryBoxPanel::IsShowed);
}
