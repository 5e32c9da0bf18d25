#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

/// A stretch of the route on which the player's vehicle shows that it turns.
class TurnSignalsTrigger : public engine::Component {
public:
    bool isLeftSignal = false;

    engine::Ref<engine::Renderer> rend;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override { Signal(other, true); }
    void OnTriggerExit(engine::Collider& other) override { Signal(other, false); }

private:
    void Signal(engine::Collider& other, bool on) const;
};
