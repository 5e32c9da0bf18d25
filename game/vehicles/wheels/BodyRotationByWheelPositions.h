#pragma once
#include <string>
#include <vector>

#include "game/vehicles/wheels/WheelPositionRaycaster.h"

/// Tilts a vehicle's body as its wheels stand.
class BodyRotationByWheelPositions : public engine::Component {
public:
    using RaycastWheelType = ::RaycastWheelType;

    engine::Ref<engine::SceneObject> vehicleBody;
    engine::Vector3 bodyMaxAngle{5, 0, 5};  ///< pitch and roll, degrees
    float rotationSpeed = 15;               ///< degrees per second; below 0 = at once
    std::vector<RaycastWheelType> wheelTypes{RaycastWheelType::FrontLeft, RaycastWheelType::RearLeft,
                                             RaycastWheelType::FrontRight, RaycastWheelType::RearRight};
    float middleWheelFactor = 0.5f;  ///< how much they count
    std::vector<RaycastWheelType> middleWheelTypes;
    engine::Ref<engine::SceneObject> wheelPositionsParent;  ///< above the wheels

    void OnCreate() override;
    void OnUpdate() override;

private:
    struct MatchedWheel {
        RaycastWheelType type;
        engine::Ref<engine::SceneObject> wheel;
        float neutralY;  ///< local height at rest

        float Deviation() const { return wheel ? wheel->LocalPosition().y - neutralY : 0; }
    };
    using Wheels = std::vector<MatchedWheel>;

    std::string Label() const { return "[BodyRotationByWheelPositions] " + ObjectName(); }
    /// False when one is missing.
    bool Match(const std::vector<RaycastWheelType>& types, Wheels& matched);
    void FindTilt();

    Wheels _cornerWheels, _middleWheels;
    bool _isTwoWheeled = false;
    float _maxDeviation = -1;             ///< metres
    float pitchShare = 0, rollShare = 0;  ///< of the largest angles, -1..1
    engine::Vector3 _currentEuler;
};
