/*
 * Moves a scroll bar back to 0 while the pointer isn't held; at the default speed a full bar takes
 * a quarter of a second.
 */
#include "game/vehicles/camera_2d/CameraScrollbar.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/ScrollBar.h"

using namespace engine;

void CameraScrollbar::OnStart() {
    scrollbar = Get<ScrollBar>();
}

void CameraScrollbar::OnUpdate() {
    if (!Input::Pointer().held && scrollbar->Value() > 0)
        scrollbar->SetValue(MoveToward(scrollbar->Value(), 0, returnSpeed * Clock::FrameTime()));
}

DESCRIBE(CameraScrollbar, Component) {
    FIELDS(returnSpeed);
}
