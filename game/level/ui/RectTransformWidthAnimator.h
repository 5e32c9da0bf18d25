#pragma once
#include "engine/ui/UiRect.h"

/// Makes a rectangle breathe in width, in real time.
class RectTransformWidthAnimator : public engine::Component {
public:
    engine::Ref<engine::UiRect> rectTransform;  ///< its own when empty
    float changePercent = 5;                    ///< of the width, to either side
    float speed = 4;                            ///< quarter swings per second

    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    float originalWidth = 0;
    bool increasing = true;
};
