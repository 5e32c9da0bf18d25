#pragma once
#include "engine/scene/SceneEvent.h"
#include "engine/ui/PointerEvent.h"

/// A control that keeps the camera from turning while it is pressed.
class CameraRotateInputIgnore : public engine::Component {
public:
    engine::SceneEvent<> PointerDownEvent, PointerUpEvent;  ///< with each press, forced ones included

    void ForcePointerDown() { PointerDownEvent.Raise(); }
    void ForcePointerUp() { PointerUpEvent.Raise(); }

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
};
