#pragma once
#include "engine/scene/Component.h"

/// Throws a car that comes down on it up again.
class Trampoline2D : public engine::Component {
public:
    // After the bounce, in metres per second: from one trampoline to the next it is always the same hop.
    float upSpeed = 13, forwardSpeed = 18;
    float paceKept = 0;       ///< share of its pace that a faster car keeps
    bool turnsLevel = false;  ///< nobody flies off head first

    void OnTriggerEnter2D(engine::Collider2D& other) override;
};
