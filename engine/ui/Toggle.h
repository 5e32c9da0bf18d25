#pragma once
#include "engine/ui/UiControl.h"

namespace engine {

/// A switch that each click turns over.
class Toggle : public UiControl {
public:
    Ref<UiGraphic> mark;  ///< shown while on
    /// Raised inside the write, by code as by finger, and only when the value differs.
    SceneEvent<bool> changed;

    bool IsOn() const { return isOn; }
    void SetOn(bool now);
    void SetSilently(bool now);

    void OnEnable() override { SetSilently(isOn); }
    void OnPointerClick(const PointerEvent&) override;

private:
    DESCRIBED;
    bool isOn = false;
};

}  // namespace engine
