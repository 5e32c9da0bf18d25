/*
 * Folds the limbs of a ragdoll into a star while the pointer is held and lets them go on release.
 * OnUpdate works out the hold; a change calls BecomeStar or Unfold once, and each held frame moves
 * the limbs further. While folded, the limbs' objects are off, the star shape is on and the pelvis
 * is heavier with its own box off.
 */
#include "game/characters/ragdoll/RagdollRotationHandler.h"

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/ui/BoardManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void RagdollRotationHandler::OnCreate() {
    rollupCollider->SetActive(false);
    starCollider->SetActive(false);
}

void RagdollRotationHandler::OnUpdate() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    const RagdollController* rider = vehicle ? vehicle->ragdollController : nullptr;
    // Without a vehicle or a rider nothing counts as riding, so a hold folds the figure.
    const bool rides = rider && !rider->physicRagdollEnabled;
    const auto* boards = BoardManager::Instance();
    const bool isOver = boards && boards->CurrentBoardIs(BoardManager::Board::resultPage);
    const bool isHeld = Input::Pointer().held && !rides && !isOver;
    // Riding and the result page are part of isHeld. A ragdoll that takes over under a held finger
    // folds at once, and the result page unfolds it though the finger stays down.
    if (std::exchange(wasHeld, isHeld) != isHeld) isHeld ? BecomeStar() : Unfold();
    if (isHeld) FoldIntoStar();
}

void RagdollRotationHandler::BecomeStar() const {
    FoldIntoStar();
    SetPelvis(50, false);
    pelvis->ResetCentreOfMass();
    starCollider->SetActive(true);
}

void RagdollRotationHandler::FoldIntoStar() const {
    // With a step of 0.02 s the share is 0.4: one call leaves 60 % of the way, the next 36 %.
    const float share = 20 * Clock::StepTime();
    for (const RagdollPart& part : ragdollParts) {
        // SetLimb would switch off the pelvis's object too; SetPelvis handles that body instead.
        if (part.rigid == pelvis) continue;
        part.rigid->interpolation = Interpolation::None;
        part.tran->SetLocalPosition(Lerp(part.tran->LocalPosition(), part.transStar.localPosition, share));
        part.tran->SetLocalRotation(Blend(part.tran->LocalRotation(), part.transStar.localRotation, share));
        SetLimb(part, false);
    }
}

void RagdollRotationHandler::Unfold() const {
    for (const RagdollPart& part : ragdollParts) {
        if (part.rigid == pelvis) continue;
        part.rigid->kinematic = false;
        SetLimb(part, true);
    }
    SetPelvis(15, true);
    rollupCollider->SetActive(false);
    starCollider->SetActive(false);
}

void RagdollRotationHandler::SetLimb(const RagdollPart& part, bool on) {
    // Projection pulls a body back when it strays from its joint, which would work against a limb
    // placed by hand.
    if (auto* joint = part.rigid->Get<CharacterJoint>()) joint->projection = on;
    part.rigid->Host()->SetActive(on);
}

void RagdollRotationHandler::SetPelvis(float mass, bool solid) const {
    pelvis->mass = mass;
    if (auto* box = pelvis->Get<BoxCollider>()) box->SetEnabled(solid);
}

DESCRIBE(TransContainer) {
    FIELDS(localPosition, localRotation);
}
DESCRIBE(RagdollPart) {
    FIELDS(mass, isRigidbody, isCharacterjoint, tran, anchor, rigid, joint, transStarting, transCurlUp, transRollUp,
           transStar, transSplit);
}
DESCRIBE(RagdollRotationHandler, Component) {
    FIELDS(pelvis, ragdollParts, rollupCollider, starCollider);
}
