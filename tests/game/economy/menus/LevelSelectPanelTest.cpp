/*
 * Opens a main scene with a chosen number of levels and checks what their tiles show, which of
 * them can be played and where new levels are marked. The panel makes a tile for each level from
 * one template and adds a last one that announces more to come. What is open comes from
 * SettingsStore, so it outlives a second OpenLevelBoard within a test, and the badges compare the
 * number of levels with the one counted before. Tiles are numbered from 0, but the stable ids of
 * the levels from 1.
 */
#include <gmock/gmock.h>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/economy/menus/LevelSelectButton.h"
#include "game/economy/menus/LevelSelectButtonBadge.h"
#include "game/economy/menus/LevelSelectPanel.h"
#include "game/economy/menus/LevelSelectPanelBadge.h"
#include "tests/support/Boards.h"
#include "tests/support/MainScene.h"

using namespace engine;
using namespace UI::LevelSelect;
using Board = BoardManager::Board;

namespace {

/// Levels with the stable ids 1, 2, 3 ... on a board whose tiles have every content.
void OpenLevelBoard(int count, bool areLevelsLooped = true) {
    // The levels share one scene file and differ in their ids alone, which is enough here because
    // progress is kept by id. Clearing the controller's fields gives the board without looped
    // levels.
    MainScene scene;
    if (!areLevelsLooped) scene.controller.clear();
    scene.levels.clear();
    for (int i = 1; i <= count; ++i)
        scene.levels +=
            (i > 1 ? ", " : "") + std::string(R"({"sceneName": "Level01", "prefsID": )") + std::to_string(i) + "}";
    scene.objects = R"({"name": "Entry mark"},
        {"name": "Panel", "components": [{"type": "LevelSelectPanel", "originButton": "#Tile"},
            {"type": "LevelSelectPanelBadge", "badgeObjects": ["#Entry mark"]}], "children": [
        {"name": "Tile", "components": [{"type": "UiImage"}, {"type": "Button"}, {"type": "LevelSelectButton",
            "button": "#Tile", "title": "#Title", "levelImage": "#Tile", "lockedContent": "#Locked",
            "unlockedContent": "#Open", "comingSoonContent": "#Soon", "tryContent": "#Try",
            "levelCompletedContent": "#Done"}],
         "children": [{"name": "Title", "components": [{"type": "UiText"}]}, {"name": "Locked"}, {"name": "Open"},
            {"name": "Soon"}, {"name": "Try"}, {"name": "Done"},
            {"name": "Corner", "components": [{"type": "LevelSelectButtonBadge", "badgeObjects": ["#Mark"]}],
             "children": [{"name": "Mark"}]}]}]})";
    scene.Open();
}

// Hidden tiles are searched too, since most tests read them while the board is closed.
LevelSelectButton& Tile(int index) {
    for (auto* tile : FindAll<LevelSelectButton>(Inactive::Include))
        if (tile->Index() == index) return *tile;
    throw std::out_of_range("no tile");
}

/// The contents that a tile shows.
std::string Face(int index) {
    std::string shown;
    for (const char* part : {"Locked", "Open", "Soon", "Try", "Done"})
        if (Tile(index).Host()->Find(part)->IsActiveSelf()) shown += std::string(part) + " ";
    return shown;
}

bool IsMarked(int index) {
    return Tile(index).Host()->Find("Corner/Mark")->IsActiveSelf();
}

}  // namespace

TEST(LevelSelectPanel, ShowsWhatCanBePlayed) {
    // The key uses the stable id, so this opens level 2, which is tile 1.
    SettingsStore::SetInt("lu2", 1);
    OpenLevelBoard(3);
    // The first level is open without any entry in the store. It counts as done because the level
    // after it is open, while tile 1 is followed by a locked one.
    EXPECT_EQ(Face(0), "Open Done ");
    EXPECT_EQ(Face(1), "Open ");
    EXPECT_EQ(Face(2), "Locked Try ");
    // Three levels have the indexes 0 to 2, so index 3 is the announcing tile; its button is off.
    EXPECT_EQ(Face(3), "Locked Soon ");
    EXPECT_EQ(Tile(2).levelImage->color, Tile(2).lockedColor);
    EXPECT_EQ(Tile(2).title->Text(), "LEVEL: 3");
    EXPECT_FALSE(Tile(3).button->IsEnabled());

    // This call takes the index and not the id. It redraws the tile it opens, but the one before
    // it becomes done only with the full refresh below.
    LevelSelectController::Instance()->UnlockLevel(2);
    EXPECT_EQ(Face(2), "Open ");
    EXPECT_EQ(Face(1), "Open ");  // it was open before
    FindFirst<LevelSelectPanel>()->ForceRefreshButtons();
    EXPECT_EQ(Face(1), "Open Done ");

    OpenLevelBoard(3, false);
    EXPECT_EQ(Face(1), "Open Done ");
    // The last level has no next one whose opening could show that it was completed.
    EXPECT_EQ(Face(2), "Open ") << "it wasn't won yet";
}

TEST(LevelSelectPanel, PlaysOnlyOpenLevels) {
    SettingsStore::SetInt("lu2", 1);
    OpenLevelBoard(3);
    BoardManager::Instance()->ShowBoard(Board::levelSelect);
    // Tile 2 is locked, so the click must leave the current level at 0.
    Tile(2).button->clicked.Raise();
    EXPECT_EQ(LevelSelectController::CurrentLevelIndex(), 0);
    Tile(1).button->clicked.Raise();
    EXPECT_EQ(LevelSelectController::CurrentLevelIndex(), 1);
}

TEST(LevelSelectPanelBadge, MarksTheLevelsOfAnUpdateUntilThePlayerWasThere) {
    // The first start just remembers the number of levels. Nothing is marked, though every level
    // is new to the player.
    OpenLevelBoard(2);
    // FindObject doesn't find inactive objects, so a missing result means that the mark is hidden.
    EXPECT_FALSE(FindObject("Entry mark"));
    EXPECT_FALSE(IsMarked(0));

    OpenLevelBoard(3);
    EXPECT_TRUE(FindObject("Entry mark"));
    EXPECT_FALSE(IsMarked(1));
    EXPECT_TRUE(IsMarked(2));
    // The announcing tile comes after the new level but isn't one itself, so it gets no mark.
    EXPECT_FALSE(IsMarked(3));
    BoardManager::Instance()->ShowBoard(Board::levelSelect);
    // The marks are checked after the board has been both opened and left again.
    BoardManager::Instance()->ShowBoard(Board::playMenu);
    EXPECT_FALSE(FindObject("Entry mark"));
    EXPECT_FALSE(IsMarked(2));
}

TEST(LevelSelectPanelBadge, CountsAlsoWhenItsMenuComesLate) {
    // This scene has two levels and is running before the badge exists, so the badge can't rely on
    // seeing the start.
    MainScene().Open();
    // 0 means that nothing was counted yet, as on a first start, and gives no mark. With 1 counted
    // before and two levels now, one is new and the mark appears.
    for (int countedBefore : {0, 1}) {
        SettingsStore::SetInt("LevelSelectCount", countedBefore);
        SceneObject* mark = SceneObject::Create("Mark");
        // The mark has to be handed over before the badge starts, because its state is checked
        // right after this without a frame in between.
        auto* badge = Placed<LevelSelectPanelBadge>(SceneObject::Create("Levels"),
                                                    [&](LevelSelectPanelBadge& late) { late.badgeObjects = {mark}; });
        EXPECT_EQ(mark->IsActiveSelf(), countedBefore == 1);
        EXPECT_EQ(badge->LevelSelectCount(), 2);
    }
}
