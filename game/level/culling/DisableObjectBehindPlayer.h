#pragma once
#include "engine/scene/Component.h"

/// Switches its object off once the player's vehicle has passed it.
class DisableObjectBehindPlayer : public engine::Component {
public:
    void CheckObject() {}
};
