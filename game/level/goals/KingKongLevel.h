#pragma once
#include "engine/scene/Component.h"

/// What the camera follows in the level with the great ape, until the rider is struck off.
class KingKongLevel : public engine::Component {
public:
    engine::Ref<engine::SceneObject> kingKong;      ///< first
    engine::Ref<engine::SceneObject> cameraTarget;  ///< until the opening
    bool animationEnded = false;

    void AnimationBeginningGame_OnAnimationStarting();
    void AnimationBeginningGame_OnAnimationEnded();

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;
};
