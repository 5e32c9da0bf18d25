#pragma once
#include "engine/scene/Component.h"

/// Makes its object tremble about its zero rotation.
class ShakeAnimation : public engine::Component {
public:
    float maxDuration = 0.2f;    ///< of one swing, seconds
    float angleNoiseFactor = 1;  ///< farthest about each axis, degrees

    float duration = 0, time = 0;             ///< of the current swing, seconds
    engine::Vector3 noiseAngles, prevAngles;  ///< where it leads and where it began, degrees

    void OnUpdate() override;

private:
    void StartSwing();
};
