#pragma once
#include "engine/scene/Component.h"

/// Keeps the picture of a wheel at its place without turning it.
class Wheel2D : public engine::Component {
public:
    engine::Ref<engine::SceneObject> wheelColliderTrans;  ///< the wheel's body
    engine::Ref<engine::SceneObject> staticSpriteTrans;

    void OnEnable() override;
    void OnUpdate() override;
};
