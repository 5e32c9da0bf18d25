#pragma once
#include "engine/math/Shapes.h"
#include "engine/physics/Body.h"
#include "game/level/Refs.h"

class RearWheelDrive;
class Rotate;
namespace Quorvane::UI {
class Label;
}
namespace engine {
class UiTexture;
}

/// Height and attitude of the vehicle on the dashboard, with tapes and a map that roll by.
class DashboardAltitudeController : public engine::Component {
public:
    engine::Ref<engine::SceneObject> zRotationIndicator, yRotationIndicator;  ///< needles for roll and yaw
    engine::Ref<Quorvane::UI::Label> heightTxt;
    int heightMultiplier = 10;  ///< shown for each metre
    Refs<engine::UiTexture> tilingRawImageHeight;
    float heighUvMoveMultiplier = 0.1f;
    engine::Ref<engine::UiTexture> mapTilingImage;
    float mapUvMoveMultiplier = 0.1f;                       ///< textures for each metre
    engine::Ref<engine::SceneObject> dashboardRotateTrans;  ///< leans with the vehicle
    engine::Vector3 dashboardRotateClamp{0, 0, 4};          ///< degrees to either side
    Refs<Rotate> altitudeGaugeRotationAnim;                 ///< turn with the change of height

    engine::Ref<engine::SceneObject> vehicleTrans;
    engine::Ref<engine::Body> vehicleRigid;
    std::vector<engine::Rect> rawImageRects;
    engine::Rect mapTilingImageRect;
    int currentHeight = 0;
    float height = 0, lastHeight = 0, deltaHeight = 0;

    void Init();
    /// Each axis within the bounds, in degrees. The result has w = 1.
    static engine::Quaternion ClampRotation(const engine::Quaternion& q, const engine::Vector3& bounds);
    /// Above what stands still below the vehicle.
    int GetVehicleHeight();

    void OnPhysicsStep() override;

private:
    void ShowAttitude() const;
    void RollTapes();
};
