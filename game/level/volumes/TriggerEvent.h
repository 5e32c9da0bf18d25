#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneEvent.h"

/// Raises an event when something of its layers comes in, and a second one later.
class TriggerEvent : public engine::Component {
public:
    engine::SceneEvent<> OnTriggerEnterEvent, OnTriggerEnterEventWithDelay;
    float eventDelay = 1;  ///< seconds of real time
    engine::LayerMask layerMask = engine::LayerMask::None;
    bool onlyOnce = true;
    bool disableRenderer = true;
    bool triggered = false;

    void DoTrigger();

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Routine RaiseLater();
};
