#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/core/ui/BoardManager.h"

namespace UI::LevelSelect {

/// Marks the way to the level board after an update brought levels, until the player has been there.
class LevelSelectPanelBadge : public Utils::SceneSingleton<LevelSelectPanelBadge> {
public:
    static constexpr const char* LevelSelectCountPref = "LevelSelectCount";
    static constexpr const char* LevelSelectBadgePref = "LevelSelectBadge";
    static constexpr const char* LevelWasInBuildPref = "LevelWasInBuild_{0}";

    static inline engine::Static<engine::Event<>> InitializeLevelButtonBadgeEvent;
    /// Level index and whether it is new.
    static inline engine::Static<engine::Event<int, bool>> LevelButtonBadgeEvent;

    std::vector<engine::Ref<engine::SceneObject>> badgeObjects;

    int LevelSelectCount() { return _levelSelectCount.ValueInt(); }  ///< levels when last counted; 0 = never
    void SetLevelSelectCount(int count) { _levelSelectCount.SetInt(count); }
    bool CanShowBadge() { return _canShowBadge.ValueInt() == 1; }
    void SetCanShowBadge(bool state) { _canShowBadge.SetInt(state); }

    /// The level is new to the player.
    bool CanShowLevelBadge(int index) const;
    void CanShowLevelBadge(int index, bool state) const;
    void SetBadge(bool state) const;

    void OnCreate() override;

private:
    DESCRIBED;

    void LevelSelectControllerInitialized();
    void CountLevels();
    void BoardHide(BoardManager::Board board);

    StoredValue _levelSelectCount{LevelSelectCountPref, 0};
    StoredValue _canShowBadge{LevelSelectBadgePref, 0};
    std::vector<int> levelParams;  ///< stable ids of the levels
};

}  // namespace UI::LevelSelect
