/*
 * Steers the camera by means of an anchor object: the current preset decides what the anchor hangs
 * on and how it is posed, and the camera glides after it. Nothing moves until
 * InitCameraAfterLevelLoad has run; units that arrive later come in through UpdatedMainTrain,
 * which applies the preset again. Each frame handles the player's fingers, then the position, the
 * anchor and the rotation, in this order. A stop can replace the goal or the point looked at
 * without changing the preset.
 */
#include "game/delivery/driving/TrainCamera.h"

#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/utils/InputWrapper.h"
#include "game/delivery/plane/PlaneFlight.h"
#include "game/delivery/vehicle/PlayersVehicle.h"

using namespace engine;

// Presets

void TrainCamera::InitCameraAfterLevelLoad() {
    initialised = true;
    // The next level's first unit may then place the camera again.
    isPlaced = false;
    UpdatedMainTrain();
}

void TrainCamera::UpdatedMainTrain() {
    if (!initialised) return;
    const RailcarController* unit = PlayersFirstUnit();
    // The mark is set only once a unit exists, so the jump waits for the vehicle. Later changes of
    // units leave the camera where it is and let it glide.
    if (unit && !std::exchange(isPlaced, true)) {
        SetPosition(unit->Host()->PointToWorld(initPositionDelta));
        SetRotation(unit->Rotation() * Quaternion::Euler(initRotationDelta));
    }
    ApplyCurrentCameraSettings();
}

void TrainCamera::ApplyCurrentCameraSettings() {
    const CameraSettings& preset = CurrentCameraSettings();
    if (SceneObject* anchor = cameraTargetIntermediaryTransform) {
        // The parent comes first, because the pose is relative to it.
        anchor->SetParent(AnchorParent());
        anchor->SetLocalPose(preset.initLocalPosition, Quaternion::Euler(preset.initLocalRotation));
    }
    // Takes effect at once and so drops any zoom of the player.
    if (mainCamera) mainCamera->fieldOfView = preset.FOV;
    UpdateCameraIndex();
}

SceneObject* TrainCamera::AnchorParent() {
    const CameraSettings& preset = CurrentCameraSettings();
    const TrainContainer* vehicle = PlayersVehicle();
    SceneObject* first = vehicle ? vehicle->Host()->Child(0) : nullptr;
    if (!first) return levelParentTrans;
    // The body wins even if the other flags are set as well. When the first child is no railcar,
    // the anchor goes to the level and the remaining flags are not tried.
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
    // Wraps around: with three presets, index 2 is followed by (2 + 1) % 3 = 0. The list must not
    // be empty.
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
    // Goal and MoveAnchor use the anchor without a test, so it has to exist from here on. A new
    // one gets its parent and pose from the preset right away.
    if (!cameraTargetIntermediaryTransform) {
        cameraTargetIntermediaryTransform = SceneObject::Create("CameraTargetIntermediaryTransform");
        ApplyCurrentCameraSettings();
    }
    const CameraSettings& preset = CurrentCameraSettings();
    if (preset.allowMove && Clock::TimeScale() > 0) FollowFingers(preset);

    const float share = intermediarySpeedFactor * Clock::FrameTime();
    // Uses the anchor as the last frame left it; MoveAnchor's shift is felt in the position one
    // frame later.
    SetPosition(Lerp(Position(), Goal().Position(), share));
    MoveAnchor(preset);
    ChooseRotation(preset);
    // Blending in the same frame would pull against the player's turn. As soon as the finger rests
    // or lifts, the camera swings back to its target.
    if (!cameraRotateInProgress) SetRotation(Blend(Rotation(), targetTransRotation, share));
}

SceneObject& TrainCamera::Goal() const {
    return forcedStaticIntermediaryTransform ? *forcedStaticIntermediaryTransform : *cameraTargetIntermediaryTransform;
}

void TrainCamera::FollowFingers(const CameraSettings& preset) {
    const int fingers = InputWrapper::touchCount();
    // A single finger that rests falls through to the last branch, where the view eases back to
    // the preset and snaps to it within 0.1 degrees.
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
    // Taking off the movement of this frame gives the earlier distance. Fingers that spread from
    // 100 to 150 pixels change the view by -50 * 0.08 = -4 degrees, which brings things closer.
    const float before = Distance(a.position - a.deltaPosition, b.position - b.deltaPosition);
    const float change = (before - Distance(a.position, b.position)) * pinchSpeed;
    if (mainCamera) mainCamera->fieldOfView = Clamp(mainCamera->fieldOfView + change, minZoom, maxZoom);
}

void TrainCamera::MoveAnchor(const CameraSettings& preset) {
    const TrainContainer* vehicle = PlayersVehicle();
    if (!vehicle) return;
    SceneObject& anchor = *cameraTargetIntermediaryTransform;
    // The speed serves directly as the share between both rotations: 0 gives the first and 1 the
    // second.
    if (preset.dynamicRotationFromSpeed)
        anchor.SetLocalAngles(
            Lerp(preset.initLocalRotation, preset.initLocalRotationSpeed100Percent, vehicle->currentSpeed));
    if (preset.dynamicInitLocalPositionXFromTurn) {
        const Vector3& place = preset.initLocalPosition;
        // On a straight road the share is 0.5 and x is 0, so the preset's x is the widest offset
        // and not the usual one. A turn angle of -5 gives x itself, and 5 gives -x.
        anchor.SetLocalPosition({Lerp(-place.x, place.x, 0.5f - 0.1f * vehicle->currentTurnAngle), place.y, place.z});
    }
}

// The first case that applies wins: the stop's target, the unit's body, a point ahead of the unit,
// and last the preset's or the goal's own rotation.
void TrainCamera::ChooseRotation(const CameraSettings& preset) {
    if (forcedLookAtTransform) return Look(Goal().Position(), forcedLookAtTransform->Position());
    const RailcarController* unit = PlayersFirstUnit();
    if (preset.lookDirectlyAtRailwayMeshTransform && unit)
        return Look(Position(), unit->chassis.railwayMeshTransform->Position());
    if (preset.lookAtTarget && unit) {
        const float ahead = preset.lookAtTargetForwardDeltaCurrentSpeedMultiplier * PlayersVehicle()->currentSpeed;
        // Looks from the anchor and not from the camera, so the camera's lag behind the anchor
        // doesn't sway the view.
        return Look(cameraTargetIntermediaryTransform->Position(), unit->Position() + unit->Host()->Forward() * ahead);
    }
    // A forced rotation takes the preset's angles as world angles. Otherwise the target itself is
    // blended before OnUpdate blends the camera towards it, and this double smoothing softens
    // turns.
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
    // Changes only the stored preset. The anchor takes the new place when that preset is next
    // applied, except that the slide in curves reads it each frame. An index outside the list
    // throws.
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
    FIELDS(mainCamera, cameraTargetIntermediaryTransform, intermediarySpeedFactor, levelParentTrans, cameraIndexTxt,
           swipeMultiplierX, swipeMultiplierY, pinchSpeed, minZoom, maxZoom, initPositionDelta, initRotationDelta,
           cameraSettings, currentCameraSettingsIndex);
    OPERATIONS(SwitchCamera);
}
DESCRIBE(ChangeTrainCameraInitLocalPositionAtStart, Component) {
    FIELDS(initLocalPosition, cameraSettingsIndex);
}
