/*
 * Moves the view from the main camera into the rider's head and back. The routine waits, takes
 * over the main camera's pose and field of view, then blends to rest in the head's local space.
 * Until that is done a flag keeps MoveCameraFPV from writing the same pose; afterwards it tilts
 * and widens the view from frame to frame. DisableCameraFPV stops the routine and gives the
 * picture back.
 */
#include "game/characters/ragdoll/RagdollController.h"
#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

static Camera* MainCamera() {
    const auto* gameplay = CameraMove::Instance();
    return gameplay ? gameplay->cam.Get() : nullptr;
}

void RagdollController::EnableCameraFPV() {
    const bool isInFlight = !ragdollEnabled && !physicRagdollEnabled;
    if (cameraFPV && isInFlight) StartRoutine(CorEnableCameraFPV(), "CorEnableCameraFPV");
}

/// From the main camera's pose into the rider's head.
Routine RagdollController::CorEnableCameraFPV() {
    isAnimatingCameraFPV = true;
    if (cameraDelayFPV > 0.001f) co_await RealSeconds(cameraDelayFPV);
    // Must come before the start values are read: the head camera is put where the main one
    // stands, and its local pose there is where the blend begins.
    TakeOverMainCamera();
    SceneObject& head = *cameraFPV->Host();
    const Vector3 startPosition = head.LocalPosition();
    const Quaternion startRotation = head.LocalRotation();
    const float startFieldOfView = cameraFPV->fieldOfView;
    const double startTime = Clock::Time();
    // A time near zero skips the loop and so the division by it. Otherwise, 0.5 seconds into a
    // transition of 2, the curve is read at 0.25.
    while (cameraTransitionTimeFPV > 0.001f) {
        const float elapsed = float(Clock::Time() - startTime);
        if (elapsed > cameraTransitionTimeFPV) break;
        const float share = cameraFactorCurve.Evaluate(elapsed / cameraTransitionTimeFPV);
        head.SetLocalPose(Lerp(startPosition, Vector3::Zero, share), Slerp(startRotation, Quaternion::Identity, share));
        cameraFPV->fieldOfView = Lerp(startFieldOfView, defaultFieldOfViewFPV, share);
        co_await NextFrame();
    }
    // The loop ends without a frame at exactly the full share, so the final values are set here.
    head.SetLocalPose({}, {});
    cameraFPV->fieldOfView = defaultFieldOfViewFPV;
    isAnimatingCameraFPV = false;
}

void RagdollController::TakeOverMainCamera() {
    if (Camera* main = MainCamera()) {
        cameraFPV->Host()->SetPose(main->Position(), main->Rotation());
        cameraFPV->fieldOfView = main->fieldOfView;
        main->SetEnabled(false);
    }
    cameraFPV->Host()->SetActive(true);
}

/// Up and wider while the player holds, back to rest otherwise.
void RagdollController::MoveCameraFPV() {
    if (!cameraFPV || isAnimatingCameraFPV) return;
    SceneObject& head = *cameraFPV->Host();
    // A share of what remains, not of the whole way: at 0.02 seconds a frame and a speed of 5, a
    // tenth of the rest goes each frame, so the motion slows as it nears its aim.
    const float share = Clock::FrameTime() * currentRotationLerpSpeed;
    targetCameraRotationFPV.x = bFlying ? 30 : 0;
    head.SetLocalPose(Lerp(head.LocalPosition(), bFlying ? cameraInputPositionFPV : Vector3::Zero, share),
                      Slerp(head.LocalRotation(), Quaternion::Euler(targetCameraRotationFPV), share));
    // While he holds, a default of 60 degrees widens towards 70.5.
    cameraFPV->fieldOfView =
        Lerp(cameraFPV->fieldOfView, defaultFieldOfViewFPV * (bFlying ? 1.175f : 1), 3 * Clock::FrameTime());
}

void RagdollController::DisableCameraFPV() {
    StopRoutine("CorEnableCameraFPV");  // also while it still waits
    // An inactive head camera means that the main one wasn't taken over, so there is nothing to
    // give back.
    if (!cameraFPV || !cameraFPV->Host()->IsActiveSelf()) return;
    cameraFPV->Host()->SetActive(false);
    if (Camera* main = MainCamera()) main->SetEnabled(true);
}
