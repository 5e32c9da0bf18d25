/*
 * Decides when a part leaves its vehicle and sends it off with the vehicle's motion. Touches are
 * counted down in OnTriggerEnter, while dents come through DamageChanged or are read from the mesh
 * in OnTriggerStay; all of these end in EnableRigid. The trigger flag of the part's shape doubles
 * as the record that it is still attached. Hits count only while the component is enabled, but
 * EnableRigid called directly works without that. A fall spreads to dependent parts and uncovers
 * those beneath.
 */
#include "game/vehicles/damage/CarPart.h"

#include "engine/math/Random.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarDamageController.h"

using namespace engine;

void CarPart::OnCreate() {
    rigid = Get<Body>();
    meshCollider = Get<Collider>();
    myCdc = Above<CarDamageController>();
    if (rigid) rigid->kinematic = true;
    if (auto* mesh = Get<MeshCollider>()) mesh->TryMakeConvex();
    // From here on the part counts as attached, see IsAttached.
    if (meshCollider) meshCollider->isTrigger = true;
    if (!carRigid) carRigid = FindCarRigid();
    // A least of 2 and a most of -1 give a count from 2 to 5.
    const int most = maxCollisionCounter < 0 ? minCollisionCounter + 3 : maxCollisionCounter;
    collisionCounter = Random::Shared().Inclusive(minCollisionCounter, most);
    CarDamageController::DamageChangedEvent.Subscribe(this, &CarPart::DamageChanged);
}

// A body set in the scene comes first, as this is only asked without one. A rider or ragdoll
// without a main body is passed over for the next choice. With null the part falls without taking
// over any velocity.
Body* CarPart::FindCarRigid() const {
    const auto* rider = FindFirst<RagdollController>();
    if (rider && rider->ragdollMainRigid) return rider->ragdollMainRigid;
    const auto* ragdoll = FindFirst<RagdollSimpleController>();
    if (ragdoll && ragdoll->mainRigid) return ragdoll->mainRigid;
    const auto* vehicle = Above<RearWheelDrive>();
    return vehicle ? vehicle->Get<Body>() : nullptr;
}

/// Comes when the vehicle first takes damage, and by then the part may have been blown off.
void CarPart::OnStart() {
    // Without this check a part that is already off would switch off the shapes it has just
    // uncovered.
    if (!IsAttached()) return;
    for (CarPart* covered : enableCarPartsColliderOnFallOff)
        if (covered) covered->SetCarPartState(false);
}

void CarPart::SetCarPartState(bool on) {
    if (meshCollider) meshCollider->SetEnabled(on);
}

void CarPart::EnableRigid() {
    if (!IsAttached()) return;
    // Cleared before anything else: two parts that depend on each other call back into this
    // method, and the check above then ends the circle.
    meshCollider->isTrigger = false;
    if (disableOnFallOff)
        Host()->SetActive(false);
    else
        BreakOff();

    // Dependent parts fall even when this one just vanishes; those whose objects are inactive are
    // left as they are.
    for (CarPart* part : dependentCarParts)
        if (part) part->EnableRigidIfCan();
    // CarDamageController answers this by letting the part touch the vehicle again, so the part is
    // already loose by now.
    FallOffEvent.Raise();
    for (Component* script : disableScriptOnFallOff)
        if (script) script->SetEnabled(false);
    // The counterpart of OnStart, which switched these shapes off.
    for (CarPart* covered : enableCarPartsColliderOnFallOff)
        if (covered) covered->SetCarPartState(true);
}

/// A rider who still sits has no motion of his own: then it is that of the body which the part is on.
const Body* CarPart::MovingBody() const {
    const SceneObject* carrier = Host()->Parent();
    const Body* below = carrier ? carrier->Above<Body>() : nullptr;
    return carRigid && carRigid->kinematic && below ? below : carRigid.Get();
}

void CarPart::BreakOff() {
    // Has to be found before the part leaves its parent, because the search begins there.
    const Body* moving = MovingBody();
    Host()->SetParent(nullptr);
    // A part that was itself covered still has its shape switched off and would otherwise fall
    // through everything.
    SetCarPartState(true);
    if (!rigid) return;
    rigid->kinematic = false;
    rigid->interpolation = ProjectTypeHelper::Is({Edition22}) ? Interpolation::Interpolate : Interpolation::Extrapolate;
    if (!moving) return;
    // One factor scales the whole vector, so the direction stays: 20 m/s becomes 17 to 23. Spin
    // gets a draw of its own.
    rigid->SetVelocity(moving->Velocity() * Random::Shared().Range(0.85f, 1.15f));
    rigid->SetSpin(moving->Spin() * Random::Shared().Range(0.85f, 1.15f));
}

bool CarPart::EnableRigidIfCan() {
    if (!Host()->IsActive()) return false;
    EnableRigid();
    return true;
}

Body* CarPart::EnableAndGetRigid() {
    // The check for being attached comes first, so a part that fell earlier gives null, not its
    // loose body.
    return IsAttached() && EnableRigidIfCan() ? rigid.Get() : nullptr;
}

bool CarPart::IsTouchedBy(const Collider& other) const {
    // Leaving out the car layer keeps the vehicle's own shapes from wearing the part down.
    return CanBreak() && !other.isTrigger && other.Host()->layer != VehicleLayers::CarLayerValue() &&
           other.Host()->tag != VehicleLayers::ignoreHitCarTag;
}

void CarPart::OnTriggerEnter(Collider& other) {
    if (!IsTouchedBy(other)) return;
    // With a count of 2, the first two touches bring it to 0 and the third breaks the part off.
    if (collisionCounter < 1)
        EnableRigid();
    else
        --collisionCounter;
}

/// A touch also notices a dent that came while the part could not fall.
void CarPart::OnTriggerStay(Collider& other) {
    // An ID of -1 names no single dent whose weight could be read, so such parts rely on
    // DamageChanged alone.
    if (!dependentBlendMesh || dependentBlendMeshID == -1 || !IsTouchedBy(other)) return;
    const float weight = dependentBlendMesh->ShapeWeight(dependentBlendMeshID);
    const float depth = myCdc ? ShareOf(weight * 0.01f, myCdc->blendValueMultiplier, 0) : weight;
    if (depth > fallOffTrigger) EnableRigid();
}

void CarPart::DamageChanged(FigureRenderer* mesh, int blendID, float depth) {
    // Once the part has fallen its body is no longer kinematic, so CanBreak turns later dents
    // away.
    if (!dependentBlendMesh || !CanBreak() || !Host()->IsActive()) return;
    const bool isOwnDent =
        dependentBlendMeshID == -1 || (mesh == dependentBlendMesh.Get() && blendID == dependentBlendMeshID);
    // The dent must be deeper than the trigger: at 0.5, a depth of exactly 0.5 does nothing.
    if (isOwnDent && depth > fallOffTrigger) EnableRigid();
}

ENUM(CarPart::CarPartEnum, CUSTOM, MASK, DOOR_FRONT, DOOR_REAR, TRUNK);
DESCRIBE(CarPart, Component) {
    FIELDS(partType, minCollisionCounter, maxCollisionCounter, dependentBlendMesh, dependentBlendMeshID, fallOffTrigger,
           disableOnFallOff, dependentCarParts, enableCarPartsColliderOnFallOff, disableScriptOnFallOff, FallOffEvent,
           carRigid);
    OPERATIONS(EnableRigid, EnableRigidIfCan, SetCarPartState);
}
