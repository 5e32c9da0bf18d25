#pragma once
#include "engine/scene/Component.h"

/// Turns as another object does and shares its local height.
class CloneRotation : public engine::Component {
public:
    engine::Ref<engine::SceneObject> target;

    void OnUpdate() override;
};
