/*
 * Turns the screen's presses into a stick, a look movement or a tap, following one finger at a
 * time. `BeginPointer` claims a new touch and settles whether it drives or looks, `MovePointer`
 * feeds it while it is held, and `EndPointer` makes it a tap if it never passed a drag threshold.
 * Readers poll the results: the look delta and the tap hold for one update, while the stick's
 * value stays until the finger moves on or lets go.
 */
#include "game/delivery/garbage/FloatingJoystickInput.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/UiRect.h"

using namespace engine;

void FloatingJoystickInput::OnCreate() {
    // The order matters: the touch area falls back on the movement area, which must have its own
    // fallback by then.
    if (!movementArea && joystickRoot) movementArea = joystickRoot->ParentRect();
    if (!joystickTouchArea) joystickTouchArea = movementArea;
    ShowJoystick(!hideWhenReleased);
    MoveKnob({});
}

void FloatingJoystickInput::OnEnable() {
    wasTapThisFrame = false;
    ResetInput();
}

void FloatingJoystickInput::OnUpdate() {
    wasTapThisFrame = false;
    lookDelta = {};
    if (Clock::TimeScale() <= 0) return ResetInput();  // the touches are for what halts the game
    const std::vector<Touch>& touches = Input::Presses();
    if (activeFingerId == NoFinger) {
        // Only a touch that begins in this frame is claimed. A second finger already resting when
        // the first lifts is ignored until it is put down again.
        const auto begun = std::ranges::find(touches, TouchPhase::Began, &Touch::phase);
        if (begun != touches.end()) BeginPointer(begun->id, begun->position);
        return;
    }
    const auto held = std::ranges::find(touches, activeFingerId, &Touch::id);
    // The finger vanished without an end phase, so it counts as dropped and not as a tap.
    if (held == touches.end()) return ResetInput();
    if (held->phase == TouchPhase::Moved || held->phase == TouchPhase::Stationary) MovePointer(held->position);
    if (held->phase == TouchPhase::Ended || held->phase == TouchPhase::Cancelled) EndPointer(held->position);
}

void FloatingJoystickInput::BeginPointer(int finger, Vector2 position) {
    ResetInput();
    activeFingerId = finger;
    pointerStartScreenPos = previousPointerScreenPos = position;
    // Settled once for the whole touch: a finger that slides out of the area goes on driving.
    pointerControlsJoystick = !enableLookInput || !joystickTouchArea || joystickTouchArea->ContainsScreen(position);
    if (!pointerControlsJoystick || !(moveJoystickToPointerDown || hideWhenReleased)) return;
    ShowJoystick(true);
    PlaceJoystick(position);
}

void FloatingJoystickInput::MovePointer(Vector2 position) {
    pointerControlsJoystick ? MoveJoystick(position) : MoveLook(position);
    previousPointerScreenPos = position;
}

void FloatingJoystickInput::MoveJoystick(Vector2 position) {
    Vector2 way = position - pointerStartScreenPos;
    // The threshold counts only until the drag starts; after that the finger may come back close
    // to the start for a gentle push.
    if (!isDraggingJoystick && way.Length() < dragThresholdPixels) return;
    isDraggingJoystick = pointerDragged = true;
    if (way.Length() > joystickRadius) way = Normalized(way) * joystickRadius;
    // With a radius of 90, a finger 45 pixels to the right gives (0.5, 0), and one 200 pixels away
    // is cut to 90 and gives length 1.
    moveInput = joystickRadius > 0 ? way / joystickRadius : Vector2();
    MoveKnob(way);
}

void FloatingJoystickInput::MoveLook(Vector2 position) {
    if (!isLooking && Distance(position, pointerStartScreenPos) < lookDragThresholdPixels) return;
    isLooking = pointerDragged = true;
    // Measured from the last position, not from the start, so the view does not jump by the
    // threshold when looking begins.
    lookDelta = position - previousPointerScreenPos;
}

void FloatingJoystickInput::EndPointer(Vector2 position) {
    // Must come before `ResetInput`, which clears `pointerDragged`. The tap flag is not cleared
    // there, so it survives until the next update.
    if (!pointerDragged) {
        tapScreenPosition = position;
        wasTapThisFrame = true;
    }
    ResetInput();
    if (hideWhenReleased) ShowJoystick(false);
}

void FloatingJoystickInput::ResetInput() {
    activeFingerId = NoFinger;
    pointerControlsJoystick = pointerDragged = isDraggingJoystick = isLooking = false;
    moveInput = lookDelta = {};
    MoveKnob({});
}

// Pictures

void FloatingJoystickInput::PlaceJoystick(Vector2 position) const {
    Vector2 place;
    if (!joystickRoot || !movementArea || !movementArea->FromScreen(position, place)) return;
    SceneObject* base = joystickRoot->Host();
    base->SetParent(movementArea->Host(), Keep::Local);
    // With anchors and pivot in the middle, the offset places the joystick's centre, however it
    // was laid out before.
    joystickRoot->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    joystickRoot->SetPivot({0.5f, 0.5f});
    joystickRoot->SetAnchorOffset(place);
    base->SetLocalRotation({});
    base->SetLocalScale(Vector3::One);
}

void FloatingJoystickInput::MoveKnob(Vector2 offset) const {
    if (joystickKnob) joystickKnob->SetAnchorOffset(offset);
}

void FloatingJoystickInput::ShowJoystick(bool on) const {
    if (joystickRoot) joystickRoot->Host()->SetActive(on);
}

DESCRIBE(FloatingJoystickInput, Component) {
    FIELDS(movementArea, joystickRoot, joystickKnob, joystickTouchArea, joystickRadius, dragThresholdPixels,
           lookDragThresholdPixels, hideWhenReleased, moveJoystickToPointerDown, enableLookInput);
}
