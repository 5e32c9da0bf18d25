/*
 * Carries cargo in two forms. Pieces are the bodies below the host: they are frozen on creation
 * and let go by EnableRigids, either at the jump or as soon as the vehicle's pitch comes into
 * range. Groups are objects listed by hand, which may get a push at the jump and are split by
 * InvokedJump into single bodies some time later. The pieces' colliders also stand in a static
 * list shared by all vehicles, from which OnDestroy takes them out again.
 */
#include "game/vehicles/car/EnableAllColliders.h"

#include <algorithm>

#include "engine/math/Random.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

bool EnableAllColliders::IsContainsCollider(const Collider* collider) {
    return collider && std::find(colliders.begin(), colliders.end(), collider) != colliders.end();
}

bool EnableAllColliders::IsContainsCollider(const Colliders& asked) {
    return std::ranges::any_of(asked, [](const Collider* collider) { return IsContainsCollider(collider); });
}

void EnableAllColliders::AddColliders(const Colliders& added) {
    for (Collider* collider : added)
        if (collider) colliders.push_back(collider);
}

void EnableAllColliders::OnCreate() {
    vehicleScript = Above<RearWheelDrive>();
    CollectPieces();
    CollectGroups();
    // Without a vehicle above, the pieces stay frozen: no event is subscribed and EnableRigids
    // returns at once.
    if (!vehicleScript) return;
    if (canCheckVehicleRotation)
        VehicleEvents::OnParametersSetEvent.Subscribe(this, &EnableAllColliders::OnParametersSetEvent);
    VehicleEvents::OnCarJumpEvent.Subscribe(this, &EnableAllColliders::OnCarJumpEvent);
}

/// All are frozen. They give no points to the vehicle that carries them.
void EnableAllColliders::CollectPieces() {
    Random& random = Random::Shared();
    for (Body* body : AllBelow<Body>()) {
        // Each piece draws its own shares, so the load spreads out in flight. At 20 m/s the
        // default 0.8 to 1.2 gives pieces between 16 and 24 m/s.
        const float velocityShare = random.Range(addVelocityMinMaxRandom.x, addVelocityMinMaxRandom.y);
        const float spinShare = random.Range(addRotateMinMaxRandom.x, addRotateMinMaxRandom.y);
        body->Host()->tag = ignoreHitWithCar ? VehicleLayers::ignoreHitCarTag : VehicleLayers::hitPointAddedTag;
        body->kinematic = true;
        Collider* collider = body->Get<Collider>();
        // Off until EnableRigids, so a frozen piece touches nothing on the way.
        if (collider) collider->SetEnabled(false);
        pieces.push_back({body, collider, velocityShare, spinShare});
        AddColliders({collider});
    }
}

void EnableAllColliders::CollectGroups() {
    for (SceneObject* object : parentWithCustomKinematicsAfterJump) {
        if (!object) continue;
        // A group without a body is kept, but is neither pushed nor broken up, since both steps
        // ask for the body first.
        Group group{object->Get<Body>(), {}};
        for (SceneObject* child : object->Children()) {
            if (ignoreHitWithCar) child->tag = VehicleLayers::ignoreHitCarTag;
            group.children.push_back(child);
        }
        groups.push_back(std::move(group));
    }
}

void EnableAllColliders::OnUpdate() {
    // The pitch counts only after OnParametersSetEvent, so a tilt before that releases nothing.
    if (!checkVehicleRotation || !vehicleScript) return;
    const float pitch = vehicleScript->Rotation().Angles().x;
    // A raised nose counts down from 360: 10 degrees up reads 350 and lies within the default 270
    // to 358, while a level vehicle at 0 doesn't.
    if (pitch >= minMaxCheckVehicleRotation.x && pitch <= minMaxCheckVehicleRotation.y) EnableRigids();
}

void EnableAllColliders::OnCarJumpEvent() {
    EnableRigids();
    if (addForceOnJumpToCustomKinematics > 0)
        for (const Group& group : groups)
            if (group.body) group.body->AddForce({0, addForceOnJumpToCustomKinematics, 0}, ForceMode::Acceleration);
    // A negative time leaves the groups whole.
    if (invokeTimeToAddCustomKinematics >= 0)
        CallAfter(invokeTimeToAddCustomKinematics, &EnableAllColliders::InvokedJump);
}

void EnableAllColliders::EnableRigids() {
    // Tilt and jump can both lead here. The flag lets only the first through, so that pieces
    // already in flight don't get the vehicle's velocity a second time.
    if (isRigidEnabled || !vehicleScript) return;
    isRigidEnabled = true;
    const Body* carrier = vehicleScript->rigid;
    const Vector3 velocity = carrier ? carrier->Velocity() : Vector3(), spin = carrier ? carrier->Spin() : Vector3();
    // The cargo becomes a sibling of the vehicle, so that it no longer follows the vehicle's pose.
    Host()->SetParent(vehicleScript->Host()->Parent());
    for (const Piece& piece : pieces) {
        if (!piece.body) continue;
        piece.body->kinematic = false;
        piece.body->interpolation = Interpolation::Interpolate;
        piece.body->SetVelocity(velocity * piece.velocityShare);
        piece.body->SetSpin(spin * piece.spinShare);
        if (piece.collider) piece.collider->SetEnabled(true);
    }
    EnableRigidsEvent.Raise();
}

void EnableAllColliders::InvokedJump() {
    for (const Group& group : groups)
        if (group.body) BreakUp(group);
    // With the list empty, a second call has nothing left to break up.
    groups.clear();
}

void EnableAllColliders::BreakUp(const Group& group) {
    Random& random = Random::Shared();
    // Read before the body is destroyed below, since the children start with its motion.
    Vector3 velocity = group.body->Velocity(), spin = group.body->Spin();
    // A tenth more vertical speed, either way: 5 m/s up becomes 5.5. The spin changes by up to 5
    // percent on each axis.
    velocity.y *= 1.1f;
    for (int axis = 0; axis < 3; ++axis) spin[axis] *= random.Range(0.95f, 1.05f);
    Destroy(group.body);
    for (SceneObject* child : group.children) {
        if (!child) continue;
        child->SetParent(nullptr);
        Body* body = child->GetOrAdd<Body>();
        body->drag = 0.01f;
        body->angularDrag = 0.05f;
        body->mass = 50;
        body->interpolation = Interpolation::Interpolate;
        body->SetVelocity(velocity);
        body->SetSpin(spin);
    }
}

void EnableAllColliders::OnDestroy() {
    // Entries whose collider is gone are dropped too; living ones of other vehicles stay.
    std::erase_if(colliders.Value(), [this](const Ref<Collider>& collider) {
        return !collider || std::ranges::any_of(pieces, [&](const Piece& piece) { return piece.collider == collider; });
    });
}

DESCRIBE(EnableAllColliders, engine::Component) {
    FIELDS(ignoreHitWithCar, canCheckVehicleRotation, minMaxCheckVehicleRotation, addVelocityMinMaxRandom,
           addRotateMinMaxRandom, invokeTimeToAddCustomKinematics, addForceOnJumpToCustomKinematics,
           parentWithCustomKinematicsAfterJump, EnableRigidsEvent);
    OPERATIONS(EnableRigids, InvokedJump);
}
