/*
 * Turns the device's safe area into margins of a panel element, anew at each change of its area.
 */
#include "sdk/crosspromo/icons/SafeArea.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"

using engine::Device;
using engine::Vector2;

namespace Quorvane::CrossPromo::InteractiveIconsUI {

SafeArea::SafeArea() {
    ignoresPointer = true;
    areaChanged.Subscribe([this] { FitToDevice(); });
}

void SafeArea::FitToDevice() {
    style.grow = style.shrink = 1;  // only now: a layout writes its styles after the making
    const engine::Rect safe = Device::facts.safeArea;
    const Vector2 screen = Device::facts.screenSize;
    // The safe area counts y from the bottom, the panel from the top. On a screen 1000 high, a
    // safe y of 30 and height of 920 give 50 above and 30 below.
    const auto low = ScreenToPanel({safe.x, screen.y - (safe.y + safe.height)});
    const auto high = ScreenToPanel({screen.x - (safe.x + safe.width), safe.y});
    if (!low || !high) return;
    style.margin.left = low->x;
    style.margin.top = low->y;
    style.margin.right = high->x;
    style.margin.bottom = high->y;
}

DESCRIBE(SafeArea, engine::panels::Element) {}

}  // namespace Quorvane::CrossPromo::InteractiveIconsUI
