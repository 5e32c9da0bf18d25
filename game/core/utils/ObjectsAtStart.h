#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Switches objects on or off when the scene begins.
class EnableObjectAtStart : public engine::Component {
public:
    bool useAsDisable = false;
    bool atCreation = false;  ///< else when it starts
    std::vector<engine::Ref<engine::SceneObject>> targetObjects;

    void OnCreate() override;
    void OnStart() override;
};

/// Leaves its parent when a run starts.
class UnparentAtGameplayStart : public engine::Component {
public:
    bool setIsTriggerToFalse = true;  ///< its volume becomes solid

    void OnUpdate() override;
};
