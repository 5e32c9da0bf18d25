#pragma once
#include "engine/scene/Component.h"

/// A crate on the road that unlocks one of the special hits, as long as that is locked on the current level.
class UnlockHitCrate : public engine::Component {
public:
    int hitIndex = 1;  ///< button of the pre-gameplay board
    engine::Ref<engine::SceneObject> hitParticles, glowParticles;

    void Collect();
    void UpdateVisibility();

    void OnStart() override;
    void OnUpdate() override;

private:
    bool waitForGameplay = false;
    bool collected = false;
};
