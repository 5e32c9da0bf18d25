#pragma once
#include "engine/scene/Component.h"

/// Stretches its object for wired events.
class AddScale : public engine::Component {
public:
    void AddScaleX(float d) { Host()->SetLocalScale(Host()->LocalScale() + engine::Vector3::Right * d); }
};
