#pragma once
#include "engine/device/Device.h"
#include "engine/input/Input.h"

/// Fingers as panels and ScreenDraw see them.
namespace engine::panels {

/// Screen pixels are counted from the bottom, those of panels from the top.
inline Vector2 FromTop(Vector2 pixel) {
    return {pixel.x, Device::facts.screenSize.y - pixel.y};
}

/// The system took the touch away: it clicks nothing.
inline bool IsCancelled(int finger) {
    const auto touch = std::ranges::find(Input::Presses(), finger, &Touch::id);
    return touch != Input::Presses().end() && touch->phase == TouchPhase::Cancelled;
}

}  // namespace engine::panels
