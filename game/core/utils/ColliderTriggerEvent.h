#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/SceneEvent.h"

/// A volume that tells the scene when the player's vehicle comes in and leaves; it can also push and shake.
class ColliderTriggerEvent : public engine::Component {
public:
    bool canUseManyTimes = false;
    engine::SceneEvent<engine::Collider*> TriggerEnterEvent, TriggerExitEvent;
    float constantInputForceZ = 0;   ///< from then on the vehicle is driven by it; 0: unchanged
    bool useShakeEnterExit = false;  ///< the camera shakes for as long as the vehicle is inside
    float shakeForceMultiplier = 1;
    bool useShake = false;
    float shakeDuration = 0.33f, shakeDelay = 0;  ///< seconds

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void StartShake();
    void Shake();
    void EndShake();

    bool wasEnter = false, wasExit = false;
    int triggerCount = 0;  ///< shapes of the vehicle that are inside
    float defShakeMultiplier = 1;
};
