#pragma once
#include "engine/scene/Component.h"

/// A brick of a flat wall: some time after the car has touched it, the car drives through it.
class WallBrick2D : public engine::Component {
public:
    bool wasTriggered = false;

    void DoTrigger();

    void OnContactEnter2D(const engine::Contact2D& contact) override;
};
