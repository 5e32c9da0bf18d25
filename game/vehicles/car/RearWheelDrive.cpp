/*
 * Answers what is asked about the vehicle, such as where the player is, whether it stands on the
 * ground and which sound fits, and makes small switches to its wheels, colliders and centre of
 * mass. The static functions go through `instance` and are neutral or do nothing without one. The
 * player's place and speed come from Rider() if there is one, else from the vehicle.
 * GrabAllColliders fills the list that SetCollisions walks through, so it has to run first, and
 * again when parts are added.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerStep.h"
#include "engine/ui/UiInput.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/math_gates/MathMultiplierController.h"

using namespace engine;

Vector2 RearWheelDrive::BoostStartSoundPitch() {
    return instance ? instance->boostStartSoundPitch : Vector2(0.95f, 1.05f);
}

float RearWheelDrive::AvailableBoostTimeNormalized() {
    return instance ? instance->boostTimeNormalized() : 1;
}

void RearWheelDrive::SetCollisionsIgnore(bool ignore, const Refs<Collider>& colliders) {
    if (instance) instance->SetCollisions(ignore, colliders);
}

void RearWheelDrive::SetMaxTorque(float torque) {
    if (instance) instance->maxTorque = torque;
}

float RearWheelDrive::targetInputRotationNorm() const {
    // With a limit of 90 degrees, no turn gives 0.5 and 45 degrees give (45 + 90) / 180 = 0.75.
    return InverseLerp(-inputRotationMinMax, inputRotationMinMax, inputRotationZ);
}

float RearWheelDrive::boostTimeNormalized() const {
    // A budget of 0 would divide by zero, so it counts as full. With 1.5 s left of 6 s the result
    // is 0.25.
    return targetFlyingBoostTime == 0 ? 1 : currentFlyingBoostTime / targetFlyingBoostTime;
}

Body* RearWheelDrive::VehicleOrRagdollRigid() const {
    // An animated ragdoll does not count here: until physics moves the rider, the vehicle's own
    // body is returned.
    return ragdollController && ragdollController->physicRagdollEnabled ? ragdollController->ragdollMainRigid : rigid;
}

Bounds RearWheelDrive::GetRendererBounds() const {
    // Starts without a box, because a default one would pull its own place into the result.
    std::optional<Bounds> all;
    for (const Renderer* renderer : renderers) {
        if (!renderer || !renderer->Host()->IsBelow(Host())) continue;  // lost
        const Bounds bounds = renderer->WorldBounds();
        if (all)
            all->Include(bounds);
        else
            all = bounds;
    }
    return all.value_or(Bounds());
}

bool RearWheelDrive::CanUseTurnOnInput() const {
    // The setting from the first game works by itself; the other one also needs the permission of
    // the game loop.
    return useInputRotationFromFirstGame || (canUseTurnOnInputForGameLoop && useInputRotation);
}

bool RearWheelDrive::CanUseRotateOnInput() const {
    return useRotationOnlyWhenTurn ? CanUseTurnOnInput() : useInputRotation || useInputRotationFromFirstGame;
}

float RearWheelDrive::MinMaxPosDiffX() const {
    return MathMultiplierController::Instance() ? MathMultiplierController::MinMaxPosDiffX() + minMaxPosAddDiffX : 0;
}

/// The wheels of a trailer that has come off don't count.
bool RearWheelDrive::IsGrounded() const {
    const auto isOnGround = [this](const Wheel* wheel) {
        // A wheel that DisableAllWheels has detached stays in `wheels`, but no longer has this
        // vehicle above it and so fails the last test.
        return wheel && wheel->IsGrounded() && wheel->Above<RearWheelDrive>() == this;
    };
    return std::ranges::any_of(wheels, isOnGround);
}

/// Choosing a camera is no step on the gas.
static bool IsOnButton() {
    const auto* pressed = dynamic_cast<const Button*>(UiInput::Selected());
    // A button that is selected but can't be pressed, or that the pointer is not on, does not
    // block the gas.
    return pressed && pressed->CanInteract() && PointerStep::Holds(*pressed->Host());
}

bool RearWheelDrive::InputGetMouseButton() const {
    // A forced hold wins even over a finger on a button. The press below knows nothing of it, and
    // the release is reported wherever the finger was.
    return forceInput || (Input::Pointer().held && !IsOnButton());
}
bool RearWheelDrive::InputGetMouseButtonDown() const {
    return Input::Pointer().down && !IsOnButton();
}
bool RearWheelDrive::InputGetMouseButtonUp() const {
    return Input::Pointer().up;
}

SfxManager::ClipType RearWheelDrive::engineClipType() const {
    // The first match wins, so a vehicle with several flags gets the sound of the topmost one, and
    // the edition decides only when no flag is set.
    if (useCustomPitchValues) return customPitchEngineSound;
    if (itsElectricCar) return SfxManager::ClipType::engineElectricLoop;
    if (itsAirplane) return SfxManager::ClipType::enginePlaneLoop;
    if (itsSkateboard) return SfxManager::ClipType::skateboardLoop;
    if (itsHelicopter) return SfxManager::ClipType::planeHelicopter;
    return ProjectTypeHelper::Is(Bikes) ? SfxManager::ClipType::bikeEngineLoop : SfxManager::ClipType::engineLoop;
}

SfxManager::ClipType RearWheelDrive::boostStartClip() const {
    if (ProjectTypeHelper::Is(VehicleGroup)) return SfxManager::ClipType::boostStart;
    // The custom sound is drawn by lot on each call, so two calls for one jump can differ; keep
    // the result if it is needed twice.
    return IsCustomJumpSoundDue() ? customJumpSound : SfxManager::ClipType::boostStartEdition04;
}

bool RearWheelDrive::IsCustomJumpSoundDue() const {
    return customJumpSound != SfxManager::ClipType::flag && Random::Shared().Value() < customSoundChance;
}

SfxManager::ClipType RearWheelDrive::flyLoopClip() const {
    return ProjectTypeHelper::Is(VehicleGroup) ? SfxManager::ClipType::flyLoop : SfxManager::ClipType::flyLoopEdition04;
}

bool RearWheelDrive::UsesCustomCenterOfMass() const {
    return rigid && (useCustomCenterOfMass || ProjectTypeHelper::Is({Edition09}));
}

RagdollController* RearWheelDrive::Rider() const {
    // Callers that go through here treat that edition as riderless, while those that read
    // `ragdollController` directly, like ThrowOffRider, still reach its rider.
    return ProjectTypeHelper::Is({Edition09}) ? nullptr : ragdollController.Get();
}

bool RearWheelDrive::IsRiderRagdoll() const {
    return ragdollController && ragdollController->ragdollEnabled;
}

bool RearWheelDrive::HasRagdoll() const {
    return ragdollController && (ragdollController->animatedRagdollEnabled || ragdollController->physicRagdollEnabled);
}

void RearWheelDrive::ThrowOffRider(bool asPhysicsRagdoll) {
    // A rider who is already off is left alone, so the kind of ragdoll chosen first stays.
    if (ragdollController && !ragdollController->ragdollEnabled) ragdollController->EnableRagdoll(asPhysicsRagdoll);
}

Vector3 RearWheelDrive::RunnerPosition() const {
    return Rider() ? Rider()->position() : Position();
}
Vector3 RearWheelDrive::RunnerVelocity() const {
    if (Rider()) return Rider()->velocity();
    return rigid ? rigid->Velocity() : Vector3();
}

void RearWheelDrive::GrabAllColliders() {
    allColliders.clear();
    const auto grab = [this](const SceneObject* part) {
        if (!part) return;
        // The rider may hang below the vehicle or apart from it. The search keeps a collider found
        // by both routes from being listed twice.
        for (Collider* collider : part->AllBelow<Collider>())
            if (std::find(allColliders.begin(), allColliders.end(), collider) == allColliders.end())
                allColliders.push_back(collider);
    };
    grab(Host());
    if (!ragdollController) return;
    if (ragdollController->anim) grab(ragdollController->anim->Host());
    grab(ragdollController->ragdollObject);
}

void RearWheelDrive::SetCollisions(bool ignore, const Refs<Collider>& colliders) {
    // Every own collider is paired with every other one. Entries on both sides can be empty by
    // now, hence the test for each pair.
    for (Collider* own : allColliders)
        for (Collider* other : colliders)
            if (own && other) Collider::IgnorePair(own, other, ignore);
}

void RearWheelDrive::DisableAllWheels() {
    for (Wheel* wheel : wheels) {
        if (!wheel) continue;
        wheel->Host()->SetActive(false);
        // Once detached, the wheels no longer move with the vehicle and drop out of IsGrounded and
        // GetRendererBounds.
        wheel->Host()->SetParent(nullptr);
    }
}

void RearWheelDrive::TryRevertCenterOfMass() {
    if (myOriginCenterOfMassReverted) return;
    // Set before the check below, so the one attempt is used up even if nothing is put back.
    myOriginCenterOfMassReverted = true;
    if (rigid && useOriginCenterOfMassAfterCrash) rigid->centreOfMass = myOriginCenterOfMass;
}

void RearWheelDrive::SetInputConstantForceState(bool state) {
    useInputConstantForce = state;
    // Switching on starts a second of grace: turned on at 12 s, it withstands
    // TryDisableInputConstantForce until 13 s. Switching off through here works at once.
    if (state) inputConstantDisableIgnoreTime = Clock::Time() + 1;
}

void RearWheelDrive::SetInputConstantForceState(bool state, float z) {
    inputConstantForceZ = z;
    SetInputConstantForceState(state);
}

void RearWheelDrive::TryDisableInputConstantForce() {
    if (Clock::Time() >= inputConstantDisableIgnoreTime) useInputConstantForce = false;
}
