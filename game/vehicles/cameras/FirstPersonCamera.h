#pragma once
#include "engine/render/Camera.h"
#include "game/economy/roster/NewCarCounterManager.h"

class RagdollController;

/// A camera in the rider's head for work on levels. It never runs in the game.
class FirstPersonCamera : public engine::Component {
public:
    bool ENABLE = false;
    engine::Vector3 startPosition{0, -0.25f, 1}, startRotationEuler{75, 0, 0};
    engine::Vector3 physicEnabledPosition;  ///< once the rider has left the vehicle

    void HandleSelectedCarEvent(const NewCarCounterManager::CarSettings& settings);

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::Camera> cam;
    engine::Ref<RagdollController> ragdollController;
    bool allowChangeCam = true;  ///< its near plane is still the scene's
};
