#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/render/effects/ParticleSystem.h"

/// A dragon that flies up when the run starts, watches the rider and breathes fire at who comes close, once.
class CastleDragon : public engine::Component {
public:
    engine::Ref<engine::ParticleSystem> jawFireParticle;  ///< hidden until then
    std::string idleAnimName = "HangUpInTheAir[loop]";
    std::string fireAnimName = "HangUpInTheAir[fire_breathing_loop]";
    engine::Vector3 gameplayTargetPos;  ///< where it flies to, in the world
    float startLookingDelay = 0;        ///< seconds of the run
    float fireParticlesDelay = 0;       ///< seconds

    engine::Ref<engine::ClipPlayer> anim;
    bool animPlayed = false;
    engine::Ref<engine::SceneObject> target;
    engine::Vector3 targetPos;  ///< what it looks at follows the target slowly
    bool setGameplayPos = false, allowLooking = false;
    float lerpRotationSpeed = 0;  ///< share of the way per second

    void PlayAnim();

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Routine WaitForPlayer();
    void FlyToPlace();
    void Watch();
    void ShowFire() { jawFireParticle->Host()->SetActive(true); }
};
