#pragma once
#include "engine/scene/Component.h"

/// Turns its object to a target; without one to the main camera.
class LookAtTarget : public engine::Component {
public:
    engine::Ref<engine::SceneObject> customTarget;
};
