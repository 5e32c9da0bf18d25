/*
 * Eases a throttle between its two values and turns drags into steering while the game reports it
 * held. A switch tells TrainGameManager and starts an ease that later updates carry on; each
 * update also compares the manager's state with its own, so changes made elsewhere are followed.
 * Steering keeps a target angle that follows the finger and a shown angle that chases it at a
 * limited speed. On an animated path that angle just tilts an object, otherwise it becomes the yaw
 * input of the main train, with the pitch taken from vertical drags.
 */
#include "game/delivery/plane/PlaneThrottleButton.h"

#include <utility>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/ui/UiImage.h"
#include "game/core/utils/InputWrapper.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

void PlaneThrottleButton::OnUpdate() {
    // The throttle goes out of hand and comes back with the button, which is hidden at a stop.
    const auto* game = TrainGameManager::Instance();
    if (game && game->throttleButtonDown != isOn) MoveTo(game->throttleButtonDown);
    EaseThrottle();
    Steer();
}

// Throttle

void PlaneThrottleButton::SwitchThrottle() {
    // The stored choice is applied before it is flipped; the other order would apply the opposite
    // state.
    SetThrottle(throttleEnabled);
    throttleEnabled = !throttleEnabled;
}

void PlaneThrottleButton::MoveTo(bool enable) {
    isOn = enable;
    targetThrottle01 = enable ? 1 : overrideDisabledValue ? overridedDisabledValue : 0;
    // Starting from the present value lets a switch in the middle of an ease turn back without a
    // jump.
    _startValue = throttle01;
    _lerpClock = 0;
}

void PlaneThrottleButton::SetThrottle(bool enable) {
    MoveTo(enable);
    if (auto* game = TrainGameManager::Instance()) game->SetThrottleButtonDown(enable);
    if (!enable) _steerTargetAngle = 0;
    // The next touch then sets a new starting point, so the distance from the old one doesn't
    // steer.
    _trackingPointer = false;
}

void PlaneThrottleButton::EaseThrottle() {
    if (_lerpClock < 0) return;
    // The clock runs in shares of the duration: 0.03 s of 0.15 s adds 0.2. The lower bound lets a
    // duration of 0 finish in about one frame.
    _lerpClock += Clock::FrameTime() / std::fmax(lerpDuration, 0.0001f);
    throttle01 = LerpFree(_startValue, targetThrottle01, curve.Evaluate(Clamp01(_lerpClock)));
    if (_lerpClock >= 1) {
        // Lands on the exact target even if the curve doesn't end at 1.
        throttle01 = targetThrottle01;
        _lerpClock = -1;
    }
    Apply(throttle01);
}

void PlaneThrottleButton::Apply(float t) {
    if (throttleKnobTransform) {
        throttleKnobTransform->SetLocalPosition(LerpFree(localPos0, localPos1, t));
        throttleKnobTransform->SetLocalScale(LerpFree(localSca0, localSca1, t));
    }
    // The value can leave 0..1 through the curve or the override, and the fill is limited while
    // the knob is not.
    if (throttleFillImage) throttleFillImage->fill = Clamp01(t);
}

// Steering

void PlaneThrottleButton::Steer() {
    const auto* game = TrainGameManager::Instance();
    const bool isHeld = game && game->ThrottleButtonDown();
    if (isHeld) {
        FollowFinger();
    } else {
        _trackingPointer = false;
        _steerTargetAngle = 0;
    }
    // Letting go brings the angle back at its own speed: from 35 degrees at 270 per second in
    // about 0.13 s.
    const float speed = isHeld ? steerFollowSpeedDegPerSec : steerReturnSpeedDegPerSec;
    _steerAngle = MoveToward(_steerAngle, _steerTargetAngle, speed * Clock::FrameTime());
    ApplySteer(_steerAngle);
}

void PlaneThrottleButton::FollowFinger() {
    if (InputWrapper::touchCount() == 0) {
        _trackingPointer = false;
        return;
    }
    const InputWrapper::TouchRecord touch = InputWrapper::GetTouch(0);
    // Another one takes the first place when that finger is lifted: its distance is no drag.
    const bool isSameFinger = std::exchange(_finger, touch.fingerId) == touch.fingerId;
    const float x = touch.position.x;
    // The first sample of a finger just records its place. After that, 100 pixels to the right add
    // 15 degrees at the default sensitivity.
    if (_trackingPointer && isSameFinger) {
        const float turned = _steerTargetAngle + (x - _lastPointerX) * steerSensitivityDegPerPixel;
        _steerTargetAngle = Clamp(turned, -maxSteerAngle, maxSteerAngle);
    }
    _trackingPointer = true;
    _lastPointerX = x;
}

void PlaneThrottleButton::ApplySteer(float angleDeg) {
    const auto* game = TrainGameManager::Instance();
    if (!planeSteerTransform || !game) return;
    if (game->planeFlightMode == TrainGameManager::PlaneFlightMode::AnimatedPath) {
        planeSteerTransform->SetLocalAngles({0, 0, -angleDeg});
        return;
    }
    TrainContainer* plane = game->mainTrain;
    if (!plane) return;
    // Scales the angle to -1..1, so 17.5 of 35 degrees gives 0.5; a limit of 0 gives no yaw
    // instead of a division by zero.
    plane->planeYawInput = maxSteerAngle > 0 ? angleDeg / maxSteerAngle : 0;
    // A drag up over a quarter of the screen gives -0.75. The distance counts from where the drag
    // began, so a finger held still keeps its pitch.
    currentPlanePitchTarget = Input::Pointer().held ? GetDeltaY() * -3 : 0;
    plane->planePitchInput = Lerp(plane->planePitchInput, currentPlanePitchTarget, 2 * Clock::FrameTime());
}

float PlaneThrottleButton::GetDeltaY() {
    if (screenHeight < 0) screenHeight = Device::facts.screenSize.y;
    if (InputWrapper::touchCount() > 0) {
        const InputWrapper::TouchRecord touch = InputWrapper::GetTouch(0);
        // The start is stored before the distance is taken, so the first frame of a drag gives 0.
        // The end is handled before it as well, so a lifted finger also gives 0.
        if (touch.phase == TouchPhase::Began) StartDrag(touch.position.y);
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) isDragging = false;
        return Dragged(touch.position.y);
    }
    const float y = InputWrapper::mousePosition().y;
    if (InputWrapper::GetMouseButtonDown(0)) StartDrag(y);
    if (!InputWrapper::GetMouseButton(0)) isDragging = false;
    return Dragged(y);
}

void PlaneThrottleButton::StartDrag(float y) {
    lastY = y;
    isDragging = true;
}

float PlaneThrottleButton::Dragged(float y) const {
    return isDragging ? (y - lastY) / screenHeight : 0;
}

DESCRIBE(PlaneThrottleButton, Component) {
    FIELDS(throttleKnobTransform, throttleFillImage, planeSteerTransform, localPos0, localPos1, localSca0, localSca1,
           throttle01, lerpDuration, curve, overrideDisabledValue, overridedDisabledValue, throttleEnabled,
           maxSteerAngle, steerSensitivityDegPerPixel, steerReturnSpeedDegPerSec, steerFollowSpeedDegPerSec);
    OPERATIONS(SwitchThrottle, SetThrottle);
}
