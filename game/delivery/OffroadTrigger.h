#pragma once
#include "engine/scene/SceneEvent.h"
#include "game/delivery/TruckParticlesController.h"

namespace engine {
class Renderer;
}

/// Where the ground changes: what enters drives slower or faster from here on, and its wheels throw up other dirt.
class OffroadTrigger : public engine::Component {
public:
    engine::SceneEvent<> TriggerEnterEvent;
    float offroadFactor = 0.5f;
    bool useDiffrentSlowDownFactor = false;  ///< else the off-road factor slows down too
    float slowDownFactor = 0.5f;
    TruckParticlesController::ParticleType particleType = TruckParticlesController::ParticleType::none;

    engine::Ref<engine::Renderer> rend;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
};
