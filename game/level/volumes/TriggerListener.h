#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

/// Tells others that something solid came in.
class TriggerListener : public engine::Component {
public:
    engine::Event<> OnTriggerEnterHandle;

    void OnTriggerEnter(engine::Collider& other) override;
};
