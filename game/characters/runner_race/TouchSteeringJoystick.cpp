#include "game/characters/runner_race/TouchSteeringJoystick.h"

#include "engine/device/Device.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiRect.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/RunnerInputs.h"

using namespace engine;

void TouchSteeringJoystick::OnStart() {
    maxDragDistance *= Device::facts.screenSize.x / 1125;
}

void TouchSteeringJoystick::OnPointerDown(const PointerEvent& event) {
    joystickArea->FromScreen(event.position, startTouchPos);
    baseThumbX = joystickThumb->AnchorOffset().x;
    Steer(event.position);
}

void TouchSteeringJoystick::OnPointerDrag(const PointerEvent& event) {
    Steer(event.position);
}

void TouchSteeringJoystick::OnPointerUp(const PointerEvent&) {
    if (auto* runner = CorvalloManager::InputOr(input)) runner->move = {};
}

void TouchSteeringJoystick::Steer(Vector2 pixel) {
    Vector2 touch;
    if (!joystickArea->FromScreen(pixel, touch)) return;
    const float x = Clamp(baseThumbX + touch.x - startTouchPos.x, -maxDragDistance, maxDragDistance);
    joystickThumb->SetAnchorOffset({x, 0});
    const float share = x / maxDragDistance, steering = std::fabs(share) < deadZone ? 0 : share;
    auto* runner = CorvalloManager::InputOr(input);
    if (!runner) return;
    runner->move = {steering, 1};
    runner->SteeringAngle = maxTurnAngle * steering;
}

DESCRIBE(TouchSteeringJoystick, Component) {
    FIELDS(input, joystickArea, joystickThumb, maxDragDistance, maxTurnAngle, deadZone);
}
