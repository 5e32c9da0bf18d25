#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

/// An object that exists only on some levels.
class LevelDependentObject : public engine::Component {
public:
    std::vector<uint8_t> objectActivePerLevelIndex;  ///< one flag for each level; none = inactive

    void OnStart() override;

private:
    void LevelLoaded(const std::string& sceneName, bool success, const std::vector<engine::SceneObject*>& roots);
    void ShowOnItsLevels();
};
