/*
 * Ends a ramp level when something that counts enters the trigger. OnTriggerEnter takes one of two
 * paths: a bursting target goes through HitTarget, which swaps the model for loose pieces and
 * blasts them, while a shredder goes through a ShreddIt overload that hands the body to Swallow.
 * Both paths share Finish, which awards points once and sets the static IsDone. The statics
 * outlive a single finish, so OnCreate clears them, and OnDestroy does so again after a hit.
 */
#include "game/level/goals/FinishTarget.h"

#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/HitSound.h"
#include "game/level/PlayerTests.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/drawn_ramp/LineCreator.h"

using namespace engine;

static void AimFinishCamera(const Vector3& position, const Quaternion& rotation) {
    auto* camera = CameraMove::Instance();
    if (!camera) return;
    camera->SetFinishTargetCameraPos(position);
    camera->SetFinishTargetCameraRot(rotation);
}

void FinishTarget::OnCreate() {
    thisCollider = Get<Collider>();
    if (thisCollider)
        for (const SceneObject* holder : ignoreCollidersParent)
            if (holder)
                for (Collider* other : holder->AllBelow<Collider>()) Collider::IgnorePair(thisCollider, other);
    MakeHolders();
    IsDone = IsShredding = false;
    if (shatterParent) PreparePieces();
}

/// The next level may have no finish of this kind, and nobody drives on when one is done.
void FinishTarget::OnDestroy() {
    // AddPoints clears canAddPoints on the first hit, so this also notices a hit under onlyKill,
    // where IsDone stays false.
    const bool wasReached = !canAddPoints;
    if (wasReached) IsDone = IsShredding = false;
}

void FinishTarget::PreparePieces() {
    pieces.Collect(*shatterParent);
    if (wholeObject) wholeObject->SetActive(true);
    // Without a whole model the pieces themselves are what is seen before the hit.
    shatterParent->SetActive(!wholeObject);
}

void FinishTarget::OnTriggerEnter(Collider& other) {
    RearWheelDrive* vehicle = VehicleOf(other);
    if (itsShredder) {
        // The first body sets isShreddingEnabled; from then on whatever enters goes straight to
        // the inherited overload for colliders.
        if (isShreddingEnabled) return ShreddIt(other);
        if (vehicle) return ShreddIt(vehicle->rigid, vehicle);
        auto* ragdoll = other.Above<RagdollSimpleController>();
        if (ragdoll && ragdoll->canTriggerWin && ragdoll->mainRigid) ShreddIt(ragdoll->mainRigid, ragdoll);
        return;
    }
    if (IsDone) return;
    if (vehicle) {
        HitTarget(vehicle->rigid);
        vehicle->DoEndGame(false);
    } else if (const auto* prop = other.Above<AffectOnKinematicRigids>()) {
        HitTarget(prop->rigid);
    }
}

// A target that bursts

void FinishTarget::HitTarget(Body* hitRigid) {
    // Under onlyKill IsDone stays false, so there it is the disabled collider below that keeps the
    // trigger from firing again.
    if (IsDone || !hitRigid) return;
    Finish(*hitRigid);
    LineCreator::RevertLastLinesAndCreateIt = false;
    if (thisCollider) thisCollider->SetEnabled(false);
    AimFinishCamera(hitRigid->Position(), shatterParent->Rotation());
    PlayHitSound(clipsOnTrigger, clipsPitchRandom);
    if (wholeObject) {
        wholeObject->SetActive(false);
        shatterParent->SetActive(true);
    }
    // The pieces have to be active and loose before the blast at the end can throw them.
    pieces.SetLoose(true);
    OnFinishTriggerEvent.Raise();
    BlastAhead(*hitRigid, 3000, 10);
}

void FinishTarget::Finish(const Body& hitRigid) {
    AddPoints(hitRigid);  // none are counted once the finish is done
    // With onlyKill the points are still given, but the level does not count as finished.
    if (!onlyKill) IsDone = true;
}

void FinishTarget::AddPoints(const Body& hitRigid) {
    if (!canAddPoints) return;
    canAddPoints = false;
    // Both ends are cut to whole numbers first: 500.9 to 1000 draws from 500 to 1000.
    const int points = Random::Shared().Inclusive(int(addPointsRange.x), int(addPointsRange.y));
    if (auto* score = PointsManager::Instance()) score->ShowHitNotification(hitRigid.Position(), points, true, false);
}

// A shredder

void FinishTarget::ShreddIt(Body* rigid) {
    if (IsDone || !rigid) return;
    Finish(*rigid);
    IsShredding = isShreddingEnabled = true;
    if (GameManager::inGameplay) LineCreator::RevertLastLinesAndCreateIt = false;
    PlayHitSound(clipsOnTrigger, clipsPitchRandom);
    if (auto* sfx = SfxManager::Instance(); sfx && playShredderLoopClip)
        sfx->PlaySoundLoop(SfxManager::ClipType::shredderLoop);
    Swallow(*rigid);
    AimFinishCamera(shredderParents[0]->Position(), shredderParents[0]->Rotation());
}

void FinishTarget::ShreddIt(Body* rigid, RearWheelDrive* vehicle) {
    // Tested before the inner call, because that call sets IsDone itself and afterwards a first
    // arrival would look like a late one.
    if (IsDone) return;
    ShreddIt(rigid);
    vehicle->PrepareForShredd(shredderEndPosition->Position(), shredderEndPosition->Rotation());
    vehicle->DoEndGame(false);
}

void FinishTarget::ShreddIt(Body* rigid, RagdollSimpleController* ragdoll) {
    if (IsDone) return;
    ShreddIt(rigid);
    ragdoll->PrepareForShredd(shredderEndPosition->Position(), shredderEndPosition->Rotation(), true);
}

bool FinishTarget::HasArrived(float distance, const Vector3& scale) const {
    // Needs both nearness and shrinkage. With an end height of 0.5, a height of 0.57 has arrived
    // and 0.58 has not; anything smaller than the end height passes too.
    return distance < 0.75f && scale.y - shredderEndScale.y < 0.075f;
}

void FinishTarget::HolderStopped(int index) {
    // Only the first holder ends the shredding state and its loop sound; later ones stop without
    // any effect here.
    if (index != 0) return;
    IsShredding = false;
    if (auto* sfx = SfxManager::Instance(); sfx && playShredderLoopClip)
        sfx->StopSound(SfxManager::ClipType::shredderLoop);
}

DESCRIBE(FinishTarget, Component) {
    FIELDS(clipsOnTrigger, clipsPitchRandom, addPointsRange, wholeObject, shatterParent, ignoreCollidersParent,
           itsShredder, onlyKill, playShredderLoopClip, shredderEndPosition, shredderObjectCount, shredderEndScale,
           shredderPosSpeed, shredderScaleSpeed);
}
