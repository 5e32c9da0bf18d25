/*
 * Checks an outfit page: how many rows of buttons it builds, what clicks do to an outfit's lock
 * and worn mark, and how its sounds are picked. OpenPage puts the item list into a scene as JSON
 * and opens it, after which the other helpers look the built rows up by object name, so they work
 * on the scene opened last. The sound test needs no scene.
 */
#include "game/economy/menus/OutfitItemsPanel.h"

#include <gtest/gtest.h>

#include "engine/audio/AudioSource.h"
#include "engine/ui/Button.h"
#include "game/economy/menus/OutfitSelectButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "tests/support/MainScene.h"

using namespace engine;

namespace {

void OpenPage(const std::string& items) {
    MainScene scene;
    scene.components = R"({"type": "OutfitManager", "items": [)" + items + "]}";
    scene.objects = R"({"name": "Page", "components": [{"type": "OutfitItemsPanel", "originButton": "#Button",
        "groupContaigner": "#Row"}], "children": [{"name": "Rows", "children": [{"name": "Row"}]},
        {"name": "Button", "components": [{"type": "UiImage"}, {"type": "Button"}, {"type": "OutfitSelectButton",
            "button": "#Button", "lockedObjects": ["#Locked"], "selectedObjects": ["#Worn"]}],
         "children": [{"name": "Locked"}, {"name": "Worn"}]}]})";
    scene.Open();
}

/// Row by row how many buttons it has.
std::string Rows() {
    std::string rows;
    for (SceneObject* row : FindObject("Rows")->Children())
        if (row->IsActive()) rows += std::to_string(row->ChildCount());
    return rows;
}

// Child 0 is the row that the scene itself declares, so the rows for the groups start at child 1.
OutfitSelectButton& ButtonAt(int row, int place) {
    return *FindObject("Rows")->Child(row + 1)->Child(place)->Get<OutfitSelectButton>();
}
bool Shows(const OutfitSelectButton& button, const char* part) {
    return button.Host()->Find(part)->IsActiveSelf();
}

}  // namespace

TEST(OutfitItemsPanel, HasARowForEachPlace) {
    OpenPage(R"({"itemType": "roof1", "groupType": "roof"}, {"itemType": "capeRed", "groupType": "back"},
                {"itemType": "crown", "groupType": "head"}, {"itemType": "winterHat", "groupType": "head"})");
    // The head comes first with its two items although the list starts with the roof.
    EXPECT_EQ(Rows(), "211");
    OpenPage(R"({"itemType": "roof1", "groupType": "roof"})");
    EXPECT_EQ(Rows(), "01") << "the row for the head is there in any case";
}

TEST(OutfitItemsPanel, BuysPutsOnAndTakesOff) {
    OpenPage(R"({"itemType": "crown", "groupType": "head"},
                {"itemType": "winterHat", "groupType": "head", "price": 300})");
    auto* page = OutfitItemsPanel::Instance();
    OutfitSelectButton &crown = ButtonAt(0, 0), &hat = ButtonAt(0, 1);
    crown.button->clicked.Raise();
    EXPECT_TRUE(Shows(crown, "Worn"));
    hat.button->clicked.Raise();
    EXPECT_TRUE(Shows(hat, "Locked"));
    // The hat costs 300 and the wallet is empty, and the crown, already worn, doesn't count
    // either.
    EXPECT_EQ(page->GetAvailableCount(), 0);

    CoinsManager::Instance()->AddCoins(300, true, false);
    EXPECT_EQ(page->GetAvailableCount(), 1);
    // One click now both buys the hat and puts it on, which takes the crown off because the two
    // share the head group.
    hat.button->clicked.Raise();
    EXPECT_FALSE(Shows(hat, "Locked"));
    EXPECT_TRUE(Shows(hat, "Worn"));
    EXPECT_FALSE(Shows(crown, "Worn"));
    hat.button->clicked.Raise();
    EXPECT_FALSE(Shows(hat, "Worn"));
}

TEST(OutfitItemsPanel, ASoundNeverRepeats) {
    OutfitItemsPanel::SoundPerOutfitGroup sounds;
    EXPECT_EQ(sounds.GetRandomClip(), nullptr);
    for (const char* name : {"a", "b", "c"}) sounds.clips.push_back(Make<AudioClip>(name, 1.0f));
    std::set<AudioClip*> heard;
    for (AudioClip* last = nullptr; heard.size() < 3;) {
        AudioClip* next = sounds.GetRandomClip();
        // As last starts as null, the first round also proves that a clip was found.
        EXPECT_NE(next, last);
        heard.insert(last = next);
    }
    sounds.clips.resize(1);
    // The sole clip was also the last one played, so here repeating it must win over returning
    // nothing.
    sounds.lastUsedClip = 0;
    EXPECT_EQ(sounds.GetRandomClip(), sounds.clips[0]);
}
