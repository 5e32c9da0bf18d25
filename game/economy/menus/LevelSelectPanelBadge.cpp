/*
 * Decides which levels are new to the player and tells the badges. Two stored facts work together:
 * the number of levels last counted, which reveals that an update brought more, and a mark for
 * each level the player already knows. Once the level controller is ready, the ids are copied, the
 * levels counted and the states announced through LevelButtonBadgeEvent. Hiding the level board
 * marks everything as known and switches the badges off.
 */
#include "game/economy/menus/LevelSelectPanelBadge.h"

#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "game/core/levels/LevelSelectController.h"

using namespace engine;

namespace UI::LevelSelect {

void LevelSelectPanelBadge::OnCreate() {
    SceneSingleton::OnCreate();
    using Levels = LevelSelectController;
    Levels::InitializedEvent.Subscribe(this, &LevelSelectPanelBadge::LevelSelectControllerInitialized);
    if (auto* boards = BoardManager::Instance()) boards->OnBoardHide.Subscribe(this, &LevelSelectPanelBadge::BoardHide);
    // A menu that slides in creates its buttons late.
    const auto* levels = Levels::Instance();
    if (levels && levels->IsInitialized) LevelSelectControllerInitialized();
}

void LevelSelectPanelBadge::LevelSelectControllerInitialized() {
    // Raised ahead of the states below, so tile badges can prepare before they receive one.
    InitializeLevelButtonBadgeEvent.Raise();
    levelParams.clear();
    for (const auto& level : LevelSelectController::Instance()->LevelParameters()) levelParams.push_back(level.prefsID);
    CountLevels();
    SetBadge(CanShowBadge());
    // Runs one past the last level to reach the extra tile too; CanShowLevelBadge answers false
    // for that index.
    for (int i = 0; i <= int(levelParams.size()); ++i) LevelButtonBadgeEvent.Raise(i, CanShowLevelBadge(i));
}

/// A newcomer knows all levels; whoever counted fewer before has new ones.
void LevelSelectPanelBadge::CountLevels() {
    const int count = int(levelParams.size());
    const int countedBefore = LevelSelectCount();
    // Equal or fewer levels change nothing, so a badge that is still pending survives a restart.
    if (countedBefore >= count && countedBefore != 0) return;
    SetLevelSelectCount(count);
    // Going from 8 counted levels to 10 switches the badge on and leaves the two added ones
    // without a known mark. Going from 0 to 10 keeps it off, and the loop below marks all 10 as
    // known.
    SetCanShowBadge(countedBefore != 0);
    if (countedBefore != 0) return;
    for (int i = 0; i < count; ++i) CanShowLevelBadge(i, false);
}

static std::string KnownKey(int prefsID) {
    return FormatList(LevelSelectPanelBadge::LevelWasInBuildPref, {prefsID});
}

bool LevelSelectPanelBadge::CanShowLevelBadge(int index) const {
    if (index < 0 || index >= int(levelParams.size())) return false;
    return SettingsStore::GetInt(KnownKey(levelParams[index])) == 0;
}

void LevelSelectPanelBadge::CanShowLevelBadge(int index, bool state) const {
    // Stored the other way round: 1 means known. A level without an entry reads as 0 and is
    // therefore new. The key uses prefsID, so a level keeps its mark when its position changes.
    SettingsStore::SetInt(KnownKey(levelParams.at(index)), state ? 0 : 1);
}

void LevelSelectPanelBadge::SetBadge(bool state) const {
    for (const auto& badge : badgeObjects) badge->SetActive(state);
}

void LevelSelectPanelBadge::BoardHide(BoardManager::Board board) {
    if (board != BoardManager::Board::levelSelect) return;
    SetCanShowBadge(false);
    SetBadge(false);
    for (int i = 0; i < int(levelParams.size()); ++i) {
        // Levels already known are skipped, which spares a write and an event for each.
        if (!CanShowLevelBadge(i)) continue;
        CanShowLevelBadge(i, false);
        LevelButtonBadgeEvent.Raise(i, false);
    }
}

DESCRIBE(LevelSelectPanelBadge, Component) {
    FIELDS(badgeObjects);
}

}  // namespace UI::LevelSelect
