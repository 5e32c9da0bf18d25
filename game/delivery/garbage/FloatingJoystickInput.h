#pragma once
#include "engine/scene/Component.h"

namespace engine {
class UiRect;
}

/// The screen's input while trash is collected on foot. One finger at a time drives a joystick that appears under it,
/// or turns the view; a short touch is a tap.
class FloatingJoystickInput : public engine::Component {
public:
    engine::Ref<engine::UiRect> movementArea;  ///< where the joystick is placed; none: the parent of `joystickRoot`
    engine::Ref<engine::UiRect> joystickRoot, joystickKnob;
    engine::Ref<engine::UiRect> joystickTouchArea;  ///< touches that begin here drive; none: `movementArea`
    // Pixels of the screen
    float joystickRadius = 90;
    float dragThresholdPixels = 18, lookDragThresholdPixels = 6;
    bool hideWhenReleased = false;
    bool moveJoystickToPointerDown = true;
    bool enableLookInput = true;  ///< off: every touch drives

    engine::Vector2 MoveInput() const { return moveInput; }  ///< length at most 1
    engine::Vector2 LookDelta() const { return lookDelta; }  ///< pixels since the last frame
    bool IsDraggingJoystick() const { return isDraggingJoystick; }
    bool IsLooking() const { return isLooking; }
    bool WasTapThisFrame() const { return wasTapThisFrame; }
    engine::Vector2 TapScreenPosition() const { return tapScreenPosition; }

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    static constexpr int NoFinger = -999;

    void BeginPointer(int finger, engine::Vector2 position);
    void MovePointer(engine::Vector2 position);
    void MoveJoystick(engine::Vector2 position);
    void MoveLook(engine::Vector2 position);
    void EndPointer(engine::Vector2 position);
    void ResetInput();
    void PlaceJoystick(engine::Vector2 position) const;
    void MoveKnob(engine::Vector2 offset) const;
    void ShowJoystick(bool on) const;

    engine::Vector2 moveInput, lookDelta, tapScreenPosition;
    bool isDraggingJoystick = false, isLooking = false, wasTapThisFrame = false;
    bool pointerControlsJoystick = false, pointerDragged = false;
    int activeFingerId = NoFinger;
    engine::Vector2 pointerStartScreenPos, previousPointerScreenPos;
};
