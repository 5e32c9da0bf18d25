/*
 * Declares a hazard that works once and reacts to trigger entries and solid contacts alike.
 */
#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

/// Destroys the vehicle that touches it.
class DestroyTrigger : public engine::Component {
public:
    bool disableRenderer = false;
    // Set by the first vehicle and not cleared by this class; other objects leave it unchanged.
    bool wasTriggered = false;
    engine::SceneEvent<> OnDestroyEvent;

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    void Touch(const engine::Collider& other);
};
