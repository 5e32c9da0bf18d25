/*
 * Implements four independent components that change a layer after a delay, swap a material while
 * a vehicle is inside, cap the speed of a body, or alter a vehicle's velocity on contact. They
 * share no state. The material trigger and the contact one both react only to what VehicleOf
 * recognises as a vehicle.
 */
#include "engine/physics/Contact.h"
#include "game/level/PlayerTests.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/props/MoveObject.h"
#include "game/vehicles/props/AffectOnCarVelocity.h"
#include "game/vehicles/props/ChangeLayer.h"
#include "game/vehicles/props/ChangeMaterialTrigger.h"
#include "game/vehicles/props/ClampVelocity.h"

using namespace engine;

Routine ChangeLayer::Change() {
    co_await Seconds(delay);
    const int layer = Layers::Number(newLayer);
    // An unknown layer is logged and the old one stays, but the object is still unparented below
    // if that is wanted.
    if (layer >= 0)
        Host()->layer = layer;
    else
        Log::Error("no layer " + newLayer + " for " + Host()->Path());
    if (unparent) Host()->SetParent(nullptr);
}

void ChangeMaterialTrigger::OnStart() {
    if (!rendererToApply) rendererToApply = Get<Renderer>();
    collider = Get<Collider>();
    // Must be read before the first Apply, or the material to go back to would be lost.
    materialOnExit = rendererToApply->FirstMaterial();
    SceneTarget* goal = SceneTarget::Ins;
    if (setExitAfterSceneWin && goal) goal->sceneWinEvent.Subscribe(this, &ChangeMaterialTrigger::HandleWin);
}

/// The renderer's further materials stay.
void ChangeMaterialTrigger::Apply(Material* material) const {
    auto materials = rendererToApply->Materials();
    // A renderer without materials gets one slot, since front() needs an element.
    materials.resize(std::max<size_t>(materials.size(), 1));
    materials.front() = material;
    rendererToApply->SetMaterials(std::move(materials));
}

void ChangeMaterialTrigger::OnTriggerEnter(Collider& other) {
    // While the enter material is on, further shapes of a vehicle are ignored and not counted.
    if (triggerEntered || !VehicleOf(other)) return;
    if (enterCounter == 0) {
        Apply(materialOnEnter);
        triggerEntered = true;
    }
    ++enterCounter;
}

void ChangeMaterialTrigger::OnTriggerExit(Collider& other) {
    // With onlyEnable, leaving never brings the old material back; only HandleWin does.
    if (onlyEnable || !triggerEntered || !VehicleOf(other)) return;
    if (enterCounter-- >= 2) return;
    enterCounter = std::max(enterCounter, 0);
    Apply(materialOnExit);
    triggerEntered = false;
}

void ChangeMaterialTrigger::HandleWin(SceneObject*) {
    Apply(materialOnExit);
    triggerEntered = false;
    // Keeps a vehicle that arrives after the win from putting the enter material on again.
    if (collider) collider->SetEnabled(false);
}

void ClampVelocity::OnUpdate() {
    // Keeps the direction: (0, 30, 40) has length 50, so a limit of 25 turns it into (0, 15, 20).
    if (rigid && rigid->Velocity().Length() > maxMagnitude)
        rigid->SetVelocity(Normalized(rigid->Velocity()) * maxMagnitude);
}

static Body* VehicleBodyOf(const Contact& contact) {
    const RearWheelDrive* vehicle = VehicleOf(*contact.other);
    return vehicle ? vehicle->rigid.Get() : nullptr;
}

void AffectOnCarVelocity::OnContactEnter(const Contact& contact) {
    Body* vehicle = VehicleBodyOf(contact);
    // The push is given once. Later first contacts do nothing here, while OnContactStay still
    // holds x if setVelocityX is on.
    if (velocityAdded || !vehicle) return;
    if (!addVelocity) return HoldVelocityX(*vehicle);
    vehicle->SetVelocity(vehicle->Velocity() + velocityToAdd * velocityToAddMultiplier);
    velocityAdded = true;
    if (moveObjectToStop) moveObjectToStop->Stop(4);
}

void AffectOnCarVelocity::OnContactStay(const Contact& contact) {
    if (Body* vehicle = VehicleBodyOf(contact)) HoldVelocityX(*vehicle);
}

void AffectOnCarVelocity::HoldVelocityX(Body& vehicle) const {
    if (!setVelocityX) return;
    const Vector3 velocity = vehicle.Velocity();
    vehicle.SetVelocity({velocityXToSet, velocity.y, velocity.z});
}

DESCRIBE(ChangeLayer, Component) {
    FIELDS(newLayer, unparent, delay);
}
DESCRIBE(ChangeMaterialTrigger, Component) {
    FIELDS(materialOnEnter, rendererToApply, onlyEnable, setExitAfterSceneWin);
}
DESCRIBE(ClampVelocity, Component) {
    FIELDS(maxMagnitude);
}
DESCRIBE(AffectOnCarVelocity, Component) {
    FIELDS(addVelocity, velocityToAdd, velocityToAddMultiplier, setVelocityX, velocityXToSet, moveObjectToStop);
}
