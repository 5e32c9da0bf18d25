#pragma once
#include "engine/scene/Component.h"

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
