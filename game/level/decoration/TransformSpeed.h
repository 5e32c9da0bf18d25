#pragma once
#include "engine/scene/Component.h"

namespace engine {
class UiText;
}

/// For level designers: logs how fast an object moves.
class TransformSpeed : public engine::Component {
public:
    engine::Ref<engine::SceneObject> target;
    engine::Ref<engine::UiText> speedText;  ///< asked for and not written
    float smoothingFactor = 0.1f;           ///< share of the newest value

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Vector3 lastPosition;
    float smoothedSpeed = 0;  ///< metres per second
};
