#include "game/delivery/driving/TrainCamera.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/utils/InputWrapper.h"
#include "game/delivery/plane/PlaneFlight.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/PlayersVehicle.h"

using namespace engine;

// Presets

void TrainCamera::InitCameraAfterLevelLoad() {
    initialised = true;
    isPlaced = false;
    UpdatedMainTrain();
}

void TrainCamera::UpdatedMainTrain() {
    if (!initialised) return;
    const RailcarController* unit = PlayersFirstUnit();
    if (unit && !std::exchange(isPlaced, true)) {
        SetPosition(unit->Host()->PointToWorld(initPositionDelta));
        SetRotation(unit->Rotation() * Quaternion::Euler(initRotationDelta));
    }
    ApplyCurrentCameraSettings();
}

void TrainCamera::ApplyCurrentCameraSettings() {
    const CameraSettings& preset = CurrentCameraSettings();
    if (SceneObject* anchor = cameraTargetIntermediaryTransform) {
        anchor->SetParent(AnchorParent());
        anchor->SetLocalPose(preset.initLocalPosition + BackForTrailers(), Quaternion::Euler(preset.initLocalRotation));
    }
    if (mainCamera) mainCamera->fieldOfView = preset.FOV;
    UpdateCameraIndex();
}

/// A long vehicle would hide its own way.
Vector3 TrainCamera::BackForTrailers() const {
    const TrainContainer* vehicle = PlayersVehicle();
    return backPerTrailer * float(std::max(vehicle ? int(vehicle->railcars.size()) - 2 : 0, 0));
}

SceneObject* TrainCamera::AnchorParent() {
    const CameraSettings& preset = CurrentCameraSettings();
    const TrainContainer* vehicle = PlayersVehicle();
    SceneObject* first = vehicle ? vehicle->Host()->Child(0) : nullptr;
    if (!first) return levelParentTrans;
    if (preset.setPatentToMeshTransform) {
        const auto* unit = first->Get<RailcarController>();
        return unit ? unit->chassis.railwayMeshTransform : levelParentTrans;
    }
    if (preset.setPatentToTrain) return first;
    const auto* plane = preset.setParentToPlaneParent ? first->Below<PlaneParentController>() : nullptr;
    return plane ? plane->Host() : levelParentTrans.Get();
}

void TrainCamera::SwitchCamera() {
    if (!initialised) return;
    if (auto* sounds = SfxManager::Instance()) sounds->PlayButtonDownSound();
    currentCameraSettingsIndex = (currentCameraSettingsIndex + 1) % int(cameraSettings.size());
    ApplyCurrentCameraSettings();
}

void TrainCamera::UpdateCameraIndex() {
    if (cameraIndexTxt) cameraIndexTxt->SetText(std::to_string(currentCameraSettingsIndex + 1));
}

// Each frame

void TrainCamera::OnUpdate() {
    if (!initialised) return;
    cameraRotateInProgress = false;
    if (!cameraTargetIntermediaryTransform) {
        cameraTargetIntermediaryTransform = SceneObject::Create("CameraTargetIntermediaryTransform");
        ApplyCurrentCameraSettings();
    }
    const CameraSettings& preset = CurrentCameraSettings();
    if (preset.allowMove && Clock::TimeScale() > 0) FollowFingers(preset);

    const float share = intermediarySpeedFactor * Clock::FrameTime();
    ComeToStop();
    SetPosition(Lerp(Position(), GoalPosition(), share));
    MoveAnchor(preset);
    ChooseRotation(preset);
    const Quaternion goal = Quaternion::AxisAngle(Vector3::Up, IntoCurve()) * targetTransRotation;
    if (!cameraRotateInProgress) SetRotation(Blend(Rotation(), goal, share));
}

float TrainCamera::IntoCurve() {
    const RailcarController* unit = PlayersFirstUnit();
    const float time = Clock::FrameTime();
    if (intoCurves <= 0 || !unit || time <= 0) return turning * intoCurves;
    constexpr float quickness = 4, most = 60;  // per second, degrees per second
    const Vector3 way = unit->Host()->Forward();
    const float before = std::exchange(heading, std::atan2(way.x, way.z) * ToDegrees);
    const float change = std::remainder(heading - before, 360.0f) / time;
    turning = Lerp(turning, Clamp(change, -most, most), quickness * time);
    return turning * intoCurves;
}

/// It goes along with a vehicle that steers aside, a little less far, so that the steering is seen.
Vector3 TrainCamera::FollowedAside() const {
    const RailcarController* unit = PlayersFirstUnit();
    return unit ? unit->SteeredAside() * followAside + Vector3::Up * (unit->heldUp * (1 - followAside)) : Vector3::Zero;
}

/// Together with the vehicle: at the stop before it, it would lose it from sight.
void TrainCamera::ComeToStop() {
    if (!forcedStaticIntermediaryTransform || timeToStop <= 0) {
        atStop = 0;
        return;
    }
    constexpr float there = 2, onTheWay = 20;  // metres
    constexpr float standing = 0.01f;
    const TrainContainer* vehicle = PlayersVehicle();
    const RailcarController* unit = vehicle ? vehicle->currentRailcarToLoadUnload.Get() : nullptr;
    const TrainStopTrigger* stop = vehicle ? vehicle->currentTrainStopTrigger.Get() : nullptr;
    const float away = unit && stop ? Distance(unit->Position(), stop->Position()) : 0;
    if (vehicle && vehicle->currentSpeed < standing) atStop += Clock::FrameTime() / timeToStop;
    atStop = Clamp01(std::fmax(atStop, 1 - InverseLerp(there, onTheWay, away)));
}

/// Without a jerk at either end.
float TrainCamera::ShareAtStop() const {
    return forcedStaticIntermediaryTransform && timeToStop > 0 ? SmoothStep(0, 1, atStop) : 1;
}

Vector3 TrainCamera::GoalPosition() const {
    const Vector3 behind = cameraTargetIntermediaryTransform->Position() + FollowedAside();
    return forcedStaticIntermediaryTransform
               ? Lerp(behind, forcedStaticIntermediaryTransform->Position(), ShareAtStop())
               : behind;
}

SceneObject& TrainCamera::Goal() const {
    return forcedStaticIntermediaryTransform ? *forcedStaticIntermediaryTransform : *cameraTargetIntermediaryTransform;
}

void TrainCamera::FollowFingers(const CameraSettings& preset) {
    const int fingers = InputWrapper::touchCount();
    if (fingers == 1 && InputWrapper::GetTouch(0).phase == TouchPhase::Moved)
        Orbit(InputWrapper::GetTouch(0).deltaPosition);
    else if (fingers == 2)
        Zoom();
    else if (mainCamera && mainCamera->fieldOfView != preset.FOV) {
        float& view = mainCamera->fieldOfView;
        view = Lerp(view, preset.FOV, Clock::FrameTime());
        if (std::fabs(view - preset.FOV) < 0.1f) view = preset.FOV;
    }
}

void TrainCamera::Orbit(Vector2 movement) {
    Host()->Turn(
        {Clamp(movement.y * swipeMultiplierY, -1.5f, 1.5f), Clamp(-movement.x * swipeMultiplierX, -1.5f, 1.5f), 0});
    cameraRotateInProgress = true;
}

void TrainCamera::Zoom() {
    const auto a = InputWrapper::GetTouch(0), b = InputWrapper::GetTouch(1);
    const float before = Distance(a.position - a.deltaPosition, b.position - b.deltaPosition);
    const float change = (before - Distance(a.position, b.position)) * pinchSpeed;
    if (mainCamera) mainCamera->fieldOfView = Clamp(mainCamera->fieldOfView + change, minZoom, maxZoom);
}

void TrainCamera::MoveAnchor(const CameraSettings& preset) {
    const TrainContainer* vehicle = PlayersVehicle();
    if (!vehicle) return;
    SceneObject& anchor = *cameraTargetIntermediaryTransform;
    if (preset.dynamicRotationFromSpeed)
        anchor.SetLocalAngles(
            Lerp(preset.initLocalRotation, preset.initLocalRotationSpeed100Percent, vehicle->currentSpeed));
    if (preset.dynamicInitLocalPositionXFromTurn) {
        const Vector3& place = preset.initLocalPosition;
        anchor.SetLocalPosition({Lerp(-place.x, place.x, 0.5f - 0.1f * vehicle->currentTurnAngle), place.y, place.z});
    } else if (backInReverse != Vector3::Zero) {
        const Vector3 back = ShowsWayBack() ? backInReverse : Vector3::Zero;
        anchor.SetLocalPosition(preset.initLocalPosition + BackForTrailers() + back);
    }
}

bool TrainCamera::ShowsWayBack() const {
    const TrainContainer* vehicle = PlayersVehicle();
    return backInReverse != Vector3::Zero && vehicle && vehicle->inReverseGear;
}

void TrainCamera::ChooseRotation(const CameraSettings& preset) {
    const RailcarController* unit = PlayersFirstUnit();
    if (forcedLookAtTransform) {
        const Vector3 place = forcedLookAtTransform->Position();
        return Look(GoalPosition(), unit ? Lerp(unit->Position(), place, ShareAtStop()) : place);
    }
    if (preset.lookDirectlyAtRailwayMeshTransform && unit)
        return Look(Position(), unit->chassis.railwayMeshTransform->Position());
    if (preset.lookAtTarget && unit) {
        const float speed = ShowsWayBack() ? -1 : PlayersVehicle()->currentSpeed;
        const float ahead = preset.lookAtTargetForwardDeltaCurrentSpeedMultiplier * speed;
        return Look(cameraTargetIntermediaryTransform->Position(), unit->Position() + unit->Host()->Forward() * ahead);
    }
    targetTransRotation = preset.forceGlobalRotation ? Quaternion::Euler(preset.initLocalRotation)
                                                     : Blend(targetTransRotation, Goal().Rotation(),
                                                             Clock::FrameTime() * intermediarySpeedFactor);
}

void TrainCamera::Look(const Vector3& from, const Vector3& to) {
    directionToLookAt = to - from;
    targetTransRotation = Quaternion::Look(directionToLookAt);
}

// A level's own setting

void ChangeTrainCameraInitLocalPositionAtStart::OnStart() {
    if (auto* camera = TrainCamera::Instance())
        camera->cameraSettings.at(size_t(cameraSettingsIndex)).initLocalPosition = initLocalPosition;
}

DESCRIBE(TrainCamera::CameraSettings) {
    FIELDS(setPatentToTrain, setPatentToMeshTransform, setParentToPlaneParent, allowMove, initLocalPosition,
           initLocalRotation, dynamicRotationFromSpeed, dynamicInitLocalPositionXFromTurn,
           initLocalRotationSpeed100Percent, forceGlobalRotation, lookAtTarget, lookDirectlyAtRailwayMeshTransform,
           lookAtTargetForwardDeltaCurrentSpeedMultiplier, FOV);
}
DESCRIBE(TrainCamera, Component) {
    FIELDS(mainCamera, followAside, timeToStop, backPerTrailer, backInReverse, intoCurves,
           cameraTargetIntermediaryTransform, intermediarySpeedFactor, levelParentTrans, cameraIndexTxt,
           swipeMultiplierX, swipeMultiplierY, pinchSpeed, minZoom, maxZoom, initPositionDelta, initRotationDelta,
           cameraSettings, currentCameraSettingsIndex);
    OPERATIONS(SwitchCamera);
}
DESCRIBE(ChangeTrainCameraInitLocalPositionAtStart, Component) {
    FIELDS(initLocalPosition, cameraSettingsIndex);
}
