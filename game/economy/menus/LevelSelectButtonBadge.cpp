/*
 * Switches the badge on one level tile by listening to LevelSelectPanelBadge. One event makes it
 * read its level index again from the tile above it, the other carries a level index and the new
 * state. On creation it also asks for the current state, as events raised earlier haven't reached
 * it.
 */
#include "game/economy/menus/LevelSelectButtonBadge.h"

#include "game/economy/menus/LevelSelectButton.h"
#include "game/economy/menus/LevelSelectPanelBadge.h"

using namespace engine;

namespace UI::LevelSelect {

void LevelSelectButtonBadge::OnCreate() {
    // With no badge objects there is nothing to switch, so it doesn't subscribe at all.
    if (badgeObjects.empty()) return;
    using Badge = LevelSelectPanelBadge;
    Badge::InitializeLevelButtonBadgeEvent.Subscribe(this, &LevelSelectButtonBadge::InitializeLevelButtonBadgeEvent);
    Badge::LevelButtonBadgeEvent.Subscribe(this, &LevelSelectButtonBadge::LevelSelectIndexEvent);
    // The index has to be read before CanShowLevelBadge is asked about it.
    InitializeLevelButtonBadgeEvent();
    const auto* entry = Badge::Instance();  // none while the way to the level board is hidden
    SetBadge(entry && entry->CanShowLevelBadge(levelIndex));
}

void LevelSelectButtonBadge::InitializeLevelButtonBadgeEvent() {
    if (const auto* tile = Above<LevelSelectButton>())
        levelIndex = tile->Index();
    else
        SetBadge(false);
}

void LevelSelectButtonBadge::LevelSelectIndexEvent(int index, bool enableBadge) {
    // The event goes to all tiles, so each picks out its own level.
    if (index == levelIndex) SetBadge(enableBadge);
}

void LevelSelectButtonBadge::SetBadge(bool state) const {
    for (const auto& badge : badgeObjects) badge->SetActive(state);
}

DESCRIBE(LevelSelectButtonBadge, Component) {
    FIELDS(badgeObjects);
}

}  // namespace UI::LevelSelect
