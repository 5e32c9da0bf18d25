/*
 * Switches its own object and a list of others on for one key and off for other keys. It listens
 * to the events of the `KeyboardHandler`, whose settings decide whether presses, releases or both
 * do the switching, and passes each key on through its own events.
 */
#include "game/vehicles/input/KeyInputEnabler.h"

#include "engine/input/Keys.h"
#include "game/core/ui/AnimLists.h"
#include "game/vehicles/input/KeyboardHandler.h"

using namespace engine;

void KeyInputEnabler::OnCreate() {
    // The component switches its own object off, so it relies on these events, not on updates, to
    // come back.
    KeyboardHandler::DownKeyCodeEvent.Subscribe(this, &KeyInputEnabler::KeyDown);
    KeyboardHandler::HeldKeyCodeEvent.Subscribe(this, &KeyInputEnabler::KeyHeld);
    KeyboardHandler::UpKeyCodeEvent.Subscribe(this, &KeyInputEnabler::KeyUp);
}

void KeyInputEnabler::KeyDown(int key) {
    if (key == Keys::None) return;
    const auto* keyboard = KeyboardHandler::Instance();
    if (keyboard && keyboard->EnableOnDown()) SetObjectsState(key == keyCode);
    OnDownEvent.Raise();
}

void KeyInputEnabler::KeyHeld(int key) {
    if (key != Keys::None) OnHeldEvent.Raise();
}

void KeyInputEnabler::KeyUp(int key) {
    if (key == Keys::None) return;
    const auto* keyboard = KeyboardHandler::Instance();
    if (keyboard && keyboard->EnableOnUp()) SetObjectsState(key == keyCode);
    OnUpEvent.Raise();
}

void KeyInputEnabler::SetObjectsState(bool state) {
    // Adds up: three presses at 0.5 raise it by 1.5, and hiding doesn't lower it.
    if (state && parentToHeight) parentToHeight->Move({0, addHeightOnIput, 0}, Space::World);
    Host()->SetActive(state);
    SetAllActive(objects, state);
}

DESCRIBE(KeyInputEnabler, Component) {
    FIELDS(OnDownEvent, OnHeldEvent, OnUpEvent, keyCode, objects, addHeightOnIput, parentToHeight);
    OPERATIONS(SetKeyCode, SetObjectsState);
}
