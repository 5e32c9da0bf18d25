/*
 * Turns hits on a vehicle into dents, lost wheels and fallen parts. Setting up collects shapes and
 * parts, makes the surface slippery and ends with damage switched off, until SetTakesDamage gives
 * the materials back and wakes the parts. A hit goes from AddCollisionVector to TakeHit for each
 * direction that it matches, and from there to Dent and LoseWheels. One slot number ties together
 * the entries of the mesh, direction, multiplier and collider lists, so these must stay in step.
 * Parts learn of new depths through the static DamageChangedEvent.
 */
#include "game/vehicles/damage/CarDamageController.h"

#include "engine/text/Format.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/EnableAllColliders.h"
#include "game/vehicles/damage/CarPart.h"

using namespace engine;

// Hits in other slots dent the body but cost no wheels.
static constexpr size_t FrontSlot = 0, RearSlot = 2;

static void IgnoreEachOther(const CarDamageController::Refs<Collider>& shapes) {
    // The inner loop starts after i, so each pair is handled once: 4 shapes make 6 pairs.
    for (size_t i = 0; i < shapes.size(); ++i)
        for (size_t j = i + 1; j < shapes.size(); ++j) Collider::IgnorePair(shapes[i], shapes[j]);
}

void CarDamageController::ClassBlendID::SetBlend(FigureRenderer& mesh, float value_0_100) const {
    for (int id : blendID) mesh.SetShapeWeight(id, value_0_100);
}

void CarDamageController::PhysicMaterialHelper::SetPhysicMaterialEnabled(bool on) {
    // A call with false before the first true changes nothing, so the slippery material given at
    // the start stays on.
    if (on == isEnabled) return;
    isEnabled = on;
    if (collider) collider->material = on ? physicMaterial : nullptr;
}

void CarDamageController::OnStart() {
    transParent = Host()->Parent() ? Host()->Parent() : Host();
    // An empty entry gets a scale too, which keeps the numbering equal to that of collidersTrans.
    for (const SceneObject* dented : collidersTrans)
        colliderMaxScale.push_back(dented ? dented->LocalScale() : Vector3::One);
    depths.resize(blendedMesh.size());

    // When the parent isn't on the car layer, only what lies below this object is searched for
    // shapes and parts.
    const SceneObject& root = transParent->layer == VehicleLayers::CarLayerValue() ? *transParent : *Host();
    if (useCarCollisions) IgnoreOwnContacts(root);
    CollectParts(root);
    MakeSlippery();
    CollectBodyColliders();
    SetEnabled(false);
    vehicleRigid = Above<Body>();
}

void CarDamageController::IgnoreOwnContacts(const SceneObject& root) {
    Refs<Collider> passing;
    for (Collider* shape : root.AllBelow<Collider>()) {
        allColliders.emplace_back(shape);
        // Shapes known to EnableAllColliders keep their contacts with the rest of the vehicle, but
        // are still listed in allColliders.
        if (!EnableAllColliders::IsContainsCollider(shape)) passing.emplace_back(shape);
    }
    IgnoreEachOther(passing);
    // The layer as a whole collides with itself, so vehicles can touch each other; a vehicle's own
    // shapes are kept apart by the ignored pairs alone.
    Layers::SetCollide(VehicleLayers::CarLayerValue(), VehicleLayers::CarLayerValue(), true);
}

void CarDamageController::CollectParts(const SceneObject& root) {
    for (CarPart* part : root.AllBelow<CarPart>(Inactive::Include)) {
        carParts.emplace_back(part);
        // A disabled part counts neither touches nor dents, see CarPart::CanBreak.
        part->SetEnabled(false);
        if (!useCarCollisions) continue;
        // Both are held as references and checked when the event comes, since either may be gone
        // by then.
        part->FallOffEvent.Subscribe([controller = Ref(this), fallen = Ref(part)] {
            if (controller && fallen) controller->EnableCollisionForPart(fallen->MyCollider());
        });
    }
}

void CarDamageController::MakeSlippery() {
    for (Collider* shape : AllBelow<Collider>()) {
        // Attached parts are triggers, so they are passed over and keep their own material.
        if (shape->isTrigger || !shape->material || shape->Host()->layer != VehicleLayers::CarLayerValue()) continue;
        // The own material has to be stored before the next line replaces it.
        physicMaterials.push_back({shape, shape->material});
        shape->material = iceMaterial;
    }
}

void CarDamageController::CollectBodyColliders() {
    for (const SceneObject* dented : collidersTrans)
        if (dented)
            for (Collider* shape : dented->AllBelow<Collider>()) bodyColliders.emplace_back(shape);
    // Done even without useCarCollisions, as the shapes that shrink may overlap.
    IgnoreEachOther(bodyColliders);
}

void CarDamageController::SetBodySolid(bool solid) const {
    for (Collider* shape : bodyColliders)
        if (shape) shape->isTrigger = !solid;
}

void CarDamageController::SetTakesDamage(bool on) {
    for (PhysicMaterialHelper& helper : physicMaterials) helper.SetPhysicMaterialEnabled(on);
    for (CarPart* part : carParts)
        if (part) part->SetEnabled(on);
    SetEnabled(on);
}

// Undoes the ignored pairs for a part that has fallen, so that it can hit the vehicle it came
// from.
void CarDamageController::EnableCollisionForPart(Collider* partCollider) {
    if (!useCarCollisions || !partCollider) return;
    for (Collider* shape : allColliders)
        if (shape && shape != partCollider) Collider::IgnorePair(shape, partCollider, false);
}

void CarDamageController::AddCollisionVector(const Vector3& vector) {
    if (Clock::Time() < allowNextCollisionBlendTime) return;
    // The pause starts with any hit that gets here, even one that then matches no direction.
    allowNextCollisionBlendTime = Clock::Time() + collisionBlendInterval;
    const Vector3 local = transParent->VectorToLocal(vector * collisionForceFactor);
    for (size_t slot = 0; slot < blendedMesh.size(); ++slot) {
        const float dot = Dot(local, blendDirection.at(slot));
        if (DEBUG) Log::Info(Format("___---^^^ i = {0}, dot = {1}", slot, dot));
        // At the default factor, 20 m/s straight along a direction of length 1 gives 0.15 and
        // counts, while 10 m/s gives 0.075 and is dropped. A slanting hit can count for several
        // slots.
        if (dot >= 0.1f) TakeHit(slot, dot * blendForceMultiplier.at(slot));
    }
}

void CarDamageController::TakeHit(size_t slot, float depth) {
    if (useBlendShapes) {
        // From here on depth is that of the whole dent, so wheels come off after several small
        // hits. Without blend shapes each hit is judged alone.
        depth = Dent(slot, depth);
        if (slot == FrontSlot) SwitchHeadlightsOff();
    }
    if (slot == FrontSlot) LoseWheels(Axle::Front, depth);
    if (slot == RearSlot) LoseWheels(Axle::Rear, depth);
}

/// Deepens the dent and gives its whole depth.
float CarDamageController::Dent(size_t slot, float depth) {
    FigureRenderer& mesh = *blendedMesh[slot];
    const int id = blendedMeshID.at(slot);
    const float before = ShareOf(mesh.ShapeWeight(id) * 0.01f, blendValueMultiplier, depths[slot]);
    // A dent of 0.4 and a hit of 0.3 make 0.7, which at a multiplier of 1 is a weight of 70. Depth
    // stops at 3.
    depth = depths[slot] = std::min(depth + before, 3.0f);

    const float weight = blendValueMultiplier * depth * 100;
    mesh.SetShapeWeight(id, weight);
    if (useAdditionalBlendID) blendedMeshAdditionalIDs.at(slot).SetBlend(mesh, weight);
    // The list may be shorter than that of the meshes. The scale is worked out from the one stored
    // at the start, so repeated hits don't add up rounding or shrink it twice.
    if (slot < collidersTrans.size() && collidersTrans[slot])
        collidersTrans[slot]->SetLocalScale(Lerp(colliderMaxScale.at(slot), colliderMinScale.at(slot), depth));
    // Raised after the depth is stored and the mesh changed. It reaches the parts of all vehicles,
    // which is why the mesh goes along.
    DamageChangedEvent.Raise(&mesh, id, depth);
    return depth;
}

void CarDamageController::SwitchHeadlightsOff() {
    if (!checkHeadlights) return;
    // Cleared at the first dent in front, so lights that are lit again later are left alone.
    checkHeadlights = false;
    for (SceneObject* light : headlights)
        if (light) light->SetActive(false);
}

void CarDamageController::DetachAllParts(const Vector3& position) {
    // Works while damage is switched off too, because EnableAndGetRigid doesn't ask whether the
    // part is enabled. Parts that are already loose give null and get no push.
    for (CarPart* part : carParts)
        if (Body* fallen = part ? part->EnableAndGetRigid() : nullptr) fallen->AddExplosion(7000, position, 10);
}

DESCRIBE(CarDamageController::ClassBlendID) {
    FIELDS(blendID);
}
DESCRIBE(CarDamageController::AdditionalWheelEvents) {
    FIELDS(FrontFirstWheelEvent, FrontSecondWheelEvent, RearFirstWheelEvent, RearSecondWheelEvent);
}
DESCRIBE(CarDamageController, Component) {
    FIELDS(additionalWheelEvents, DEBUG, useCarCollisions, iceMaterial, useBlendShapes, collisionForceFactor,
           blendValueMultiplier, blendedMesh, blendedMeshID, useAdditionalBlendID, blendedMeshAdditionalIDs,
           blendDirection, blendForceMultiplier, collidersTrans, colliderMinScale, collisionBlendInterval,
           frontWheelColliders, rearWheelColliders, frontWheelDetachFactor, rearWheelDetachFactor,
           addForceToDetachedWheels, checkHeadlights, headlights);
    OPERATIONS(DetachAllFrontWheels, DetachAllRearWheels, DetachAllParts, EnableColliders, DisableColliders,
               EnableCollislions, DisableCollislions);
    // The name has two overloads; the cast picks the one without parameters.
    OPERATION_AS(DetachAllWheels, static_cast<void (CarDamageController::*)()>(&CarDamageController::DetachAllWheels));
}
