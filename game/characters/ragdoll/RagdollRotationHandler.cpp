#include "game/characters/ragdoll/RagdollRotationHandler.h"

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "game/characters/ragdoll/Fading.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void RagdollRotationHandler::OnCreate() {
    rollupCollider->SetActive(false);
    starCollider->SetActive(false);
}

void RagdollRotationHandler::OnUpdate() {
    const RearWheelDrive* vehicle = CurrentVehicle();
    const bool isOver = vehicle && vehicle->waitForEndGameplay;  // nothing veils him where he comes to lie
    const RagdollController* rider = vehicle ? vehicle->ragdollController : nullptr;
    const bool rides = rider && !rider->physicRagdollEnabled;
    const bool isHeld = Input::Pointer().held && !isOver && !rides;
    const bool hasChanged = std::exchange(wasHeld, isHeld) != isHeld;
    if (hasChanged) isHeld ? BecomeStar() : Unfold();
    starTime = isHeld && !hasChanged ? starTime + Clock::UnscaledFrameTime() : 0;
    if (apart > 0) ShowApart(isHeld);
    if (!isHeld) return;
    FoldIntoStar();
    FadeStar();
}

/// What is drawn around him shows that he is held, then lets him be seen.
void RagdollRotationHandler::FadeStar() {
    constexpr float least = 0.12f, begin = 0.5f, end = 1;  // seconds
    FadeBelow(*starCollider, Lerp(1, least, SmoothStep(0, 1, Clamp01((starTime - begin) / (end - begin)))));
}

void RagdollRotationHandler::FindShapes() {
    for (const Body* limb : pelvis->Host()->AllBelow<Body>(Inactive::Include))
        if (limb != pelvis)
            for (SceneObject* shape : limb->Host()->Children())
                if (!shape->Get<Body>()) shapes.push_back({limb->Host(), shape, shape->LocalPosition()});
}

/// Only to the eye: his body stays one that is steered.
void RagdollRotationHandler::ShowApart(bool isHeld) {
    constexpr float breaks = 12, heals = 6;  // shares per second
    const float before = apartShare;
    apartShare = MoveToward(apartShare, isHeld, (isHeld ? breaks : heals) * Clock::FrameTime());
    if (apartShare <= 0 && before <= 0) return;
    if (shapes.empty()) FindShapes();
    for (const Shape& part : shapes) {
        if (!part.limb || !part.shape) continue;
        const Vector3 way = part.limb->Position() - pelvis->Host()->Position();
        part.shape->SetLocalPosition(part.place + part.limb->VectorToLocal(apart * apartShare * way));
    }
}

void RagdollRotationHandler::BecomeStar() const {
    FoldIntoStar();
    SetPelvis(50, false);
    pelvis->ResetCentreOfMass();
    starCollider->SetActive(true);
}

void RagdollRotationHandler::FoldIntoStar() const {
    const float share = 20 * Clock::StepTime();
    for (const RagdollPart& part : ragdollParts) {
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
    FIELDS(pelvis, ragdollParts, rollupCollider, starCollider, apart);
}
