/*
 * Reports one key to the `KeyboardHandler`, whether it is pressed on the keyboard or as a button
 * on the screen. Both ways run through the same pointer methods, so colour and events agree.
 */
#include "game/vehicles/input/KeyInputHandler.h"

#include "engine/input/Input.h"
#include "engine/ui/UiImage.h"
#include "game/vehicles/input/KeyboardHandler.h"

using namespace engine;

void KeyInputHandler::OnCreate() {
    if (useColor) image = Get<UiImage>();
    if (image) normalColor = image->color;
    // Without a `KeyboardHandler` at this moment the real key isn't followed, but touches still
    // work.
    if (auto* keyboard = KeyboardHandler::Instance()) keyboard->AddKey(this);
}

void KeyInputHandler::FollowKey() {
    const KeyDevice* keyboard = Input::Keyboard();
    if (keyCode == Keys::None || !keyboard) return;
    const Control key = keyboard->Key(keyCode);
    // Tested before `held`, so the frame of the press reports a press only. The empty event is
    // enough, as the handlers don't read it.
    if (key.down)
        OnPointerDown({});
    else if (key.held)
        KeyboardHandler::OnHeldKeyCodeEvent(keyCode);
    else if (key.up)
        OnPointerUp({});
}

void KeyInputHandler::OnPointerDown(const PointerEvent&) {
    SetColor(clickedColor);
    KeyboardHandler::OnDownKeyCodeEvent(keyCode);
}

void KeyInputHandler::OnPointerHeld() {
    KeyboardHandler::OnHeldKeyCodeEvent(keyCode);
}

void KeyInputHandler::OnPointerUp(const PointerEvent&) {
    SetColor(normalColor);
    KeyboardHandler::OnUpKeyCodeEvent(keyCode);
}

void KeyInputHandler::SetColor(const Color& color) const {
    if (image) image->color = color;
}

DESCRIBE(KeyInputHandler, Component) {
    FIELDS(keyCode, useColor, clickedColor);
    OPERATIONS(SetKeyCode, OnPointerHeld);
}
