#pragma once
#include <optional>
#include <utility>

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "sdk/tester_menu/configuration/LauncherConfiguration.h"

namespace Quorvane::TesterGUI::Launcher {

/// Follows one drag of a finger, or of the mouse on a desktop, through the corners of the screen.
class CornerDrag {
public:
    struct Step {
        bool isNew = false;  ///< a drag begins
        std::optional<ScreenCorner> entered;
    };

    /// Once a frame. `cornerSize`: share of the screen's width and of its height.
    Step Follow(float cornerSize) {
        const auto [phase, position] = Finger();
        if (phase == engine::TouchPhase::Began) Forget();
        if (phase != engine::TouchPhase::Moved) return {phase == engine::TouchPhase::Began, {}};
        const ScreenCorner corner = CornerAt(position, cornerSize);
        if (corner == std::exchange(lastCorner, corner)) return {};
        return {false, corner};
    }
    /// The corner in which the finger is counts as entered once more.
    void Forget() { lastCorner = ScreenCorner::None; }

private:
    static std::pair<engine::TouchPhase, engine::Vector2> Finger() {
        using engine::Device, engine::Input, engine::TouchPhase;
        if (Device::facts.inEditor || Device::facts.platform == engine::Platform::Desktop) {
            const engine::MouseDevice* mouse = Input::Mouse();
            if (!mouse || !mouse->left.held) return {};
            return {mouse->left.down ? TouchPhase::Began : TouchPhase::Moved, mouse->position};
        }
        const auto& touches = Input::Presses();
        if (touches.empty()) return {};
        return {touches.front().phase, touches.front().position};
    }

    static ScreenCorner CornerAt(engine::Vector2 position, float size) {
        const engine::Vector2 screen = engine::Device::facts.screenSize, low = screen * size,
                              high = screen * (1 - size);
        const auto [x, y] = position;  // y up
        if (x <= low.x && y >= high.y) return ScreenCorner::TopLeft;
        if (x <= low.x && y <= low.y) return ScreenCorner::BottomLeft;
        if (x >= high.x && y >= high.y) return ScreenCorner::TopRight;
        if (x >= high.x && y <= low.y) return ScreenCorner::BottomRight;
        return ScreenCorner::None;
    }

    ScreenCorner lastCorner = ScreenCorner::None;
};

}  // namespace Quorvane::TesterGUI::Launcher
