/*
 * Compares the body's position with that of the last physics step. After a move longer than its
 * smallest extent it casts a ray along the way, and the first foreign hit either sets the body
 * back or, if a trigger, may be told of it. OnStart() must have found body and collider, which the
 * steps use unchecked.
 */
#include "game/characters/ragdoll/DontGoThroughThings.h"

#include "engine/physics/Joints.h"
#include "engine/physics/Physics.h"

using namespace engine;

void DontGoThroughThings::OnStart() {
    skinWidth = 0;  // whatever the scene says
    myRigidbody = Get<Body>();
    myCollider = Get<Collider>();
    if (!myRigidbody || !myCollider) return SetEnabled(false);
    previousPosition = myRigidbody->Position();
    const Vector3 extents = myCollider->WorldBounds().extents;
    minimumExtent = std::min({extents.x, extents.y, extents.z});
    partialExtent = minimumExtent * (1 - skinWidth);
}

void DontGoThroughThings::OnPhysicsStep() {
    const Vector3 movement = myRigidbody->Position() - previousPosition;
    // One that is carried along goes where its seat goes, be it the start of another level.
    if (!myRigidbody->kinematic && movement.Length() > minimumExtent) LookBack(movement);
    // Read anew, so a correction isn't taken for movement in the next step. Noted for a kinematic
    // body too, or its release would look like one long jump.
    previousPosition = myRigidbody->Position();
}

void DontGoThroughThings::LookBack(const Vector3& movement) {
    const Vector3 direction = Normalized(movement);
    for (const Hit& hit : Physics::RayAll(previousPosition, direction, movement.Length(), layerMask)) {
        if (IsOwn(hit.body)) continue;
        if (!hit.collider->isTrigger)
            myRigidbody->SetPosition(hit.point - direction * partialExtent);
        else if (sendTriggerMessage)
            hit.collider->Host()->Tell(Callback::OnTriggerEnter, [&](Component& c) { c.OnTriggerEnter(*myCollider); });
        return;
    }
}

/// Its own body, or one that hangs on it by joints.
bool DontGoThroughThings::IsOwn(const Body* body) const {
    // Climbs from limb to limb, up to seven joints away; the limit also ends a ring of joints. A
    // hit without a body counts as foreign.
    for (int joints = 0; body && joints < 8; ++joints) {
        if (body == myRigidbody) return true;
        const auto* joint = body->Get<Joint>();
        body = joint ? joint->connectedBody.Get() : nullptr;
    }
    return false;
}

DESCRIBE(DontGoThroughThings, Component) {
    FIELDS(sendTriggerMessage, layerMask, skinWidth);
}
