/*
 * Holds the per-level values that are copied into CameraMove, mostly as pairs of a flag and a
 * value. A value whose flag is off has no effect, whatever it contains. The groups differ in when
 * they are applied: on creation, at the start, after the intro or when gameplay stops.
 */
#pragma once
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"

class CameraMove;

/// What a level changes about the gameplay camera: each value counts when its flag is set.
class CameraParameters : public engine::Component {
public:
    bool changeFarClipPlane = false;
    float newFarClipPlane = 1500;
    bool changePhysicsCamera = false, enablePhysicsCamera = false;  ///< changed and off: no body on the camera
    // The first decides whether the second is copied at all; a copied false switches auto-rotation
    // back on.
    bool allowChangeDisableAutoRotation = false, disableAutoRotation = false;
    bool useRotationEuler0 = false;
    engine::Vector3 rotationEuler0{-55, 5, 0};
    bool changeCameraDeltaVector0 = false;
    engine::Vector3 deltaVector0{0, 10, 0};
    bool changeCameraDeltaVector1 = false;
    engine::Vector3 deltaVector1{0, 10, 0};
    bool changeCameraDeltaVector2 = false;
    engine::Vector3 deltaVector2{0, 10, 0};
    // Overwrites what changeCameraDeltaVector1 set at the start.
    bool changeCameraDeltaVector1OnJump = false;  ///< these two a moment after the intro
    engine::Vector3 deltaVector1OnJump{0, 10, 0};
    bool changeCameraDeltaVector2OnJump = false;
    engine::Vector3 deltaVector2OnJump{0, 10, 0};
    float autorotationSpeedCamera = 1000;  ///< always counts
    // Also switches the camera to easing, besides setting the speed.
    bool USECameraLerp = false;
    float cameraLerpSpeed = 1;
    bool changeCameraLerpOnJump = false;  ///< after the intro the following becomes easing
    float startCameraLerpSpeedOnJump = 0.1f, targetCameraLerpSpeedOnJump = 1;
    float changeCameraLerpDurationOnJump = 2;  ///< seconds
    // Maps the share of time passed to the share of the way between the two speeds, both from 0 to
    // 1.
    engine::Curve cameraLerpCurve = engine::Curve::Linear(0, 0, 1, 1);
    bool changeCustomStartCameraRotation = false;
    engine::Vector3 customStartCameraRotationEuler{-55, 0, 0};
    bool changeEdition04FinishTargetDelta = false;
    engine::Vector3 edition04FinishTargetDelta{0, 22, 0};
    // Applied when gameplay stops without a win, over the value from the start.
    bool changeEdition04FinishTargetDeltaOnLose = false;
    engine::Vector3 edition04FinishTargetDeltaOnLose{0, 17, 0};
    bool changeFinishTargetRotationEuler = false;
    engine::Vector3 finishTargetRotationEuler{-30, 75, 0};
    bool changeFlyingAndLandingTargetRotationEuler = false;
    engine::Vector3 flyingAndLandingTargetRotationEuler{-60, 75, 0};

    void ChangeCameraDelta();

    void OnCreate() override;
    void OnStart() override;

private:
    void Apply(CameraMove& camera) const;
    void IntroEnded();
    void GameplayStopped();
    // Takes a Ref because the routine lives on over many frames.
    engine::Routine RampLerpSpeed(engine::Ref<CameraMove> camera);
};
