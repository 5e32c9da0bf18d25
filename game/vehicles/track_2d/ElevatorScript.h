#pragma once
#include "engine/physics2d/Collider2D.h"

/// The volume on a rising platform: lifts the 2D car along.
class ElevatorScript : public engine::Component {
public:
    engine::Ref<engine::SceneObject> targetTransPosY;  ///< the platform

    /// For good.
    void ForceDisableTrigger();

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnTriggerExit2D(engine::Collider2D& other) override;

private:
    void LetGo();

    engine::Ref<engine::Collider2D> coll2D;
    engine::Ref<engine::Collider2D> carShape;  ///< the one of the car that came in
    float lastHeight = 0;                      ///< of the platform
    bool isForceDisabled = false;
};
