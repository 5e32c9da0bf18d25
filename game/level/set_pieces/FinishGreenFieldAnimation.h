#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

/// Grows a set of objects when the level asks for it.
class FinishGreenFieldAnimation : public engine::Component {
public:
    float speed = 10;  ///< share of the way per second
    Refs<engine::SceneObject> transToScale;
    std::vector<engine::Vector3> scale0, scale1;  ///< of each
    engine::Ref<engine::SceneObject> objectToEnableOnAnimStart, objectToDisableOnAnimStart, objectToDisableOnAnimEnd;

    float lerpFactor = 0;

    void StartAnimation();

    void OnStart() override { SetEnabled(false); }
    void OnUpdate() override;
};
