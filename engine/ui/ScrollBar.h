#pragma once
#include "engine/ui/UiControl.h"

namespace engine {

/// A handle of a certain size that the player drags along the longer side of the own rectangle.
class ScrollBar : public UiControl {
public:
    float size = 0.2f;   ///< of the handle, as share of the bar
    Ref<UiRect> handle;  ///< its anchors cover the handle's place
    /// Raised inside the write, by code as by finger, and only when the value differs.
    SceneEvent<float> changed;

    /// 0..1, from the left or from the bottom.
    float Value() const { return value; }
    void SetValue(float now);
    void SetSilently(float now);

    void OnEnable() override { SetSilently(value); }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerDrag(const PointerEvent& event) override;

private:
    DESCRIBED;
    float value = 0;
    float grip = 0;  ///< where the finger holds the handle, as share of the bar
};

}  // namespace engine
