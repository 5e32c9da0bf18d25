#pragma once
#include <string>

#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Body.h"

/// Plays one clip from the start and another once the run has begun and the first has ended.
class AnimationController : public engine::Component {
public:
    float firstAnimationDelay = 0;  ///< seconds
    std::string firstAnimation, animatonOnGameplay;
    bool animSpeedByVelocity = false;  ///< the first clip runs as fast as a body moves
    float minAnimSpeed = 1, maxAnimSpeed = 1;
    engine::Ref<engine::Body> targetRigidbody;
    float targetMaxVelocity = 0;  ///< metres per second for the highest speed, at least 1

    engine::Ref<engine::ClipPlayer> anim;
    bool isGameplay = false;

    void OnCreate() override;
    void OnStart() override { StartRoutine(PlayFirst(), "PlayFirst"); }
    void OnUpdate() override;

private:
    engine::Routine PlayFirst();
    void HandleGameplayStart() { isGameplay = true; }
};
