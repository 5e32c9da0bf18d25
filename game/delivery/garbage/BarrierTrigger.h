#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

/// A barrier that stays open while somebody is in its volume.
class BarrierTrigger : public engine::Component {
public:
    engine::Ref<engine::SceneObject> barrierObject;           ///< the arm
    engine::LayerMask triggerLayers;                          ///< who opens it
    engine::Vector3 closedRotation, openRotation{-90, 0, 0};  ///< degrees
    float rotationSpeed = 3;                                  ///< degrees in 1/60 s

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::Quaternion targetRotation;
    int objectsInside = 0;
};
