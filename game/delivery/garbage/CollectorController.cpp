#include "game/delivery/garbage/CollectorController.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/audio/AudioSource.h"
#include "engine/math/Random.h"
#include "engine/physics/CharacterController.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/garbage/CarryInventory.h"
#include "game/delivery/garbage/FloatingJoystickInput.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/garbage/TruckLoadZone.h"

using namespace engine;

void CollectorController::OnCreate() {
    characterController = Get<CharacterController>();
    if (!footstepAudioSource) footstepAudioSource = Get<AudioSource>();
}

void CollectorController::OnEnable() {
    footstepTimer = bobTimer = 0;
    ResetCameraLook();
    currentMoveInput = {};
    walkGoal.reset();
    currentBobOffset = {};
    currentBobRotation = {};
}

void CollectorController::OnStart() {
    if (auto* hands = Get<CarryInventory>(); hands && turnsToNextTask)
        hands->OnCountChanged.Subscribe(this, &CollectorController::HandsChanged);
}

void CollectorController::OnUpdate() {
    if (!joystickInput) return;
    currentMoveInput = joystickInput->IsLooking() ? Vector2() : joystickInput->MoveInput();
    if (walkGoal) FollowTap();
    Look();
    Walk();
    UpdateFootsteps();
}

/// By himself to what was tapped.
void CollectorController::FollowTap() {
    constexpr float turning = 220, ahead = 25;  // degrees per second, degrees
    if (joystickInput->IsLooking() || !(currentMoveInput == Vector2())) return StandStill();
    Vector3 way = *walkGoal - Position();
    way.y = 0;
    if (way.SquaredLength() < 1) return StandStill();
    SetRotation(TurnToward(Rotation(), Quaternion::Look(way), turning * Clock::FrameTime()));
    if (AngleTo(*walkGoal) < ahead) currentMoveInput = {0, 1};
}

void CollectorController::Look() {
    if (!enableTouchCameraLook || !joystickInput->IsLooking()) return;
    const Vector2 turn = joystickInput->LookDelta() * touchLookSensitivity;
    Host()->Turn(Vector3::Up, turn.x, Space::World);
    cameraLookPitch = Clamp(cameraLookPitch - turn.y, minLookPitch, maxLookPitch);
}

void CollectorController::Walk() {
    const auto [turn, walk] = currentMoveInput;
    if (std::fabs(turn) >= 0.01f) Host()->Turn(Vector3::Up, turnSpeed * turn * Clock::FrameTime(), Space::World);
    if (!characterController) return;
    // A slight push keeps it on the ground.
    if (characterController->IsGrounded() && verticalVelocity < 0) verticalVelocity = -2;
    verticalVelocity += gravity * Clock::FrameTime();
    constexpr float nodding = 90;  // degrees per second
    if (turnsToNextTask && walk != 0 && !joystickInput->IsLooking())
        cameraLookPitch = MoveToward(cameraLookPitch, PitchToTrash(), nodding * Clock::FrameTime());
    const float speed = walk * moveSpeed * (walk < 0 ? backwardSpeedMultiplier : 1);
    const Vector3 forward = Host()->Forward();
    characterController->Move(Vector3(forward.x * speed, verticalVelocity, forward.z * speed) * Clock::FrameTime());
}

void CollectorController::TurnToTruck() {
    if (const auto* truck = TruckLoadZone::Instance(); truck && joystickInput)
        StartRoutine(TurnTo(truck->UnloadTargetPoint()->Position(), 0));
}

/// Until the player looks round or walks.
Routine CollectorController::TurnTo(Vector3 place, float aside) {
    constexpr float Speed = 130;  // degrees per second; the player must see where he turns
    Vector3 way = place - Position();
    way.y = 0;
    const Quaternion goal = Quaternion::Look(way);
    while (!(Rotation() == goal) && AngleTo(place) >= aside && !joystickInput->IsLooking() &&
           currentMoveInput == Vector2()) {
        const float step = Speed * Clock::FrameTime();
        SetRotation(TurnToward(Rotation(), goal, step));
        cameraLookPitch = MoveToward(cameraLookPitch, PitchToTrash(), step);
        co_await NextFrame();
    }
}

void CollectorController::HandsChanged(int count, int capacity) {
    const int before = std::exchange(carried, count);
    const auto* truck = TruckLoadZone::Instance();
    areHandsFull = count >= capacity || (truck && !truck->CanAcceptTrash(count + 1));
    if (!IsOn()) return;
    if (count > before && (areHandsFull || !NearestTrash())) return TurnToTruck();
    if (count > before || (count < before && count == 0)) StartRoutine(TurnToNearestTrash());
}

float CollectorController::Trouble(const Vector3& place) const {
    constexpr float halfway = 45;  // degrees that are as much trouble as the way there
    return Distance(place, Position()) * (1 + AngleTo(place) / halfway);
}

const TrashPickup* CollectorController::NearestTrash() const {
    constexpr float farthest = 25;  // metres
    const TrashPickup* nearest = nullptr;
    float limit = std::numeric_limits<float>::max();
    for (const TrashPickup* trash : FindAll<TrashPickup>()) {
        if (trash->IsPicked() || Distance(trash->Position(), Position()) > farthest) continue;
        const float trouble = Trouble(trash->Position());
        if (trouble >= limit) continue;
        nearest = trash;
        limit = trouble;
    }
    return nearest;
}

Routine CollectorController::TurnToNearestTrash() {
    co_await Seconds(carried == 0 ? 1.2 : 0.5);  // the throw is worth seeing, and the press even more
    constexpr float inSight = 9;                 // degrees
    const TrashPickup* nearest = NearestTrash();
    if (nearest && joystickInput) co_await TurnTo(nearest->Position(), inSight);
}

float CollectorController::PitchToTrash() const {
    constexpr float free = 14, lowest = 30;  // degrees below the middle of the picture
    const TrashPickup* trash = turnsToNextTask && !areHandsFull ? NearestTrash() : nullptr;
    const auto* truck = carried > 0 ? TruckLoadZone::Instance() : nullptr;
    constexpr float besideTheWay = 45;  // degrees
    const float aside = trash ? AngleTo(trash->Position()) : besideTheWay;
    if (aside >= besideTheWay || (truck && AngleTo(truck->Position()) < aside)) return 0;
    const Vector3 way = trash->Position() - Position();
    return Clamp(std::atan2(cameraHeight - way.y, Dot(way, Host()->Forward())) * ToDegrees - free, 0.0f, lowest);
}

float CollectorController::AngleTo(const Vector3& place) const {
    Vector3 way = place - Position();
    way.y = 0;
    return AngleBetween(way, Host()->Forward());
}

bool CollectorController::IsWalking(float leastInput) const {
    if (!characterController || !characterController->IsGrounded()) return false;
    const Vector3 velocity = characterController->Velocity();
    return std::fabs(currentMoveInput.y) >= leastInput &&
           Vector2(velocity.x, velocity.z).Length() >= minHorizontalSpeedForFootsteps;
}

// Footsteps

void CollectorController::UpdateFootsteps() {
    if (!IsWalking(minInputForFootsteps)) {
        footstepTimer = 0;
        return;
    }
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
        const float share = Clock::FrameTime() * bobReturnSpeed;
        currentBobOffset = Lerp(currentBobOffset, Vector3::Zero, share);
        currentBobRotation = Slerp(currentBobRotation, Quaternion::Identity, share);
        return;
    }
    const float strength = std::min(std::fabs(currentMoveInput.y), 1.0f);
    bobTimer += Clock::FrameTime() * bobFrequency * (strength * 0.5f + 0.75f);
    const float sway = strength * std::sin(bobTimer);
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
    if (direction.SquaredLength() < 0.001f) return;
    SetRotation(Quaternion::Look(direction));
    cameraLookPitch = 0;
    if (cameraPivot) cameraPivot->SetLocalRotation(currentBobRotation);
    collectionCameraTransform->SetLocalRotation({});
}

DESCRIBE(CollectorController, Component) {
    FIELDS(joystickInput, cameraPivot, collectionCameraTransform, moveSpeed, backwardSpeedMultiplier, turnSpeed,
           gravity, cameraHeight, forceCameraUpright, enableTouchCameraLook, touchLookSensitivity, minLookPitch,
           maxLookPitch, turnsToNextTask, footstepAudioSource, footstepClips, stepInterval,
           backwardStepIntervalMultiplier, minInputForFootsteps, minHorizontalSpeedForFootsteps, footstepVolume,
           randomPitchRange, enableWalkCameraBob, bobFrequency, bobVerticalAmplitude, bobHorizontalAmplitude,
           bobTiltAmplitude, bobReturnSpeed, minInputForCameraBob);
    OPERATIONS(TurnToTruck);
}
