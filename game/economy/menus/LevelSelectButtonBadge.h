#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace UI::LevelSelect {

/// The mark of a new level on its tile.
class LevelSelectButtonBadge : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> badgeObjects;

    void InitializeLevelButtonBadgeEvent();
    void LevelSelectIndexEvent(int index, bool enableBadge);
    void SetBadge(bool state) const;

    void OnCreate() override;

private:
    int levelIndex = -1;  ///< -1 = not looked up yet
};

}  // namespace UI::LevelSelect
