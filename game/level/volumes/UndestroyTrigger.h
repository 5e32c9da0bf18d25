#pragma once
#include "engine/scene/Component.h"

/// Nothing damages the vehicle while it is inside.
class UndestroyTrigger : public engine::Component {
public:
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
};
