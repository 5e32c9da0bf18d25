#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// The player's car of the 2D jump levels.
class CarController : public engine::Component {
public:
    static inline engine::Static<engine::Event<>> TriggeredGameOverVelocityEvent, TriggeredGameOverUpsideDownEvent;
    static inline engine::Static<bool> IgnoreGameOverVelocity{false}, IgnoreGameOverUpsideDown{false};

    static CarController* Instance() {
        if (!instance) instance = engine::FindFirst<CarController>();
        return instance;
    }

    void TryGameOver() {}

private:
    static inline engine::Static<engine::Ref<CarController>> instance;
};
