#pragma once
#include "engine/scene/Component.h"

class AnimatedObject;

// Point out where to go.

/// An arrow in the level that shrinks as the player comes near.
class ArrowFinish : public engine::Component {
public:
    bool dontUnparent = false;
    float minScale = 2, maxScale = 25;
    bool lookAtPlayer = false;

    void OnCreate() override;
    void OnUpdate() override;

private:
    void FindPlayer();

    engine::Ref<engine::SceneObject> player;
    float maxDistance = 0;  ///< metres
};

/// Points out an opponent until the level is won.
class EnemyIndicator : public engine::Component {
public:
    engine::Ref<AnimatedObject> scale, moving;

    void OnCreate() override;
    void OnUpdate() override;

private:
    void StartScale();
};
