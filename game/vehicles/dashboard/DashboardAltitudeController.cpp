/*
 * Drives the cockpit's height and attitude display in each physics step of the gameplay. Until a
 * vehicle with a body is found, a step only tries Init again. After that the attitude is shown
 * first, then the height is measured, and the change of height that this leaves in deltaHeight
 * rolls the tapes and turns the gauges. Init switches the component off for good when high quality
 * is not enabled.
 */
#include "game/vehicles/dashboard/DashboardAltitudeController.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/UiTexture.h"
#include "game/core/flow/GameManager.h"
#include "game/core/picture/QualityManager.h"
#include "game/level/props/Rotate.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

void DashboardAltitudeController::OnPhysicsStep() {
    if (!GameManager::inGameplay) return;
    if (!vehicleTrans || !vehicleRigid) return Init();
    ShowAttitude();
    currentHeight = GetVehicleHeight();
    if (heightTxt) heightTxt->SetTextDirectly(std::to_string(currentHeight));
    RollTapes();
    for (Rotate* gauge : altitudeGaugeRotationAnim)
        if (gauge) gauge->speerMultiplier = deltaHeight;
}

void DashboardAltitudeController::Init() {
    if (!QualityManager::HqEnabled()) return SetEnabled(false);
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle || !vehicle->rigid) return;
    vehicleRigid = vehicle->rigid;
    vehicleTrans = vehicle->inputRotationTrans ? vehicle->inputRotationTrans.Get() : vehicleRigid->Host();
    rawImageRects.clear();
    // RollTapes uses one index for both lists, so this copy must keep the order and length of
    // tilingRawImageHeight.
    for (const auto& tape : tilingRawImageHeight) rawImageRects.push_back(tape->area);
    if (mapTilingImage) mapTilingImageRect = mapTilingImage->area;
    if (currentHeight > 4) return;
    for (Rotate* gauge : altitudeGaugeRotationAnim)
        if (gauge) gauge->SetEnabled(true);
}

void DashboardAltitudeController::ShowAttitude() const {
    const Quaternion rotation = vehicleTrans->Rotation();
    const Vector3 angles = rotation.Angles();
    if (zRotationIndicator) zRotationIndicator->SetLocalAngles({0, 0, -angles.z});
    if (yRotationIndicator) yRotationIndicator->SetLocalAngles({0, 0, angles.y});
    if (!dashboardRotateTrans) return;
    const Quaternion leaning = Normalized(ClampRotation(rotation, dashboardRotateClamp));
    dashboardRotateTrans->SetLocalRotation(
        Slerp(dashboardRotateTrans->LocalRotation(), leaning, 4 * Clock::StepTime()));
}

Quaternion DashboardAltitudeController::ClampRotation(const Quaternion& q, const Vector3& bounds) {
    // By atan2, since w is 0 after half a turn.
    const float sign = Sign(q.w);
    // Works out the angle about one axis, limits it and turns it back into a half-angle tangent,
    // which fits w = 1. With a bound of 4, a roll of 10 degrees becomes tan(2 degrees), about
    // 0.035. The result is not of unit length, so the caller normalizes it.
    const auto part = [&](float axis, float bound) {
        const float degrees = 2 * std::atan2(axis * sign, q.w * sign) * ToDegrees;
        return std::tan(Clamp(degrees, -bound, bound) * ToRadians / 2);
    };
    return {part(q.x, bounds.x), part(q.y, bounds.y), part(q.z, bounds.z), 1};
}

// The first hit that is neither a body nor a trigger counts as ground. At 1.5 m with a multiplier
// of 10 the height is 15, and coming from 20 makes deltaHeight 5, so it is positive on the way
// down. With no ground below, height and deltaHeight keep their last values.
int DashboardAltitudeController::GetVehicleHeight() {
    for (const Hit& hit : Physics::RayAll(vehicleTrans->Position(), Vector3::Down)) {
        if (hit.body || (hit.collider && hit.collider->isTrigger)) continue;  // no ground
        height = hit.distance * float(heightMultiplier);
        deltaHeight = lastHeight - height;
        lastHeight = height;
        break;
    }
    return RoundToInt(height);
}

void DashboardAltitudeController::RollTapes() {
    for (size_t i = 0; i < rawImageRects.size(); ++i) {
        Rect& area = rawImageRects[i];
        area.y = Remainder(area.y + heighUvMoveMultiplier * Clock::FrameTime() * deltaHeight, 1);
        tilingRawImageHeight[i]->area = area;
    }
    if (!mapTilingImage) return;
    // Velocity times step time is the way covered in this step. With 0.4 m and a multiplier of 0.1
    // the map moves by 0.04 of a texture. World z rolls the map's y.
    const Vector3 way = vehicleRigid->Velocity() * (Clock::StepTime() * mapUvMoveMultiplier);
    mapTilingImageRect.x = Remainder(mapTilingImageRect.x + way.x, 1);
    mapTilingImageRect.y = Remainder(mapTilingImageRect.y + way.z, 1);
    mapTilingImage->area = mapTilingImageRect;
}

DESCRIBE(DashboardAltitudeController, Component) {
    FIELDS(zRotationIndicator, yRotationIndicator, heightTxt, heightMultiplier, tilingRawImageHeight,
           heighUvMoveMultiplier, mapTilingImage, mapUvMoveMultiplier, dashboardRotateTrans, dashboardRotateClamp,
           altitudeGaugeRotationAnim);
}
