#pragma once
#include "engine/physics/Collider.h"
#include "engine/render/FigureRenderer.h"
#include "game/core/audio/AudioEntity.h"

/// A panel that stops a vehicle without upgrades, with a dent; any other one makes a hole.
class OctagonBlendshapeHole : public engine::Component {
public:
    AudioEntity soundHitLowPower, soundHitHighPower;

    bool lowPower = false;
    bool onlyOnce = false;  ///< it has been hit

    void SetBlend();

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Ref<engine::FigureRenderer> mySkinedMesh;
    engine::Ref<engine::Collider> colider, trigger;  ///< the solid one and the volume
};
