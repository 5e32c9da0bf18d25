#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/SceneEvent.h"

/// Tells the scene about every shape that comes into its volume or leaves it.
class TriggerZoneEvent : public engine::Component {
public:
    engine::SceneEvent<engine::Collider*> OnEnter, OnExit;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override { OnEnter.Raise(&other); }
    void OnTriggerExit(engine::Collider& other) override { OnExit.Raise(&other); }
};
