/*
 * Fills the level board with tiles and keeps their state current. Nothing is built until the level
 * controller reports that it is initialized; then the tiles are created, refreshed once, and the
 * unlock and board events are subscribed. From there those events lead back to RefreshButton,
 * which asks the controller for the state of one level and passes it to its tile. Tile positions
 * in levelButtons equal level indices, with one extra tile after the last level.
 */
#include "game/economy/menus/LevelSelectPanel.h"

#include "engine/ui/ScrollView.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/ListItems.h"
#include "game/economy/menus/LevelSelectButton.h"

using namespace engine;

namespace UI::LevelSelect {

void LevelSelectPanel::OnCreate() {
    scrollRect = Below<ScrollView>(Inactive::Include);
    originButton->Host()->SetActive(false);
    LevelSelectController::InitializedEvent.Subscribe(this, &LevelSelectPanel::LevelSelectControllerInitialized);
}

void LevelSelectPanel::LevelSelectControllerInitialized() {
    using Levels = LevelSelectController;
    // Dropped at once so that a second raise of the event cannot build the tiles again.
    Levels::InitializedEvent.Unsubscribe(this, &LevelSelectPanel::LevelSelectControllerInitialized);
    levelManager = Levels::Instance();
    ShowSliderOnID = levelManager->CurrentSelectedLevelIndex();
    CreateButtons();
    if (auto* board = Above<BoardAnim>()) board->RefreshAdditionalContent(false);
    RefreshButtons();
    // Subscribed only now because the handlers index levelButtons, which CreateButtons has just
    // filled.
    Levels::LevelUnlockedEvent.Subscribe(this, &LevelSelectPanel::LevelUnlockedEvent);
    Levels::LevelUnlockedByVideoEvent.Subscribe(this, &LevelSelectPanel::LevelUnlockedByVideoEvent);
    if (auto* boards = BoardManager::Instance()) boards->OnBoardShow.Subscribe(this, &LevelSelectPanel::BoardShow);
}

// With 10 levels this makes 11 tiles: 0 to 9 take their sprite and stars from the level, while
// tile 10 gets the coming-soon sprite and no stars, since there is no level 10 to read.
void LevelSelectPanel::CreateButtons() {
    const auto& levels = levelManager->LevelParameters();
    const int count = int(levels.size());
    levelButtons = MakeListItems(originButton, count + 1);
    for (int i = 0; i <= count; ++i) {
        const bool isLevel = i < count;
        levelButtons[i]->Init(i, isLevel ? levels[i].sprite : levelManager->comingSoonSprite, !isLevel,
                              isLevel ? levelManager->GetReachedStars(i) : 0);
        PlaceListItem(levelButtons[i]->Host(), &guiSpeedCurve, i);
        levelButtons[i]->Host()->SetActive(true);
    }
}

void LevelSelectPanel::RefreshButton(int index, bool force) const {
    const bool isUnlocked = levelManager->IsLevelUnlocked(index);
    const bool isUnlockedTemporary = levelManager->IsLevelUnlockedTemporary(index);
    // After the last level nothing is unlocked: it would answer for itself.
    const bool isLast = index + 1 >= int(levelManager->LevelParameters().size());
    // A level counts as completed when the one after it is unlocked. With 10 levels, index 8 asks
    // about level 9, while 9 and the extra tile 10 are never completed.
    const bool isCompleted = !isLast && levelManager->IsNextLevelUnlocked(index);
    if (force)
        levelButtons[index]->SetForceButtonState(isUnlocked, isUnlockedTemporary, isCompleted);
    else
        levelButtons[index]->SetButtonState(isUnlocked, isUnlockedTemporary, isCompleted);
}

void LevelSelectPanel::RefreshButtons() {
    for (int i = 0; i < int(levelButtons.size()); ++i) RefreshButton(i, false);
}

void LevelSelectPanel::ForceRefreshButtons() {
    for (int i = 0; i < int(levelButtons.size()); ++i) RefreshButton(i, true);
}

void LevelSelectPanel::ClickBackButton() {
    levelManager->ButtonBack();
}

void LevelSelectPanel::BoardShow(BoardManager::Board board) {
    if (board != BoardManager::Board::levelSelect) return;
    if (ShowSliderOnID != -1) {
        // The position runs from 1 at the first tile to 0 at the last. With 11 tiles, level 5
        // gives 1 - 5/10 = 0.5.
        if (scrollRect) scrollRect->SetVerticalPosition(1 - float(ShowSliderOnID) / float(levelButtons.size() - 1));
        // Used up, so later showings leave the list where the player scrolled it.
        ShowSliderOnID = -1;
    }
    RefreshButtons();
}

void LevelSelectPanel::LevelUnlockedByVideoEvent(int levelID, const std::string&) {
    // Only this tile is redrawn, and with force, so it is redrawn even if its unlocked state did
    // not change.
    if (levelID >= 0 && levelID < int(levelButtons.size())) RefreshButton(levelID, true);
}

DESCRIBE(LevelSelectPanel, Component) {
    FIELDS(guiSpeedCurve, originButton);
    OPERATIONS(RefreshButtons, ForceRefreshButtons, ClickBackButton);
}

}  // namespace UI::LevelSelect
