/*
 * Counts the hits on a vehicle part, moves it into a damaged pose and finally hands it over to
 * physics. A touch or a direct call enters through DoHit, which filters it, uses up the count and
 * lets TryEnableRigid choose between pose and break. OnUpdate drives the poses and stays off until
 * one starts. The body's kinematic flag doubles as state: true while the part rides along, false
 * once it has broken off.
 */
#include "game/racing/rider/PlayerVehiclePart.h"

#include "game/characters/roster/CharacterManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/rider/PlayerAnimController.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;
using Game::Character::CharacterManager;

void PlayerVehiclePart::OnCreate() {
    defPos = Host()->LocalPosition();
    defRot = Host()->LocalAngles();
    rigid = Get<Body>();
    if (!rigid) {
        rigid = Host()->Add<Body>();
        rigid->mass = 25;
    }
    // Kinematic body and trigger shape let the part ride along and notice touches without pushing
    // anything; Detach reverses both.
    rigid->kinematic = true;
    shape = Get<Collider>();
    if (shape) shape->isTrigger = true;
    if (auto* mesh = Get<MeshCollider>()) mesh->convex = true;
    collisionCounter = Random::Shared().Inclusive(minMaxCollisionCounter[0], minMaxCollisionCounter[1]);
}

void PlayerVehiclePart::OnStart() {
    const auto* characters = CharacterManager::Instance();
    if (!characters || characters->IsCharacterContaignerLoaded)
        Register();
    else
        CharacterManager::CharacterLoadedEvent.Subscribe(this, &PlayerVehiclePart::CharacterLoaded);
    // These parts refuse hits, even forced ones, until Detach of this part clears the flag.
    for (PlayerVehiclePart* part : enableAfterThis)
        if (part) part->waitForEnable = true;
    // Nothing to animate yet; StartPose turns the updates on.
    SetEnabled(false);
}

void PlayerVehiclePart::CharacterLoaded(Game::Character::CharacterContaigner*) {
    CharacterManager::CharacterLoadedEvent.Unsubscribe(this, &PlayerVehiclePart::CharacterLoaded);
    Register();
}

void PlayerVehiclePart::Register() {
    // Shared by the parts: once one has found it, the others skip the search.
    if (!playerAnimControllerStatic) playerAnimControllerStatic = Above<PlayerAnimController>();
    if (playerAnimControllerStatic) playerAnimControllerStatic->RegisterVehiclePart(this);
}

// Hits

bool PlayerVehiclePart::CanHit(const Collider* other) const {
    // Refusing a part that has broken off also ends the recursion in DoHit when two parts list
    // each other in detachWithThis.
    if (waitForEnable || !rigid || !rigid->kinematic) return false;
    return !other || !(other->isTrigger || other->Host()->layer == VehicleLayers::CarLayerValue() ||
                       other->Host()->tag == VehicleLayers::ignoreHitCarTag);
}

void PlayerVehiclePart::DoHit(Collider* other, bool force) {
    if (!CanHit(other)) return;
    if (force) {
        collisionCounter = 0;
        // With both poses marked as taken, StartPose returns false and TryEnableRigid goes
        // straight to the break.
        rotWasUsed = posWasUsed = true;
    } else if (collisionCounter > 0) {
        // A count of 2 absorbs two hits; the third starts the pose and the fourth breaks the part
        // off, or the third does if it has no pose.
        --collisionCounter;
        return;
    }
    if (!TryEnableRigid()) return;
    // Detach has already released enableAfterThis, so a part in both lists breaks off here too.
    for (PlayerVehiclePart* part : detachWithThis)
        if (part) part->DoHit(other, true);
}

bool PlayerVehiclePart::TryEnableRigid() {
    // Both calls run before the test, so a part with two poses starts them on the same hit.
    const bool bends = StartPose(useRot, rotWasUsed, rotLoopAnims);
    const bool shifts = StartPose(usePos, posWasUsed, posLoopAnims);
    if (bends || shifts || !shape || !shape->isTrigger) return false;
    // Must precede Throw, since a kinematic body isn't moved by its velocity.
    Detach();
    Throw();
    OnDetachEvent.Raise();
    return true;
}

void PlayerVehiclePart::Detach() {
    for (const auto& [isUsed, loops] : {std::pair(useRot, &rotLoopAnims), std::pair(usePos, &posLoopAnims)})
        for (AnimatedObject* anim : *loops)
            if (isUsed && anim) anim->Disable();
    for (PlayerVehiclePart* part : enableAfterThis)
        if (part) part->waitForEnable = false;
    SetAllActive(disableOnDetach, false);
    // Otherwise OnUpdate would keep writing the pose over the physics.
    SetEnabled(false);
    Host()->SetParent(nullptr);
    rigid->kinematic = false;
    rigid->interpolation = Interpolation::Interpolate;
    shape->isTrigger = false;
    shape->SetEnabled(true);
}

void PlayerVehiclePart::Throw() const {
    const auto variation = [] { return Random::Shared().Range(0.85f, 1.15f); };
    // Velocity and spin draw separate variations: 20 m/s of the vehicle gives 17 to 23.
    rigid->SetVelocity(addDetachVelocityRandom.Random() + VehicleMotion::Velocity() * variation());
    rigid->SetSpin(addDetachTorqueRandom.Random() + VehicleMotion::AngularVelocity() * variation());
}

// Damaged poses

/// False when the part has no such pose, or has taken it before.
bool PlayerVehiclePart::StartPose(bool isUsed, bool& wasUsed, const Refs<AnimatedObject>& loops) {
    if (!isUsed || std::exchange(wasUsed, true)) return false;
    for (AnimatedObject* anim : loops)
        if (anim) anim->Enable();
    SetEnabled(true);
    return true;
}

void PlayerVehiclePart::OnUpdate() {
    if (useRot && rotWasUsed) {
        currentRotFactor = NextFactor(currentRotFactor, rotSpeed, useSlideValueInsteadRotSpeed);
        AnimateRot(currentRotFactor * rotValueMultiplier);
    }
    if (usePos && posWasUsed) {
        currentPosFactor = NextFactor(currentPosFactor, posSpeed, useSlideValueInsteadPosSpeed);
        AnimatePos(currentPosFactor * posValueMultiplier);
    }
}

float PlayerVehiclePart::NextFactor(float current, float speed, bool bySlide) {
    // Eases out: at speed 4 and frames of 0.02 s the factor goes 0, 0.08, 0.154.
    if (!bySlide) return Lerp(current, 1, Clock::SmoothFrameTime() * speed);
    return playerAnimControllerStatic ? playerAnimControllerStatic->CurrentSlideFactor() : 0;
}

void PlayerVehiclePart::AnimateRot(float factor) {
    Host()->SetLocalAngles(Lerp(defRot, toRot, factor));
}

void PlayerVehiclePart::AnimatePos(float factor) {
    Host()->SetLocalPosition(Lerp(defPos, toPos, factor));
}

// Copies

void PlayerVehiclePart::SetAfterCopyComponent(const PlayerVehiclePart& copiedFrom) {
    // The copy waits for no other part and holds none back.
    enableAfterThis.clear();
    if (!copiedFrom.detachWithThis.empty()) {
        detachWithThis.clear();
        for (auto* part : AllBelow<PlayerVehiclePart>(Inactive::Include))
            if (part != this) detachWithThis.emplace_back(part);
    }
    // If none is found the list holds an empty reference, which the loops over it skip.
    if (!copiedFrom.rotLoopAnims.empty()) rotLoopAnims = {Above<AnimatedObject>()};
    if (!copiedFrom.posLoopAnims.empty()) posLoopAnims = {Above<AnimatedObject>()};
}

DESCRIBE(PlayerVehiclePart, Component) {
    FIELDS(OnDetachEvent, minMaxCollisionCounter, enableAfterThis, detachWithThis, addDetachVelocityRandom,
           addDetachTorqueRandom, disableOnDetach, useRot, toRot, rotSpeed, useSlideValueInsteadRotSpeed,
           rotValueMultiplier, rotLoopAnims, usePos, toPos, posSpeed, useSlideValueInsteadPosSpeed, posValueMultiplier,
           posLoopAnims);
}
