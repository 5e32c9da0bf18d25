#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

class AnimatedObject;

/// Decorations that move faster in the race of a faster player.
class GameplaySpeedAnimatedObject : public engine::Component {
public:
    float minSpeed = 0.5f, maxSpeed = 3;
    Refs<AnimatedObject> anims;

    /// The player's target speed and its share between the slowest and the fastest.
    void OnAnimStart(float speed, float share);

    void OnCreate() override;
};
