#pragma once
#include "engine/ui/UiControl.h"

namespace engine {

/// Raises `clicked` when the player can use it. `clicked.Raise()` by code runs the handlers in any state.
class Button : public UiControl {
public:
    SceneEvent<> clicked;

    void OnPointerClick(const PointerEvent&) override;
};

}  // namespace engine
