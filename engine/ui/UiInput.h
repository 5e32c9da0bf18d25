#pragma once
#include "engine/scene/Component.h"

namespace engine {

class UiControl;

/// Hands presses to the canvases. One is active at a time; without one no canvas hears of any.
/// The component (or its object) and `acceptInput` are two switches for two users: both must be on, and each user
/// restores only its own. Switched off in mid-press, the pressed objects get their up and no click.
class UiInput : public Component {
public:
    static constexpr int Primary = -1;

    bool acceptInput = true;

    /// The first active and enabled one, or null.
    static UiInput* Current();
    /// A finger lies on a canvas element that takes the pointer, or on a panel. Found once a frame and valid all frame;
    /// true also in the frame in which the finger is lifted.
    static bool IsPointerOver(int id = Primary);
    /// The control pressed last; null after a press elsewhere or when it is no longer active.
    static UiControl* Selected();
};

}  // namespace engine
