/*
 * Turns a finger dragged along a strip into steering for a runner. A press stores where finger and
 * knob were, each drag shifts the knob by the finger's way since then, and Steer writes the knob's
 * place to the runner's input. Release clears the move but leaves the knob where it is.
 */
#include "game/characters/runner_race/TouchSteeringJoystick.h"

#include "engine/device/Device.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiRect.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/RunnerInputs.h"

using namespace engine;

void TouchSteeringJoystick::OnStart() {
    // A screen 1440 pixels wide turns 150 into 192.
    maxDragDistance *= Device::facts.screenSize.x / 1125;
}

void TouchSteeringJoystick::OnPointerDown(const PointerEvent& event) {
    if (isDragging && event.id != finger) return;
    joystickArea->FromScreen(event.position, startTouchPos);
    // The knob is not centred on release, so the new drag goes on from its present offset.
    baseThumbX = joystickThumb->AnchorOffset().x;
    isDragging = true;
    finger = event.id;
    OnPointerDrag(event);
}

void TouchSteeringJoystick::OnPointerDrag(const PointerEvent& event) {
    Vector2 touch;
    if (!isDragging || event.id != finger || !joystickArea->FromScreen(event.position, touch)) return;
    const float reach = Reach();
    joystickThumb->SetAnchorOffset({Clamp(baseThumbX + touch.x - startTouchPos.x, -reach, reach), 0});
    Steer();
}

void TouchSteeringJoystick::OnPointerUp(const PointerEvent& event) {
    if (isDragging && event.id != finger) return;
    isDragging = false;
    if (auto* runner = CorvalloManager::InputOr(input)) runner->move = {};
}

/// A finger that still holds the strip goes up unheard.
void TouchSteeringJoystick::OnDisable() {
    if (!std::exchange(isDragging, false)) return;
    if (auto* runner = CorvalloManager::InputOr(input)) runner->move = {};
}

/// A respawn forgets the input, but the finger may still rest on the strip.
void TouchSteeringJoystick::OnUpdate() {
    if (isDragging) Steer();
}

/// On a large screen the knob would leave the strip.
float TouchSteeringJoystick::Reach() const {
    return std::min(maxDragDistance, (joystickArea->Width() - joystickThumb->Width()) / 2);
}

void TouchSteeringJoystick::Steer() {
    auto* runner = CorvalloManager::InputOr(input);
    if (!runner) return;
    // With a reach of 150, an offset of 6 gives a share of 0.04, which the default dead zone makes
    // 0; an offset of 75 gives 0.5 and, with a maximum of 90 degrees, an angle of 45.
    const float share = joystickThumb->AnchorOffset().x / Reach(), steering = std::fabs(share) < deadZone ? 0 : share;
    runner->move = {steering, 1};
    runner->SteeringAngle = maxTurnAngle * steering;
}

DESCRIBE(TouchSteeringJoystick, Component) {
    FIELDS(input, joystickArea, joystickThumb, maxDragDistance, maxTurnAngle, deadZone);
}
