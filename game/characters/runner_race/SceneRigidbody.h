#pragma once
#include "engine/physics/Body.h"
#include "engine/scene/SceneEvent.h"

/// A prop that carries the first runner who steps on it for a moment and then falls.
class SceneRigidbody : public engine::Component {
public:
    engine::Vector2 activateDelay{0.1f, 0.5f};  ///< least and most seconds before it falls
    engine::SceneEvent<> onTriggerEnterEvent;
    float delayedEventTime = 0;  ///< seconds; 0: never
    engine::SceneEvent<> onTriggerEnterDelayedEvent;
    bool playSoundFromAdd3DAudioSource = false;  ///< the emitter on the same object sounds too

    void ActivateRigid();

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void HoldStill();
    void RaiseDelayedEvent() { onTriggerEnterDelayedEvent.Raise(); }

    bool triggerEnterActivated = false;
    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::Collider> coll;
};
