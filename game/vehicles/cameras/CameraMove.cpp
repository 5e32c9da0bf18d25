/*
 * Sets the run's camera up and keeps its settings in step with the chosen car, the loaded level
 * and the remote configuration. OnCreate takes the rig's child and listens for levels; OnStart
 * then applies the edition's angles, finds the camera, enters the first phase and subscribes to
 * the other events. The component is disabled at the end of OnStart, and GameInited enables it
 * only if no CameraMoveSimple shares the object. The review choice is cached when first asked for,
 * and GetDeltaVector1 picks its offset by that cached value.
 */
#include "game/vehicles/cameras/CameraMove.h"

#include "engine/storage/SettingsStore.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/particles/ParticlesEnabler.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/level/goals/SceneTarget.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/cameras/CameraMoveSimple.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;
using Utils::RemoteValue;

static constexpr const char* ReviewCameraKey = "_GAME_USE_REVIEW_CAMERA";

void CameraMove::OnCreate() {
    SceneSingleton::OnCreate();
    ZoomIn = 1;
    AutoRotationSpeed = 1;
    SetSpeedParticles(false);
    BuildShakes();
    camTrans = Host()->Child(0);
    if (UseReviewVectorDelta() && camTrans) {
        // The rig goes first, since moving it later would carry the child along. With the default
        // review offset of (0, 4, -3) the child lands at (0, 8, -6).
        SetPosition({});
        camTrans->SetPosition(GetDeltaVector1() * 2);
    }
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &CameraMove::LevelLoaded);
}

void CameraMove::OnStart() {
    ApplyEditionPresets();
    updatePos = updateRot = true;
    FindCamera();
    // Taken after the presets, which turn the rig itself in some editions.
    defTransRot = Host()->LocalRotation();
    SetState(GameManager::liveOps ? State::startLiveOps : State::start);
    // Saved after the first phase is entered and before SelectedCar runs, because SelectedCar
    // falls back to this value for a car that isn't wide.
    defaultTargetFieldOfView = targetFieldOfView;

    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &CameraMove::SelectedCar);
    if (auto* roster = NewCarCounterManager::Instance()) SelectedCar(roster->SelectedCarSettings());
    if (auto* game = GameManager::Instance()) game->OnGameInited.Subscribe(this, &CameraMove::GameInited);
    if (RemoteValue::isRemoteConfigReady)
        ReadReviewSetting();
    else
        RemoteValue::RemoteConfigLoadingSucceeded.Subscribe(this, &CameraMove::ReadReviewSetting);
    SetEnabled(false);
}

// The chain takes the first match, so an edition in two of these sets gets only the earlier
// preset. The helper turn replaces both poses whole, so the default yaw of 5 is lost: Edition12
// goes from a pitch of -62.5 at rest to -55 at speed, both with yaw 0.
void CameraMove::ApplyEditionPresets() {
    const auto turn = [this](const Vector3& atRest, float pitchAtSpeed) {
        rotationEuler0 = atRest;
        rotationEuler1 = {pitchAtSpeed, 0, 0};
    };
    if (ProjectTypeHelper::Is(ProjectTypeHelper::SeatedGliders)) {
        turn({-5, 0, 0}, -10);
        finishTargetRotationEuler = {-2, 75, 0};
    } else if (ProjectTypeHelper::Is({Edition12, Edition14, Edition22, Edition26})) {
        turn({-62.5f, 0, 0}, -55);
        flyingAndLandingTargetRotationEuler = {-50, 75, 0};
    } else if (ProjectTypeHelper::Is({Edition15})) {
        turn({-55, 0, 0}, -66);
    } else if (ProjectTypeHelper::Is({Edition00, Edition17})) {
        turn({-45, 0, 0}, -66);
    } else if (ProjectTypeHelper::Is({Edition16})) {
        finishRotateCameraSpeed = 4;
    } else if (ProjectTypeHelper::Is({Edition18})) {
        turn({-70, 0, 0}, -60);
    } else if (ProjectTypeHelper::Is(ProjectTypeHelper::RagdollGroup | ProjectTypeHelper::RacingGroup |
                                     EditionSet{Edition33})) {
        // No call of turn has run on this path, so the rig takes rotationEuler0 as it was
        // configured.
        Host()->SetAngles(rotationEuler0);
    }
    // Kept outside the chain, so it applies whichever branch the edition took there.
    if (ProjectTypeHelper::IsRacingGroup()) deltaPos = {};
}

/// It sits on the first child, or one object deeper.
void CameraMove::FindCamera() {
    if (!camTrans) return;
    cam = camTrans->Get<Camera>();
    if (!cam && camTrans->Child(0)) {
        // camTrans itself steps down, so that later offsets move the object that carries the
        // camera. If that one has no camera either, cam stays null.
        camTrans = camTrans->Child(0);
        cam = camTrans->Get<Camera>();
    }
    if (cam) cam->Host()->tag = MainCameraTag;
}

void CameraMove::SelectedCar(const NewCarCounterManager::CarSettings& settings) {
    // A car picked in a later phase must not change the view of that phase.
    if (cameraState == State::start || cameraState == State::startLiveOps)
        targetFieldOfView = settings.itsWideVehicle ? 90 : defaultTargetFieldOfView;
}

void CameraMove::GameInited() {
    if (!Get<CameraMoveSimple>()) SetEnabled(true);
}

void CameraMove::LevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    if (auto* levels = LevelSelectController::Instance()) {
        useFovTargetCurve = levels->UseCameraFovTargetCurve();
        fovTargetCurve = levels->CameraFovTargetCurve();
    }
    // Set first and taken back only when neither object is found; endPos then keeps its old value,
    // so readers have to check this flag. A SceneTarget wins over a FinishTrigger.
    isEndPosAvailable = true;
    if (const auto* goal = FindFirst<SceneTarget>())
        endPos = goal->EndPos();
    else if (const auto* finish = FindFirst<FinishTrigger>())
        endPos = finish->Position();
    else
        isEndPosAvailable = false;
}

void CameraMove::ReadReviewSetting() {
    RemoteValue::RemoteConfigLoadingSucceeded.Unsubscribe(this, &CameraMove::ReadReviewSetting);
    // The field is the default for the stored value, and the stored value is the default for the
    // remote one.
    const bool stored = SettingsStore::GetInt(ReviewCameraKey, useReviewVectorDelta) == 1;
    const bool wanted = RemoteValue::GetParameter(ReviewCameraKey, stored);
    if (wanted == stored) return;
    // _urvd isn't touched: if 0 was cached in OnCreate and the remote value is true, the store
    // gets 1, but this camera keeps its normal offsets. A camera created later reads the 1.
    useReviewVectorDelta = wanted;
    SettingsStore::SetInt(ReviewCameraKey, wanted);
}

bool CameraMove::UseReviewVectorDelta() {
    if (_urvd < 0) _urvd = SettingsStore::GetInt(ReviewCameraKey, useReviewVectorDelta);
    return _urvd == 1;
}

Vector3 CameraMove::GetDeltaVector1() {
    const bool isSecond = inGameUseDeltaVec2 && GameManager::wasInGameplay;
    if (UseReviewVectorDelta()) return isSecond ? reviewVectorDelta2 : reviewVectorDelta1;
    return isSecond ? deltaVector2 : deltaVector1;
}

void CameraMove::SetCustomLookAtTarget(bool on, const Vector3& position, const Vector3& up) {
    const bool isOver =
        cameraState == State::landing || cameraState == State::finish || cameraState == State::closeToTarget;
    // The call is dropped whole in these phases, so it can't switch a custom target off either.
    if (isOver && disableCustomTargetOnFinish) return;
    useCustomLookAtTarget = on;
    customLookAtTargetPos = position;
    customLookAtTargetPosUp = up;
}

ENUM(CameraMove::State, start, downhill, beforeJump, jump, flying, landing, finish, startLiveOps, closeToTarget,
     afterClick);
DESCRIBE(CameraMove, Component) {
    FIELDS(deltaVector0, deltaVector1, inGameUseDeltaVec2, deltaVector2, useReviewVectorDelta, reviewVectorDelta1,
           reviewVectorDelta2, additionalDeltaVectorLiveOps, additionalDeltaVectorCloseToTarget,
           flyingAndLandingTargetDelta, useSeparateLandingTargetDelta, separateLandingTargetDelta,
           edition04FinishTargetDelta, customDeltaVector, rotationEuler0, rotationEuler1,
           velocityMagnitudeRotationFactor, rotationZeroZ, useCustomStartCameraRotation, customStartCameraRotationEuler,
           rotationEulerLiveOps, rotationEulerCloseToTarget, finishTargetRotationEuler,
           flyingAndLandingTargetRotationEuler, finishRotateCameraSpeed, disableAutoRotation, deltaPos, endDeltaPosY,
           deltaPositionFlying, cameraMoveSmoothTime, setCameraSmoothTimeOnJump, cameraMoveSmoothTimeOnJump,
           useLerpUpdatePosMethod, useLerpSimpleSpeed, CameraLerpSpeed, disableUseLerpOnJump, lookAtTarget, lookAtSpeed,
           lookAtOffset, useCustomTargetUp, disableCustomTargetOnFinish, rotateOnInput, rotateOnInputUpDown,
           rotateInputSpeed, rotateMinMaxX, rotateMinMaxY, useFovOnInput, targetFovOnInput, shakeForceMultiplier,
           shakeAplitudeMultiplier, shakeAplitudeMultiplierTrans, statesWithAvoidingCameraPenetration,
           additionalCameraAnims, speedParticles, snowParticles, blackPlane, targetFieldOfView);
    OPERATIONS(SetState, HardSetPositionToTarget, HardSetPositionTo, SetShake, EnableShakeTime, SetBlackScreen,
               SetAdditionalCameraAnims, SetSpeedParticles, SetSnowParticles);
}
