#pragma once
#include "engine/scene/Component.h"

/// Shows the rider's arrival at the goal on this object from near and slowly.
class SlowMotionTimerTrigger : public engine::Component {
public:
    float duration = 1;  ///< seconds of real time
    float newTimeScale = 0.1f;

    void EnableSlowMotion();

    void OnStart() override;

private:
    void TargetReached(engine::SceneObject* winner);
};
