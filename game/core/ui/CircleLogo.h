#pragma once
#include "engine/scene/Component.h"

/// Turns by quarters until the level is won.
class CircleLogo : public engine::Component {
public:
    void OnStart() override;

private:
    engine::Routine Turn();
};
