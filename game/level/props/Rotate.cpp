/*
 * Turns an object frame by frame and lets it react to being hit. OnCreate and OnStart settle the
 * speed and arm the reactions; OnUpdate then turns the object until the script is switched off. A
 * contact first gives points, whoever made it, and only the vehicle or a ragdoll goes on to
 * DoCollision or to the constant force. DoCollision stops the turning, may send the body flying
 * and spreads to the linked Rotates.
 */
#include "game/level/props/Rotate.h"

#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/physics/Contact.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/picture/QualityManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

void Rotate::OnCreate() {
    // A single draw scales all three axes, so the angles keep their proportions.
    if (useRandomRotationOnAwake) Host()->Turn(randomRotationOnAwake * Random::Shared().Value());
    auto* game = GameManager::Instance();
    if (disableAtFirstAttemptPerLevel && game && game->AttemptsPerLevel() == 0) return Destroy(this);
    canAddConstantForce = std::fabs(addConstantForceZAxisOnCollision) >= 0.0001f;
    // The reference also serves as the switch: DoCollision makes the prop fly only if it is set.
    if (disableRigidKinematicOnCollision) rigid = Get<Body>();
    if (pointsToAdd.x < 1 || pointsToAdd.y < 1) return;
    // The vehicle gives no points of its own for it.
    Host()->tag = VehicleLayers::hitPointAddedTag;
    for (const Collider* shape : AllBelow<Collider>()) shape->Host()->tag = VehicleLayers::hitPointAddedTag;
}

void Rotate::OnStart() {
    // One factor for the whole vector keeps the axis: 90 degrees per second about y with a draw of
    // -0.5 becomes -45.
    if (random) rotateSpeed *= Random::Shared().Range(-1.0f, 1.0f);
    if (disableIfLowQuality) {
        QualityManager::QualityChangeEvent.Subscribe(this, &Rotate::UpdateScriptEnabled);
        // The event reports later changes, so the present setting has to be applied by hand.
        UpdateScriptEnabled(QualityManager::HqEnabled());
    }
    // Copied after the random draw, because FollowFinger changes rotateSpeed and needs the drawn
    // speed to return to.
    rotateSpeedOnInputUp = rotateSpeed;
}

void Rotate::OnUpdate() {
    // This switches the script off, while rotateOnlyInGameplay below merely skips frames.
    if (stopInGameplay && GameManager::inGameplay) return SetEnabled(false);
    if (rotateOnlyInGameplay && !GameManager::inGameplay) return;
    if (enableOnInput) FollowFinger();
    const float time = useScaledTime ? Clock::FrameTime() : Clock::UnscaledFrameTime();
    Host()->Turn(rotateSpeed * (useSpeedMultiplier ? speerMultiplier * time : time));
    // Falls by 0.5 a second, so from 1 it takes 2 s to stand still. It shows only if disableDelay
    // keeps the script running after the hit.
    if (useSpeedMultiplier && isCollision && slowDownOnCollision)
        speerMultiplier = MoveToward(speerMultiplier, 0, 0.5f * Clock::FrameTime());
}

void Rotate::FollowFinger() {
    const Vector3& goal = Input::Pointer().held ? rotateSpeedOnInputDown : rotateSpeedOnInputUp;
    // Eases towards the goal by a share of the gap: about 2% in a frame of 0.02 s.
    rotateSpeed = Lerp(rotateSpeed, goal, Clock::FrameTime());
}

// A hit

void Rotate::OnContactEnter(const Contact& contact) {
    if (stopInGameplay && GameManager::inGameplay) return;
    const Vector3 point = contact.points.empty() ? Position() : contact.points.front().position;
    AddPoints(point);
    const Collider& other = *contact.other;
    if (!VehicleOf(other) && !other.Above<RagdollController>() && !other.Above<RagdollSoundController>()) return;
    // DoCollision clears this flag, so a later contact takes the other branch, where the force is
    // already spent.
    if (disableOnCollision)
        DoCollision(point);
    else
        TryAddConstantForce();
}

void Rotate::AddPoints(const Vector3& position) {
    if (pointsAdded || pointsToAdd.x <= 0 || pointsToAdd.y <= 0) return;
    pointsAdded = true;
    // The upper end is left out: 10 and 20 give 10 to 19.
    const int points = Random::Shared().Range(int(pointsToAdd.x), int(pointsToAdd.y));
    if (auto* score = PointsManager::Instance()) score->ShowHitNotification(position, points, true, false);
}

void Rotate::DoCollision(const Vector3& position) {
    // Set before the linked ones are called, or two that name each other would call back and forth
    // without end.
    isCollision = true;
    TryAddConstantForce();
    // A direct call may come again during the delay; the old timer is dropped and the delay starts
    // over.
    CancelCalls(&Rotate::DisableScript);
    disableOnCollision = false;
    if (disableDelay > 0.001f)
        CallAfter(disableDelay, &Rotate::DisableScript);
    else
        DisableScript();
    if (rigid) FlyOff();
    if (unparentOnCollision) Host()->SetParent(nullptr);
    for (Rotate* other : disableWithCollision)
        if (other && !other->isCollision) other->DoCollision(position);  // they may name each other
}

void Rotate::FlyOff() const {
    rigid->useGravity = true;
    // Must come before the velocities, since a kinematic body isn't driven by them.
    rigid->kinematic = false;
    if (vehicleVelocityFactorOnCollision == 0) return;
    Random& chance = Random::Shared();
    const auto variation = [&chance] { return chance.Range(0.875f, 1.125f); };
    // One draw for the whole vector varies the speed but not the direction. A vehicle at 20 with a
    // factor of 0.5 gives 8.75 to 11.25.
    rigid->SetVelocity(VehicleMotion::Velocity() * variation() * vehicleVelocityFactorOnCollision);
    Vector3 spin = VehicleMotion::AngularVelocity();
    for (int axis = 0; axis < 3; ++axis) {
        // Here each axis has its own draw, and its sign flips half the time. A still axis with 4
        // added spins at 3.5 to 4.5 either way.
        spin[axis] = (spin[axis] + vehicleAngularVelocityValueOnCollision) * variation();
        if (chance.Value() >= 0.5f) spin[axis] = -spin[axis];
    }
    rigid->SetSpin(spin);
}

void Rotate::TryAddConstantForce() {
    if (!canAddConstantForce) return;
    // Cleared at the first use, as DoCollision and further contacts also come through here.
    canAddConstantForce = false;
    if (RearWheelDrive* vehicle = CurrentVehicle())
        vehicle->SetInputConstantForceState(true, addConstantForceZAxisOnCollision);
}

DESCRIBE(Rotate, Component) {
    FIELDS(disableAtFirstAttemptPerLevel, rotateOnlyInGameplay, stopInGameplay, useSpeedMultiplier, speerMultiplier,
           rotateSpeed, local, random, disableIfLowQuality, disableDelay, disableOnCollision, slowDownOnCollision,
           disableRigidKinematicOnCollision, vehicleVelocityFactorOnCollision, vehicleAngularVelocityValueOnCollision,
           unparentOnCollision, disableWithCollision, pointsToAdd, enableOnInput, rotateSpeedOnInputDown);
    FIELDS(useScaledTime, useRandomRotationOnAwake, randomRotationOnAwake, addConstantForceZAxisOnCollision);
    // DoCollision has two overloads; the cast picks the one without arguments, which uses the
    // object's own position.
    OPERATION_AS(DoCollision, static_cast<void (Rotate::*)()>(&Rotate::DoCollision));
    OPERATIONS(TryAddConstantForce, DisableScript);
}
