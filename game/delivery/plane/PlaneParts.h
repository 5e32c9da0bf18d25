#pragma once
#include "engine/scene/Component.h"

class CustomIndicator;
class RailcarController;
class TrainContainer;

/// An aileron, elevator or rudder that follows the attitude of its aircraft.
class ControlSurfaceAnimator : public engine::Component {
public:
    enum class SurfaceType : int32_t { AileronLeft, AileronRight, Elevator, Rudder };
    enum class LocalAxis : int32_t { X, Y, Z };
    enum class ElevatorMode : int32_t { Position, Rate };

    engine::Ref<engine::SceneObject> aircraft;  ///< without it the surface rests
    SurfaceType surfaceType = SurfaceType::AileronLeft;
    LocalAxis hingeAxis = LocalAxis::X;
    ElevatorMode elevatorMode = ElevatorMode::Position;
    float trim = 0;             ///< degrees
    float maxDeflection = 20;   ///< degrees
    float positionGain = 0.2f;  ///< degrees for each degree of attitude
    float rateGain = 0.05f;     ///< degrees for each degree per second
    bool invert = false;
    float smoothTime = 0.01f, rateFilterTime = 0.1f;  ///< seconds
    float addRotationMultiplier = 1;

    float additionalYRot = 0;  ///< degrees from the vehicle's steering

    void AddRotation(float yRot) { additionalYRot = yRot == 0 ? 0 : addRotationMultiplier * yRot; }
    /// Into (-180, 180].
    static float Normalize(float angle) { return engine::AngleDifference(0, angle); }
    static engine::Vector3 GetLocalAxisVector(LocalAxis axis);

    void OnCreate() override;
    void OnUpdate() override;

private:
    void MeasureRates(const engine::Vector3& angles, float time);
    /// Degrees before trim and limit.
    float Wanted(const engine::Vector3& angles) const;

    engine::Quaternion _baseLocalRotation;
    float _currentDeflection = 0, _deflectionVelocity = 0;
    engine::Vector3 _prevEuler;
    bool _havePrev = false;
    engine::Vector3 _rateFilteredDegPerSec;
};

/// The instruments of a plane: speed, altitude and heading.
class PlaneGaugesController : public engine::Component {
public:
    engine::Ref<CustomIndicator> speedIndicator, altitudeIndicator, altitudeIndicator2, headingIndicator;
    float seaYPosition = 0;  ///< height of the sea in the world, metres

    engine::Ref<RailcarController> railcarController;
    engine::Ref<TrainContainer> trainContainer;
    engine::Ref<engine::SceneObject> planeTrans;
    bool startUpdate = false;
    float speedValue = 0, altitudeValue = 0, headingValue = 0;

    float CalculateSpeed() const;
    float CalculateAltitude() const;  ///< feet
    float CalculateHeading() const;   ///< 0..1 from north over east

    /// With the panel it hides at stops, where the vehicle may be changed.
    void OnStart() override { StartRoutine(BindVehicle(), "", engine::WhenHidden::GoOn); }
    void OnUpdate() override;

private:
    engine::Routine BindVehicle();
};
