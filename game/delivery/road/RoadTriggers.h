#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"
#include "game/delivery/vehicle/VehicleEffects.h"

class TrainStopTrigger;
namespace engine {
class ClipPlayer;
class Collider;
class Renderer;
}  // namespace engine

/// Something beside the path that moves when the vehicle comes near.
class TrainSceneTrigger : public engine::Component {
public:
    enum class ActionType : int32_t { none, playAnimation };

    ActionType actionType = ActionType::none;

    engine::Ref<engine::Collider> col;
    engine::Ref<engine::ClipPlayer> myAnim;

    void Activate();
    void OnStart() override;

private:
    void BeReady();
};

/// The wider surroundings of a stop: a vehicle that leaves them while it was busy elsewhere will back up to the stop.
class DetectStopTriggerFix : public engine::Component {
public:
    engine::Ref<TrainStopTrigger> tst;

    void OnStart() override;
    void OnTriggerExit(engine::Collider& other) override;
};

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
