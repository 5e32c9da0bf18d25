#pragma once
#include "engine/ui/UiControl.h"

namespace engine {

/// A number set by dragging along the longer side of the own rectangle, from the left or from the bottom.
class Slider : public UiControl {
public:
    float minValue = 0, maxValue = 1;
    bool wholeNumbers = false;
    Ref<UiRect> handle;  ///< its anchors stand at the value
    Ref<UiRect> bar;     ///< its anchors reach from the low end to the value
    /// Raised inside the write, by code as by finger, and only when the value differs.
    SceneEvent<float> changed;

    float Value() const;
    /// Clamped to the ends.
    void SetValue(float now);
    void SetSilently(float now);

    void OnEnable() override { SetSilently(value); }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerDrag(const PointerEvent& event) override;

private:
    DESCRIBED;
    float Allowed(float wanted) const;
    float value = 0;
};

}  // namespace engine
