/*
 * Gathers the bodies and colliders of a holder's direct children, switches them between still and
 * loose, and pushes whatever lies in the path of a hitting body.
 */
#include "game/level/goals/ShatterPieces.h"

#include <set>

#include "engine/physics/Physics.h"

using namespace engine;

void ShatterPieces::Collect(const SceneObject& holder) {
    shatterRigids.clear();
    shatterMeshs.clear();
    // Both lists grow by one entry per child, so equal indices mean the same piece.
    for (const SceneObject* piece : holder.Children()) {
        shatterRigids.emplace_back(piece->Get<Body>());
        shatterMeshs.emplace_back(piece->Get<Collider>());
    }
}

void ShatterPieces::SetLoose(bool loose) const {
    for (Body* rigid : shatterRigids)
        if (rigid) rigid->kinematic = !loose;
    for (Collider* shape : shatterMeshs)
        if (shape) shape->isTrigger = !loose;
}

void BlastAhead(Body& hitRigid, float force, float radius) {
    const Vector3 centre = hitRigid.Position();
    // Null and the hitting body count as already blown, and a body swept with several colliders is
    // pushed once.
    std::set<Body*> blown{nullptr, &hitRigid};
    for (const Hit& hit : Physics::SweepAll(Physics::Sphere{centre, radius}, hitRigid.Velocity()))
        if (blown.insert(hit.body).second) hit.body->AddExplosion(force, centre, radius);
}
