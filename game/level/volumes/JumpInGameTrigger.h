#pragma once
#include "engine/physics/Collider.h"

class PlayerAnimController;

/// Where the runners of a race begin, end or prepare a jump.
class JumpInGameTrigger : public engine::Component {
public:
    bool itIsPreJumpTrigger = false;
    bool isEndTrigger = false;
    bool useShake = false;
    float shakeDuration = 0.5f;  ///< seconds

    bool playerWasEnter = false;
    engine::Ref<engine::Collider> collider;

    void DisbaleCameraShake();

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void StartPlayer(PlayerAnimController& runner);
    void Ignore(const PlayerAnimController& runner) const;
};
