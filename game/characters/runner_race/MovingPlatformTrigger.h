#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// A volume on a moving platform that carries along whatever stands in it.
class MovingPlatformTrigger : public engine::Component {
public:
    void OnStart() override { lastPosition = Position(); }
    void OnPhysicsStep() override { objectsOnPlatform.clear(); }
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override { Carry(other); }
    void OnTriggerStay(engine::Collider& other) override { Carry(other); }

private:
    void Carry(const engine::Collider& other);

    engine::Vector3 lastPosition;
    std::vector<engine::Ref<engine::SceneObject>> objectsOnPlatform;  ///< in the last physics step
};
