/*
 * Answers each polling call from the devices as they are at that moment. Pointer and button calls
 * ask the mouse first and turn to the touchscreen only when there is no mouse, while GetAxis
 * combines the key, delta and scroll calls. The state kept between calls is the multi-touch switch
 * and the last pinch distance, so only the pinch depends on earlier calls.
 */
#include "game/core/utils/InputWrapper.h"

#include "engine/input/Keys.h"

using namespace engine;

// Keeps the device's order but drops touches that aren't held, so an index into the result isn't
// an index into the device's list. If only the second and third touches are held, index 0 is the
// second.
static std::vector<Touch> PressedTouches() {
    std::vector<Touch> pressed;
    if (const TouchDevice* screen = Input::Touchscreen())
        std::ranges::copy_if(screen->touches, std::back_inserter(pressed), [](const Touch& t) { return t.press.held; });
    return pressed;
}

// Takes the first entry whether or not it is held, unlike PressedTouches. The pointer leads into
// the device's own list, so use it at once and don't store it.
static const Touch* FirstTouch() {
    const TouchDevice* screen = Input::Touchscreen();
    return screen && !screen->touches.empty() ? &screen->touches.front() : nullptr;
}

int InputWrapper::touchCount() {
    const int pressed = int(PressedTouches().size());
    // With multi-touch off three fingers count as 1, and none still counts as 0.
    return multiTouchEnabled ? pressed : std::min(pressed, 1);
}

// Builds the list anew on each call, so an index can mean another finger once one has lifted;
// follow a finger by its id. A loop bounded by touchCount() doesn't reach the throw, because the
// count is 0 without a touchscreen.
InputWrapper::TouchRecord InputWrapper::GetTouch(int index) {
    if (!Input::Touchscreen()) throw std::out_of_range("No Touchscreen available");
    const std::vector<Touch> pressed = PressedTouches();
    if (index < 0 || index >= int(pressed.size())) return {};
    const Touch& touch = pressed[index];
    return {touch.id, touch.position, touch.delta, ConvertPhase(touch.phase)};
}

TouchPhase InputWrapper::ConvertPhase(TouchPhase phase) {
    // Keeps None for the empty record, so a finger that is really pressed never reports it.
    return phase == TouchPhase::None ? TouchPhase::Cancelled : phase;
}

Vector3 InputWrapper::mousePosition() {
    if (const MouseDevice* mouse = Input::Mouse()) return mouse->position;
    const Touch* touch = FirstTouch();
    return touch ? Vector3(touch->position) : Vector3();
}

Vector2 InputWrapper::GetMouseDelta() {
    if (const MouseDevice* mouse = Input::Mouse()) return mouse->delta;
    const Touch* touch = FirstTouch();
    return touch ? touch->delta : Vector2();
}

Vector2 InputWrapper::mouseScrollDelta() {
    if (const MouseDevice* mouse = Input::Mouse()) return mouse->scroll;
    // Two pressed touches also prove that the touchscreen exists and lists at least two entries,
    // which the next lines rely on.
    if (touchCount() < 2) return {};
    const auto& touches = Input::Touchscreen()->touches;
    const float distance = Distance(touches[0].position, touches[1].position);
    // The old distance must be read before it is overwritten. The new one is stored even when a
    // pinch begins, so that the next call has a base: from 200 to 250 the scroll is 50 * 0.01 =
    // 0.5.
    const float before = _lastPinchDistance;
    _lastPinchDistance = distance;
    const bool isNew = touches[0].press.down || touches[1].press.down;  // a new pinch starts without a jump
    return isNew ? Vector2() : Vector2(0, (distance - before) * 0.01f);
}

// `state` selects the field to read, so one body serves down, held and up. The mouse's buttons are
// 0 left, 1 right and 2 middle, and the range is tested before the array is indexed. On a
// touchscreen the number isn't looked at and any touch can answer.
bool InputWrapper::Button(int button, bool Control::*state) {
    if (const MouseDevice* mouse = Input::Mouse()) {
        const Control* buttons[] = {&mouse->left, &mouse->right, &mouse->middle};
        return button >= 0 && button < 3 && buttons[button]->*state;
    }
    const TouchDevice* screen = Input::Touchscreen();
    return screen && std::ranges::any_of(screen->touches, [&](const Touch& touch) { return touch.press.*state; });
}

float InputWrapper::GetAxis(std::string_view axisName) {
    // A letter and its arrow count once together, and opposite keys cancel out, so the result is
    // -1, 0 or 1.
    const auto between = [](int low, int lowArrow, int high, int highArrow) {
        return float(GetKey(high) || GetKey(highArrow)) - float(GetKey(low) || GetKey(lowArrow));
    };
    if (axisName == "Horizontal") return between('a', Keys::Left, 'd', Keys::Right);
    if (axisName == "Vertical") return between('s', Keys::Down, 'w', Keys::Up);
    if (axisName == "Mouse X") return GetMouseDelta().x;
    if (axisName == "Mouse Y") return GetMouseDelta().y;
    if (axisName == "Mouse ScrollWheel") return mouseScrollDelta().y;
    // Names must match exactly, including case; others read as 0.
    return 0;
}

Control InputWrapper::Key(int keyCode) {
    const KeyDevice* keyboard = Input::Keyboard();
    return keyboard ? keyboard->Key(keyCode) : Control();
}

Control InputWrapper::AnyKey() {
    const KeyDevice* keyboard = Input::Keyboard();
    return keyboard ? keyboard->anyKey : Control();
}
