#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/UiImage.h"

/// Lets a sliced picture pulse: the thickness of its border and its transparency.
class PixelsPerUnitAnimator : public engine::Component {
public:
    float speed = 1;                   ///< pulses per second
    float minValue = 1, maxValue = 8;  ///< of the picture's pixels per unit

    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::UiImage> img;
    float time = 0;
    engine::Color c0, c1;  ///< fainter, and as set
};
