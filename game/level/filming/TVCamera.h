#pragma once
#include "engine/render/Camera.h"

/// A second camera on a run: it rides with what the gameplay camera follows, or trails it and looks at it.
class TVCamera : public engine::Component {
public:
    engine::Ref<engine::SceneObject> trans;
    engine::Ref<engine::Camera> cam;
    float lerpSpeed = 12;  ///< share of the way per second

    engine::Vector3 lerpTargetDelta;  ///< in the followed object's axes, metres
    engine::Vector3 lerpTargetPos;    ///< where it is heading

    void SetCamera(bool lerp, const engine::Vector3& delta, float speed);

    void OnLateUpdate() override;
};
