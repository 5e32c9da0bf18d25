#pragma once
#include <vector>

#include "engine/scene/Component.h"

class FloatingJoystickInput;
namespace engine {
class AudioClip;
class AudioSource;
class CharacterController;
}  // namespace engine

/// The collector's body, seen from its own eyes: the stick walks forward and back and turns, looking turns and tilts.
class CollectorController : public engine::Component {
public:
    engine::Ref<FloatingJoystickInput> joystickInput;
    engine::Ref<engine::SceneObject> cameraPivot;                ///< on the body
    engine::Ref<engine::SceneObject> collectionCameraTransform;  ///< on the pivot

    float moveSpeed = 2.8f;  ///< metres per second
    float backwardSpeedMultiplier = 0.6f;
    float turnSpeed = 140;  ///< degrees per second
    float gravity = -20;
    float cameraHeight = 1.65f;      ///< metres
    bool forceCameraUpright = true;  ///< the camera turns with the pivot only
    bool enableTouchCameraLook = true;
    float touchLookSensitivity = 0.12f;           ///< degrees per pixel
    float minLookPitch = -55, maxLookPitch = 70;  ///< degrees, positive looks down

    engine::Ref<engine::AudioSource> footstepAudioSource;  ///< else the own one
    std::vector<engine::Ref<engine::AudioClip>> footstepClips;
    float stepInterval = 0.48f, backwardStepIntervalMultiplier = 1.2f;
    float minInputForFootsteps = 0.12f, minHorizontalSpeedForFootsteps = 0.15f;
    float footstepVolume = 0.75f;
    engine::Vector2 randomPitchRange{0.94f, 1.06f};

    bool enableWalkCameraBob = true;
    float bobFrequency = 7;
    float bobVerticalAmplitude = 0.035f, bobHorizontalAmplitude = 0.018f;  ///< metres
    float bobTiltAmplitude = 0.8f;                                         ///< degrees
    float bobReturnSpeed = 9;
    float minInputForCameraBob = 0.08f;

    void ResetCameraLook() { cameraLookPitch = 0; }
    /// Turns the body to where the camera looks.
    void SnapYawToCameraForward();

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void Look();
    void Walk();
    void UpdateFootsteps();
    void PlayFootstep() const;
    bool IsWalking(float leastInput) const;
    void UpdateBob();
    void PlaceCamera() const;

    engine::Ref<engine::CharacterController> characterController;
    float verticalVelocity = 0;
    engine::Vector2 currentMoveInput;
    float footstepTimer = 0, bobTimer = 0;
    engine::Vector3 currentBobOffset;
    engine::Quaternion currentBobRotation;
    float cameraLookPitch = 0;
};
