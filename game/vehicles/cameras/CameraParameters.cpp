/*
 * Writes a level's settings into the gameplay camera at several moments. OnCreate and OnStart
 * cover what holds from the beginning, the end of the intro starts the change of following speed
 * and, 0.7 s later, the change of offsets, and the end of gameplay may swap the finish offset. The
 * values go straight into CameraMove's fields, so a later step overwrites an earlier one.
 */
#include "game/vehicles/cameras/CameraParameters.h"

#include "engine/physics/Body.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"

using namespace engine;

void CameraParameters::OnCreate() {
    if (CameraMove* camera = CameraMove::Instance()) {
        if (useRotationEuler0) camera->rotationEuler0 = rotationEuler0;
        // Only the pair of changed and off has an effect; enablePhysicsCamera alone adds no body.
        if (changePhysicsCamera && !enablePhysicsCamera) Destroy(camera->Get<Body>());
    }
    AnimationBeginningGame::OnAnimationEnded.Subscribe(this, &CameraParameters::IntroEnded);
}

void CameraParameters::OnStart() {
    if (auto* game = GameManager::Instance()) game->OnGameplayStop.Subscribe(this, &CameraParameters::GameplayStopped);
    // A static value, so it is set even when there is no camera yet, and without a flag.
    CameraMove::AutoRotationSpeed = autorotationSpeedCamera;
    if (CameraMove* camera = CameraMove::Instance()) Apply(*camera);
}

// Fields whose flag is off are left alone, so the camera keeps its own values for them.
void CameraParameters::Apply(CameraMove& camera) const {
    if (changeCameraDeltaVector0) {
        camera.deltaVector0 = deltaVector0;
        // Moves the camera object at once as well, since the field alone does not change where it
        // stands now.
        if (camera.cam) camera.cam->Host()->SetLocalPosition(deltaVector0);
    }
    if (changeCameraDeltaVector1) camera.deltaVector1 = deltaVector1;
    if (changeCameraDeltaVector2) camera.deltaVector2 = deltaVector2;
    if (USECameraLerp) {
        camera.CameraLerpSpeed = cameraLerpSpeed;
        // Without this mode switched on, the speed alone would not select the easing; nothing here
        // switches it off again.
        camera.useLerpUpdatePosMethod = true;
    }
    if (allowChangeDisableAutoRotation) camera.disableAutoRotation = disableAutoRotation;
    if (changeCustomStartCameraRotation) {
        camera.useCustomStartCameraRotation = true;
        camera.customStartCameraRotationEuler = customStartCameraRotationEuler;
        camera.Host()->SetRotation(Quaternion::Euler(customStartCameraRotationEuler));  // from the first picture on
    }
    if (changeEdition04FinishTargetDelta) camera.edition04FinishTargetDelta = edition04FinishTargetDelta;
    if (changeFinishTargetRotationEuler) camera.finishTargetRotationEuler = finishTargetRotationEuler;
    if (changeFlyingAndLandingTargetRotationEuler)
        camera.flyingAndLandingTargetRotationEuler = flyingAndLandingTargetRotationEuler;
    if (changeFarClipPlane && camera.cam) camera.cam->farPlane = newFarClipPlane;
}

// The ramp replaces the speed that Apply set, and it switches easing on even if USECameraLerp is
// off.
void CameraParameters::IntroEnded() {
    if (changeCameraLerpOnJump && CameraMove::Instance()) {
        CameraMove::Instance()->useLerpUpdatePosMethod = true;
        StartRoutine(RampLerpSpeed(CameraMove::Instance()));
    }
    CallAfter(0.7, &CameraParameters::ChangeCameraDelta);
}

// Runs from the start speed to the target speed along the curve. With the defaults, 0.5 s of 2 s
// gives a share of 0.25 and a speed of 0.1 + 0.9 * 0.25 = 0.325.
Routine CameraParameters::RampLerpSpeed(Ref<CameraMove> camera) {
    camera->CameraLerpSpeed = startCameraLerpSpeedOnJump;
    for (float time = 0;;) {
        co_await NextFrame();
        time += Clock::FrameTime();
        // Leaves before the division, so a duration of 0 jumps to the target speed after one
        // frame.
        if (time >= changeCameraLerpDurationOnJump) break;
        const float share = cameraLerpCurve.Evaluate(time / changeCameraLerpDurationOnJump);
        camera->CameraLerpSpeed = Lerp(startCameraLerpSpeedOnJump, targetCameraLerpSpeedOnJump, share);
    }
    // Sets the exact end value, whatever the curve gives near its end.
    camera->CameraLerpSpeed = targetCameraLerpSpeedOnJump;
}

// Looks the camera up anew, because it may have gone in the time since the intro ended.
void CameraParameters::ChangeCameraDelta() {
    CameraMove* camera = CameraMove::Instance();
    if (!camera) return;
    if (changeCameraDeltaVector1OnJump) camera->deltaVector1 = deltaVector1OnJump;
    if (changeCameraDeltaVector2OnJump) camera->deltaVector2 = deltaVector2OnJump;
}

// Reads GameManager::win at the moment of the event, so the result has to be set before gameplay
// is reported as stopped.
void CameraParameters::GameplayStopped() {
    CameraMove* camera = CameraMove::Instance();
    if (camera && changeEdition04FinishTargetDeltaOnLose && !GameManager::win)
        camera->edition04FinishTargetDelta = edition04FinishTargetDeltaOnLose;
}

DESCRIBE(CameraParameters, Component) {
    FIELDS(changeFarClipPlane, newFarClipPlane, changePhysicsCamera, enablePhysicsCamera,
           allowChangeDisableAutoRotation, disableAutoRotation, useRotationEuler0, rotationEuler0,
           changeCameraDeltaVector0, deltaVector0, changeCameraDeltaVector1, deltaVector1, changeCameraDeltaVector2,
           deltaVector2, changeCameraDeltaVector1OnJump, deltaVector1OnJump, changeCameraDeltaVector2OnJump,
           deltaVector2OnJump, autorotationSpeedCamera, USECameraLerp, cameraLerpSpeed, changeCameraLerpOnJump,
           startCameraLerpSpeedOnJump, targetCameraLerpSpeedOnJump, changeCameraLerpDurationOnJump, cameraLerpCurve,
           changeCustomStartCameraRotation, customStartCameraRotationEuler, changeEdition04FinishTargetDelta,
           edition04FinishTargetDelta, changeEdition04FinishTargetDeltaOnLose, edition04FinishTargetDeltaOnLose,
           changeFinishTargetRotationEuler, finishTargetRotationEuler, changeFlyingAndLandingTargetRotationEuler,
           flyingAndLandingTargetRotationEuler);
    OPERATIONS(ChangeCameraDelta);
}
