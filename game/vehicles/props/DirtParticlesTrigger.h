#pragma once
#include "engine/scene/Component.h"

/// Sprinkles the vehicle with dirt while it drives through for the first time.
class DirtParticlesTrigger : public engine::Component {
public:
    int spawnCount = 50;  ///< particles every half second

    bool wasEnter = false, wasExit = false;
    int triggerCount = 0;  ///< shapes of the vehicle inside

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::Routine SpawnDirtLoop(engine::Ref<engine::Collider> vehicle);
};
