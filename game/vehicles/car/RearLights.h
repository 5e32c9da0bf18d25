#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Shows the brake lights of the vehicle on the same object.
class RearLights : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> lights;

    void OnUpdate() override;
};
