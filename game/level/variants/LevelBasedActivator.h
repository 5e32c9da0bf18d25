#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "game/level/Refs.h"

/// Shows its children and other objects on the levels of its list only, or everywhere else.
class LevelBasedActivator : public engine::Component {
public:
    enum class Mode : int32_t { ActivateOnListedLevels, DeactivateOnListedLevels };

    std::vector<std::string> levelNames;  ///< scene names in any letter case
    Mode mode = Mode::ActivateOnListedLevels;
    bool affectChildren = true;
    Refs<engine::SceneObject> targets;

    void UpdateState(const std::string& currentLevelName);
    bool IsLevelListed(const std::string& name) const;
    void ApplyState(bool active);

    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override { StartRoutine(WaitForLevel(), "WaitForLevel", engine::WhenHidden::GoOn); }

private:
    engine::Routine WaitForLevel();
    void LevelLoaded(const std::string& name, bool success, const std::vector<engine::SceneObject*>& roots);
};
