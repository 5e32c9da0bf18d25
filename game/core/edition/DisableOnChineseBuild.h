#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace MultiProject {

/// Shows some objects and hides others in the restricted build, and the other way round elsewhere.
class DisableOnChineseBuild : public engine::Component {
public:
    bool disableThisObject = true;
    std::vector<engine::Ref<engine::SceneObject>> disableObjects;
    std::vector<engine::Ref<engine::SceneObject>> enableObjects;

    void OnCreate() override;
};

}  // namespace MultiProject
