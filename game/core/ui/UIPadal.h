#pragma once
#include "engine/scene/Component.h"

/// A pedal that goes down while any finger or key does.
class UIPadal : public engine::Component {
public:
    engine::Ref<engine::SceneObject> padalOn, padalOff;

    void OnUpdate() override;
};
