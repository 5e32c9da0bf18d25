/*
 * Connects keys, buttons and pressed looks. When a key goes down, the button on the same object
 * has its click event raised, but only if a finger could have pressed it at that moment. The
 * pressed look follows pointer events through one function that sets position, scale and two
 * object lists together, while the pedal polls the input every frame instead.
 */
#include "game/core/ui/ButtonFeedback.h"

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasPicture.h"
#include "engine/ui/UiInput.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

void ButtonKey::OnCreate() {
    if (useOnlyInEditor && !Device::facts.inEditor) SetEnabled(false);
}

/// Not locked, and nothing lies over it.
static bool CanBeTouched(const Button& button) {
    const UiInput* input = UiInput::Current();
    if (!input || !input->acceptInput || !button.CanInteract()) return false;
    const auto corners = button.Area()->WorldCorners();
    // Averaging two opposite corners gives the middle: (0, 0) and (200, 80) give (100, 40). Only
    // that point is tested. A hit on a child, such as a label, still counts because the loop
    // climbs through the parents until it meets the button's object.
    const SceneObject* touched = CanvasPicture::Take().Hit(((corners[0] + corners[2]) / 2).XY());
    while (touched && touched != button.Host()) touched = touched->Parent();
    return touched;
}

/// What a finger can't press, a key can't either: a reward on its way out would be paid again.
void ButtonKey::OnUpdate() {
    const KeyDevice* keys = Input::Keyboard();
    if (key == Keys::None || !keys || !keys->Key(key).down) return;
    if (const auto* button = Get<Button>(); button && CanBeTouched(*button)) DoButtonAction();
}

void ButtonKey::DoButtonAction() {
    if (auto* button = Get<Button>()) button->clicked.Raise();
}

DESCRIBE(ButtonKey, Component) {
    FIELDS(useOnlyInEditor, key);
    OPERATIONS(DoButtonAction);
}

void ButtonState::OnPointerDown(const PointerEvent&) {
    Apply(true);
}
void ButtonState::OnPointerUp(const PointerEvent&) {
    Apply(false);
}

void ButtonState::Apply(bool down) {
    if (usePosition) Host()->SetLocalPosition(down ? downPosition : upPosition);
    if (useScale) Host()->SetLocalScale(down ? downScale : upScale);
    SetAllActive(upObjects, !down);
    SetAllActive(downObjects, down);
}

DESCRIBE(ButtonState, Component) {
    FIELDS(usePosition, upPosition, downPosition, useScale, upScale, downScale, upObjects, downObjects);
}

void UIPadal::OnUpdate() {
    const bool isPressed = Input::AnyHeld();
    if (padalOn) padalOn->SetActive(isPressed);
    if (padalOff) padalOff->SetActive(!isPressed);
}

DESCRIBE(UIPadal, Component) {
    FIELDS(padalOn, padalOff);
}
