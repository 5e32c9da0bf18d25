#pragma once
#include "game/level/animation/AnimatedFigure.h"

/// A figure that plays random clips until the player hits it.
class AnimationPlayer : public AnimatedFigure {
public:
    float velocityMultiplier = -1;                ///< share of the hitter's velocity that it takes; at most 0: none
    float animSpeed = 1;                          ///< of the default clip
    bool doLoop = false;                          ///< one clip after the other
    engine::Vector2 cursorNormalizedTimeAtStart;  ///< range of the default clip's start; used when y isn't 0
    engine::Vector2 delatAtStart{0, 1.5f};        ///< range, seconds
    bool collisionWithCarLayer = false;           ///< the vehicle frees it too
    std::string defaultAnimName = "Anim";

    bool isReady = false;

    void OnStart() override { StartRoutine(Begin(), "Begin"); }
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Routine Begin();
};
