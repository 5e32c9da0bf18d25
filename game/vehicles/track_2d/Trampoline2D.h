#pragma once
#include "engine/scene/Component.h"

/// Throws a car that comes down on it up again.
class Trampoline2D : public engine::Component {
public:
    float upSpeed = 16;       ///< metres per second after the bounce
    float leastForward = 12;  ///< the same; nobody hops on the spot for ever

    void OnTriggerEnter2D(engine::Collider2D& other) override;
};
