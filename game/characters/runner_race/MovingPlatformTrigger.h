#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// A volume on a moving platform that carries along whatever stands in it.
class MovingPlatformTrigger : public engine::Component {
public:
    void OnStart() override { lastPosition = Position(); }
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::Vector3 lastPosition;
    std::vector<engine::Ref<engine::SceneObject>> objectsOnPlatform;
};
