#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// A volume of the 2D levels that reacts to the player's car.
class Collider2DTriggerEvent : public engine::Component {
public:
    /// The car came in (true) or left a volume that suspends the game over.
    static inline engine::Static<engine::Event<bool>> IgnoreGameOverVelocityEvent, IgnoreGameOverUpsideDownEvent;
};
