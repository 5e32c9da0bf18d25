/*
 * Moves the collector's body and camera from the touches that `joystickInput` has sorted into
 * walking and looking. An update reads the input, turns the body for a look, walks, and then
 * decides on a footstep; the late update works out the bob and writes the pivot's pose. Walking,
 * footsteps and bob share `currentMoveInput`, so a finger that looks stills the three together.
 * The look's tilt is only stored during the update and reaches the camera in the late update.
 */
#include "game/delivery/garbage/CollectorController.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioSource.h"
#include "engine/math/Random.h"
#include "engine/physics/CharacterController.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/garbage/FloatingJoystickInput.h"

using namespace engine;

void CollectorController::OnCreate() {
    characterController = Get<CharacterController>();
    if (!footstepAudioSource) footstepAudioSource = Get<AudioSource>();
}

// Clears what the last spell of walking left, so that no half-counted step or half-faded bob shows
// on the first frame.
void CollectorController::OnEnable() {
    footstepTimer = bobTimer = cameraLookPitch = 0;
    currentMoveInput = {};
    currentBobOffset = {};
    currentBobRotation = {};
}

void CollectorController::OnUpdate() {
    if (!joystickInput) return;
    currentMoveInput = joystickInput->IsLooking() ? Vector2() : joystickInput->MoveInput();
    Look();
    Walk();
    UpdateFootsteps();
}

void CollectorController::Look() {
    if (!enableTouchCameraLook || !joystickInput->IsLooking()) return;
    // The delta is already the way of one frame, so no frame time comes in: 100 pixels at 0.12
    // turn the view by 12 degrees.
    const Vector2 turn = joystickInput->LookDelta() * touchLookSensitivity;
    Host()->Turn(Vector3::Up, turn.x, Space::World);
    // Positive pitch looks down, hence the minus: a drag with positive y tilts the view up.
    cameraLookPitch = Clamp(cameraLookPitch - turn.y, minLookPitch, maxLookPitch);
}

void CollectorController::Walk() {
    const auto [turn, walk] = currentMoveInput;
    // Inputs below 0.01 are a dead zone. Turning needs no character controller, so it comes before
    // that check.
    if (std::fabs(turn) >= 0.01f) Host()->Turn(Vector3::Up, turnSpeed * turn * Clock::FrameTime(), Space::World);
    if (!characterController) return;
    // A slight push keeps it on the ground.
    if (characterController->IsGrounded() && verticalVelocity < 0) verticalVelocity = -2;
    // Gravity adds up while falling: half a second after leaving the ground at -2, the speed is
    // about -12 metres per second.
    verticalVelocity += gravity * Clock::FrameTime();
    // Full stick back gives -1 * 2.8 * 0.6 = -1.68 metres per second.
    const float speed = walk * moveSpeed * (walk < 0 ? backwardSpeedMultiplier : 1);
    const Vector3 forward = Host()->Forward();
    characterController->Move(Vector3(forward.x * speed, verticalVelocity, forward.z * speed) * Clock::FrameTime());
}

// Asks for both a pushed stick and real horizontal speed, so pushing against a wall makes neither
// steps nor bob. The velocity is that of the last move, so this belongs after `Walk`.
bool CollectorController::IsWalking(float leastInput) const {
    if (!characterController || !characterController->IsGrounded()) return false;
    const Vector3 velocity = characterController->Velocity();
    return std::fabs(currentMoveInput.y) >= leastInput &&
           Vector2(velocity.x, velocity.z).Length() >= minHorizontalSpeedForFootsteps;
}

// Footsteps

void CollectorController::UpdateFootsteps() {
    if (!IsWalking(minInputForFootsteps)) {
        // A broken-off step is dropped; after a stop the first sound comes a full interval later.
        footstepTimer = 0;
        return;
    }
    // The timer runs at 0.65 to 1.25 times real time, depending on the stick. At full stick a step
    // comes every 0.48 / 1.25 = 0.384 seconds, backwards every 0.576 / 1.25 = 0.46.
    footstepTimer += (std::min(std::fabs(currentMoveInput.y), 1.0f) * 0.6f + 0.65f) * Clock::FrameTime();
    if (footstepTimer < stepInterval * (currentMoveInput.y < 0 ? backwardStepIntervalMultiplier : 1)) return;
    footstepTimer = 0;
    PlayFootstep();
}

void CollectorController::PlayFootstep() const {
    if (!footstepAudioSource || footstepClips.empty() || !SfxManager::SfxEnabled()) return;
    Random& random = Random::Shared();
    AudioClip* clip = footstepClips[size_t(random.Range(0, int(footstepClips.size())))];
    if (!clip) return;
    footstepAudioSource->pitch = random.Range(randomPitchRange.x, randomPitchRange.y);
    footstepAudioSource->PlayOnce(clip, footstepVolume);
}

// Camera

void CollectorController::OnLateUpdate() {
    UpdateBob();
    PlaceCamera();
}

void CollectorController::UpdateBob() {
    if (!enableWalkCameraBob || !IsWalking(minInputForCameraBob)) {
        // Fades by a share of what is left: at 60 frames per second 9 / 60 = 0.15 a frame.
        // `bobTimer` stays, so the wave goes on from where it stopped.
        const float share = Clock::FrameTime() * bobReturnSpeed;
        currentBobOffset = Lerp(currentBobOffset, Vector3::Zero, share);
        currentBobRotation = Slerp(currentBobRotation, Quaternion::Identity, share);
        return;
    }
    const float strength = std::min(std::fabs(currentMoveInput.y), 1.0f);
    bobTimer += Clock::FrameTime() * bobFrequency * (strength * 0.5f + 0.75f);
    const float sway = strength * std::sin(bobTimer);
    // The height swings twice as fast as the sway, so the head rises twice for one swing to the
    // left and right.
    currentBobOffset = {sway * bobHorizontalAmplitude, strength * bobVerticalAmplitude * std::sin(2 * bobTimer), 0};
    currentBobRotation = Quaternion::AxisAngle(Vector3::Forward, sway * bobTiltAmplitude);
}

void CollectorController::PlaceCamera() const {
    if (cameraPivot) {
        cameraPivot->SetLocalPosition(currentBobOffset + Vector3::Up * cameraHeight);
        if (forceCameraUpright)
            cameraPivot->SetLocalRotation(Quaternion::Euler(cameraLookPitch, 0, 0) * currentBobRotation);
    }
    if (collectionCameraTransform && forceCameraUpright) collectionCameraTransform->SetLocalRotation({});
}

void CollectorController::SnapYawToCameraForward() {
    if (!collectionCameraTransform) return;
    Vector3 direction = collectionCameraTransform->Forward();
    direction.y = 0;
    // Looking almost straight up or down leaves no usable heading, so the body keeps its own.
    if (direction.SquaredLength() < 0.001f) return;
    SetRotation(Quaternion::Look(direction));
    cameraLookPitch = 0;
    // Written at once rather than in the late update, so that body, pivot and camera agree as soon
    // as this returns.
    if (cameraPivot) cameraPivot->SetLocalRotation(currentBobRotation);
    collectionCameraTransform->SetLocalRotation({});
}

DESCRIBE(CollectorController, Component) {
    FIELDS(joystickInput, cameraPivot, collectionCameraTransform, moveSpeed, backwardSpeedMultiplier, turnSpeed,
           gravity, cameraHeight, forceCameraUpright, enableTouchCameraLook, touchLookSensitivity, minLookPitch,
           maxLookPitch, footstepAudioSource, footstepClips, stepInterval, backwardStepIntervalMultiplier,
           minInputForFootsteps, minHorizontalSpeedForFootsteps, footstepVolume, randomPitchRange, enableWalkCameraBob,
           bobFrequency, bobVerticalAmplitude, bobHorizontalAmplitude, bobTiltAmplitude, bobReturnSpeed,
           minInputForCameraBob);
}
