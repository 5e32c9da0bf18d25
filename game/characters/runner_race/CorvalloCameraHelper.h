#pragma once
#include "engine/scene/Component.h"

/// Lifts the race camera while it is stuck in the level. Its object has a trigger shape and a kinematic body.
class CorvalloCameraHelper : public engine::Component {
public:
    std::string ignoredLayerName = "Character";
    float maxYOffset = 2;                   ///< metres
    float raiseSpeed = 1, returnSpeed = 1;  ///< metres per second
    float triggerActivationDelay = 0.3f;    ///< seconds in the level before it rises
    float triggerExitDelay = 0.3f;          ///< seconds in the clear before it sinks

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    bool MustRise();

    engine::Vector3 initialLocalPosition;
    int overlapCount = 0;
    int ignoredLayer = -1;
    float collisionTimer = 0, clearTimer = 0;
    bool isPermanentlyOverlapping = false;
    float raiseAmount = 0;
};
