#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class CameraMove;

/// Gives the gameplay camera the rotation with which it shows flight and landing, by level and vehicle.
class SetMoveCameraParametersPerLevel : public engine::Component {
public:
    struct CustomForVehicles {
        std::vector<std::string> vehicles;  ///< names in the roster
        engine::Vector3 flyingAndLandingTargetRotationEuler{-60, 75, 0};

        /// True when the vehicle is listed.
        bool TryUse(const std::string& vehicleName) const;
    };

    bool itsFromVehicle = false;                                      ///< applies at the start of the run
    bool useAfterVehicle = false;                                     ///< a moment after that
    engine::Vector3 flyingAndLandingTargetRotationEuler{-60, 75, 0};  ///< degrees
    std::vector<CustomForVehicles> customPerVehicles;                 ///< the first that fits wins

    void SetCameraFlyingAndLandingTargetRotation();

    void OnStart() override;
    void OnDestroy() override;

private:
    struct Change {
        engine::Ref<CameraMove> camera;
        engine::Vector3 before, after;
    };
    std::optional<Change> change;  ///< of the camera's rotation
};
