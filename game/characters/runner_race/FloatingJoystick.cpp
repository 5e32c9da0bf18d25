/*
 * Turns a touch into the runner's heading: pointer down places the base and claims the finger,
 * dragging moves the knob and writes its offset to the input record, and pointer up clears both.
 * The point these steps share is startPos, from which the knob's offset is measured. The host is
 * switched off at the start and comes on with OnStartGameplayInput, which needs the input record
 * to be set first.
 */
#include "game/characters/runner_race/FloatingJoystick.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiImage.h"
#include "game/characters/runner_race/RunnerInputs.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"

using namespace engine;

// Size and place

bool FloatingJoystick::HasPicture() const {
    return joystickTransform->Get<UiImage>();
}

void FloatingJoystick::RecalculateJoystickSize() {
    // The radius is an eighth of the canvas width, so the base spans a quarter: a width of 1080
    // gives 135 and a base of 270.
    if (setRadiusFromScreenWidth) maxRadius = canvasRectTransform->Width() * 0.125f;
    if (HasPicture()) joystickTransform->SetSize(Vector2::One * (2 * maxRadius));
}

void FloatingJoystick::OnRectChanged() {
    if (!canvasRectTransform) return;
    RecalculateJoystickSize();
    if (Host()->IsActive()) ApplyStaticPosition();
}

Vector2 FloatingJoystick::GetStaticPos() const {
    if (!setStaticPositionWithMiddleLeftAnchor) return staticPosition;
    // Turns a distance between left edges into an offset between middles. A base of 250 in a
    // parent of 1000 gives -375, so a staticPosition.x of 20 becomes -355.
    const float fromMiddle = (joystickTransform->Width() - joystickTransform->ParentRect()->Width()) / 2;
    return {staticPosition.x + fromMiddle, staticPosition.y};
}

void FloatingJoystick::ApplyStaticPosition() {
    startPos = GetStaticPos();
    joystickTransform->SetAnchorOffset(startPos);
}

// Coming and going

void FloatingJoystick::OnStart() {
    RecalculateJoystickSize();
    if (HasPicture()) joystickTransform->SetSize(Vector2::One * (2 * maxRadius) + joystickThumb->Size() / 2);
    ApplyStaticPosition();
    canvasGroup->alpha = 1;
    Host()->SetActive(false);
    HideAllImmediately(enableWithJoystickAnims);
}

void FloatingJoystick::OnStartGameplayInput() {
    if (!input) return Log::Warning("FloatingJoystick: the input record is not set.");
    Host()->SetActive(true);
    canvasGroup->alpha = 1;
    // The layouts must be current before the base is placed, because GetStaticPos may read widths
    // from them.
    Canvas::UpdateLayouts();
    Canvas::UpdateLayout(canvasRectTransform);
    ApplyStaticPosition();
    isDragging = false;
    ShowAll(enableWithJoystickAnims);
}

void FloatingJoystick::GameplayEndHideJoystick() {
    Host()->SetActive(false);
    HideAll(enableWithJoystickAnims);
}

// The finger

Vector2 FloatingJoystick::SquareClamp(Vector2 delta) const {
    // Each axis is limited by itself, so a corner gives a heading of (1, 1), longer than 1. With a
    // radius of 100, (150, -30) becomes (100, -30) and the heading (1, -0.3).
    return {Clamp(delta.x, -maxRadius, maxRadius), Clamp(delta.y, -maxRadius, maxRadius)};
}

void FloatingJoystick::UpdateThumbAndInput(Vector2 currentPos) {
    const Vector2 knob = SquareClamp(currentPos - startPos);
    joystickThumb->SetAnchorOffset(knob);
    if (input) input->move = knob / maxRadius;
}

/// A respawn forgets the input, but the finger may still rest on the knob.
void FloatingJoystick::OnUpdate() {
    if (isDragging && input) input->move = joystickThumb->AnchorOffset() / maxRadius;
}

void FloatingJoystick::OnPointerDown(const PointerEvent& event) {
    // While one finger drags, a second one must not move the base or take over.
    if (isDragging && event.id != finger) return;
    canvasGroup->alpha = 1;
    Vector2 touch;
    if (!canvasRectTransform->FromScreen(event.position, touch)) return;
    if (joystickTransform->ContainsScreen(event.position)) {
        startPos = GetStaticPos();
    } else {
        startPos = touch - Vector2(0, maxRadius);  // the runner sets off ahead at once
        joystickTransform->SetAnchorOffset(startPos);
    }
    isDragging = true;
    finger = event.id;
    // The press counts as the first drag, so the heading is set without waiting for a movement.
    // The drag handler checks isDragging and finger, so both are set before.
    OnPointerDrag(event);
}

void FloatingJoystick::OnPointerDrag(const PointerEvent& event) {
    Vector2 touch;
    if (isDragging && event.id == finger && UiRect::Of(Host())->FromScreen(event.position, touch))
        UpdateThumbAndInput(touch);
}

void FloatingJoystick::OnPointerUp(const PointerEvent& event) {
    if (!input || (isDragging && event.id != finger)) return;
    input->move = {};
    joystickThumb->SetAnchorOffset({});
    ApplyStaticPosition();
    isDragging = false;
}

DESCRIBE(FloatingJoystick, Component) {
    FIELDS(joystickTransform, joystickThumb, canvasGroup, canvasRectTransform, staticPosition,
           setStaticPositionWithMiddleLeftAnchor, responsiveHorizontalAbove, input, setRadiusFromScreenWidth, maxRadius,
           enableWithJoystickAnims);
}
