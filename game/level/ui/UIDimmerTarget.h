#pragma once
#include "engine/ui/UiRect.h"

/// Stands in line with another element of the canvas, at its own height.
class UIDimmerTarget : public engine::Component {
public:
    engine::Ref<engine::UiRect> targetRectTransform, myRectTransform;

    void OnCreate() override { myRectTransform = Get<engine::UiRect>(); }
    void OnEnable() override;
};
