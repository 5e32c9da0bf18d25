#pragma once
#include "engine/physics/Body.h"
#include "game/level/Refs.h"

/// Pushes a list of bodies once when the vehicle comes in.
class TriggerAddForce : public engine::Component {
public:
    Refs<engine::Body> rigidsToAddForce;
    engine::Vector3 forceToAdd;  ///< metres per second
    bool triggered = false;

    void AddForce();

    void OnTriggerEnter(engine::Collider& other) override;
};
