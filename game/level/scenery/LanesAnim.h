#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Event.h"
#include "engine/physics/Body.h"
#include "game/level/Refs.h"

/// Something that moves along its lane until it is knocked loose.
class LaneAnim : public engine::Component {
public:
    int waveID = 0;  ///< place in the wave of lanes, 0..12

    engine::Event<LaneAnim*> OnAnimEnd;
    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::ClipPlayer> anim;
    float animLength = 0;     ///< seconds
    float firstAnimTime = 0;  ///< where its first round begins, seconds
    bool initialized = false, firstPlay = true;
    bool isLoose = false;

    void PlayAnim();
    /// From then on only physics moves it.
    void EnableRigid();

    void OnCreate() override { Init(); }
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void Init();
    engine::Routine RestartCor();
};

/// Sets its lanes going in waves.
class LanesAnim : public engine::Component {
public:
    Refs<LaneAnim> lanes;  ///< one for each child

    void OnStart() override;

private:
    void HandleGameplayStart();
    void HandleAnimEnd(LaneAnim* lane);
    engine::Routine PlayLater(engine::Ref<LaneAnim> lane, float delay);
};
