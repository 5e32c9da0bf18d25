#pragma once
#include "engine/scene/Component.h"

/// Leaves an explosion or a wreck behind where it first touches something.
class Rocket : public engine::Component {
public:
    engine::Ref<engine::SceneObject> objectToShow;

    void OnContactEnter(const engine::Contact& contact) override;
};
