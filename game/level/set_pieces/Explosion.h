#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"
#include "game/level/Refs.h"

/// A charge that the vehicle sets off: for a second it pushes everything around it away.
class Explosion : public engine::Component {
public:
    engine::SceneEvent<> OnExplosionEvent;  ///< in some editions
    float radius = 5;                       ///< metres
    float power = 10;                       ///< newtons
    float lift = 30;                        ///< metres below it, from where it pushes
    Refs<engine::SceneObject> enableOnExplosion, disableOnExplosion;

    bool explode = false;
    float activeTime = -1;  ///< seconds left

    void Explode();

    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    std::vector<engine::Collider*> reached;  ///< of the current step
};
