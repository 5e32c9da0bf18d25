#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

/// Switches objects on and off by the selected level.
class LevelObjectsController : public engine::Component {
public:
    struct LevelObjects {
        int levelIndex = 0;  ///< for the reader: the place in the list counts
        std::vector<engine::Ref<engine::SceneObject>> enableObjs, disableObjs;  ///< one in both ends up off
    };

    std::vector<LevelObjects> levelObjects;

    void LoadElements(int index);

    void OnCreate() override;
    void OnStart() override;

private:
    void LevelLoaded(const std::string&, bool, const std::vector<engine::SceneObject*>&) { OnStart(); }
};
