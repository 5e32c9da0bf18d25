/*
 * Moves the control surfaces of a plane with its attitude and feeds its dials. A surface compares
 * the aircraft's local angles with those of the frame before, filters the rates, picks a
 * deflection by its type and applies it on top of the rotation it had at creation. The gauges
 * depend on a routine that binds the player's vehicle again after each frame; until the first
 * binding their update does nothing.
 */
#include "game/delivery/plane/PlaneParts.h"

#include "engine/core/Clock.h"
#include "game/delivery/driving/DrivingControls.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/vehicle/RailcarController.h"

using namespace engine;

// Rudders and flaps

void ControlSurfaceAnimator::OnCreate() {
    _baseLocalRotation = Host()->LocalRotation();
}

void ControlSurfaceAnimator::OnUpdate() {
    const float time = Clock::FrameTime();
    if (!aircraft || time <= 0) return;
    const Vector3 angles = aircraft->LocalAngles();
    const bool isFirst = !_havePrev;
    if (!isFirst) MeasureRates(angles, time);
    _prevEuler = angles;
    _havePrev = true;
    // The first frame has no earlier angles to measure a rate from, so it just stores them.
    if (isFirst) return;

    // The steering part is added after the limit: with a limit of 20 and a steering part of 10 the
    // surface can reach 30.
    const float goal = additionalYRot + Clamp(trim + Wanted(angles), -maxDeflection, maxDeflection);
    _currentDeflection =
        smoothTime > 0 ? SmoothDamp(_currentDeflection, goal, _deflectionVelocity, smoothTime, time) : goal;
    const Quaternion deflected = Quaternion::AxisAngle(GetLocalAxisVector(hingeAxis), _currentDeflection);
    Host()->SetLocalRotation(_baseLocalRotation * deflected);
}

void ControlSurfaceAnimator::MeasureRates(const Vector3& angles, float time) {
    // A filter time of 0.1 s takes over about 18% of the new rate in a frame of 0.02 s; a filter
    // time of 0 takes all of it.
    const float share = rateFilterTime > 0 ? 1 - std::exp(-time / rateFilterTime) : 1;
    for (int axis = 0; axis < 3; ++axis) {
        // The difference goes the short way round, so a step from 359 to 1 counts as 2 degrees and
        // not as -358.
        const float rate = AngleDifference(_prevEuler[axis], angles[axis]) / time;
        _rateFilteredDegPerSec[axis] = Lerp(_rateFilteredDegPerSec[axis], rate, share);
    }
}

float ControlSurfaceAnimator::Wanted(const Vector3& angles) const {
    float wanted = 0;
    switch (surfaceType) {
        case SurfaceType::AileronLeft:
            wanted = -Normalize(angles.z) * positionGain;
            break;
        case SurfaceType::AileronRight:
            wanted = Normalize(angles.z) * positionGain;
            break;
        case SurfaceType::Rudder:
            wanted = _rateFilteredDegPerSec.y * rateGain;
            break;
        case SurfaceType::Elevator:
            wanted = elevatorMode == ElevatorMode::Rate ? -_rateFilteredDegPerSec.x * rateGain
                                                        : -Normalize(angles.x) * positionGain;
    }
    return invert ? -wanted : wanted;
}

Vector3 ControlSurfaceAnimator::GetLocalAxisVector(LocalAxis axis) {
    return axis == LocalAxis::X ? Vector3::Right : axis == LocalAxis::Y ? Vector3::Up : Vector3::Forward;
}

// Gauges

Routine PlaneGaugesController::BindVehicle() {
    // Never ends, because the vehicle or its first unit can be replaced. While there is none, the
    // last binding stays.
    for (;;) {
        co_await EndOfFrame();
        TrainContainer* vehicle = PlayersVehicle();
        RailcarController* unit = vehicle ? vehicle->FirstUnit() : nullptr;
        if (!unit) continue;
        trainContainer = vehicle;
        railcarController = unit;
        planeTrans = unit->trans();
        startUpdate = true;
        OnUpdate();  // hidden meanwhile, the dials would still show the flight
    }
}

float PlaneGaugesController::CalculateSpeed() const {
    return trainContainer->currentSpeed * 100;
}

float PlaneGaugesController::CalculateAltitude() const {
    constexpr float feetPerMetre = 3.28084f;
    return (planeTrans->Position().y - seaYPosition) * feetPerMetre;
}

float PlaneGaugesController::CalculateHeading() const {
    const Vector3 forward = planeTrans->Forward();
    // A forward along +x gives 90 degrees and so 0.25; along -x the -90 wraps to 270 and gives
    // 0.75.
    return Repeat(std::atan2(forward.x, forward.z) * ToDegrees, 360) / 360;
}

static void Show(CustomIndicator* gauge, float value) {
    if (gauge) gauge->SetValue(value);
}

void PlaneGaugesController::OnUpdate() {
    if (!startUpdate || !trainContainer || !planeTrans) return;  // the vehicle may be rebuilt just now
    speedValue = CalculateSpeed();
    altitudeValue = CalculateAltitude();
    headingValue = CalculateHeading();
    Show(speedIndicator, speedValue);
    Show(altitudeIndicator, altitudeValue);
    Show(altitudeIndicator2, altitudeValue);
    Show(headingIndicator, headingValue);
}

ENUM(ControlSurfaceAnimator::SurfaceType, AileronLeft, AileronRight, Elevator, Rudder);
ENUM(ControlSurfaceAnimator::LocalAxis, X, Y, Z);
ENUM(ControlSurfaceAnimator::ElevatorMode, Position, Rate);
DESCRIBE(ControlSurfaceAnimator, Component) {
    FIELDS(aircraft, surfaceType, hingeAxis, elevatorMode, trim, maxDeflection, positionGain, rateGain, invert,
           smoothTime, rateFilterTime, addRotationMultiplier);
}
DESCRIBE(PlaneGaugesController, Component) {
    FIELDS(speedIndicator, altitudeIndicator, altitudeIndicator2, headingIndicator, seaYPosition);
}
