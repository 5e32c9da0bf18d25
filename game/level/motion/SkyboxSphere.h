#pragma once
#include "engine/scene/Component.h"

/// Keeps the sky around the player until the run is won.
class SkyboxSphere : public engine::Component {
public:
    engine::Ref<engine::SceneObject> target;  ///< found when empty: the rider, else the vehicle

    void OnUpdate() override;
};
