#pragma once
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include "engine/physics/Simulation.h"

namespace engine {

/// One thing that a ray or a moving shape met.
struct CastHit {
    ColliderActor* actor = nullptr;
    btVector3 normal;
    float share = 1;  ///< of the way
};

/// The library leaves the scale of a mesh out of the normals of rays.
inline btVector3 TrueNormal(const btCollisionObject& object, const btVector3& normal) {
    const btCollisionShape& shape = *object.getCollisionShape();
    if (shape.getShapeType() != SCALED_TRIANGLE_MESH_SHAPE_PROXYTYPE) return normal;
    const btMatrix3x3& basis = object.getWorldTransform().getBasis();
    return (basis * ((normal * basis) / shape.getLocalScaling())).normalized();
}

/// Calls `meet(hit)` for what a ray hits and that is not farther than the shortest share given back by it so far.
template <class Meet>
void CastRay(btCollisionWorld& world, const btVector3& from, const btVector3& to, Meet meet) {
    struct Callback final : btCollisionWorld::RayResultCallback {
        explicit Callback(Meet& meet) : meet(meet) { m_flags = btTriangleRaycastCallback::kF_UseGjkConvexCastRaytest; }
        btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool isInWorld) override {
            if (result.m_hitFraction <= 0) return m_closestHitFraction;  // it starts in there
            const btCollisionObject& object = *result.m_collisionObject;
            const int child = result.m_localShapeInfo ? result.m_localShapeInfo->m_triangleIndex : 0;
            const btVector3 normal = isInWorld ? TrueNormal(object, result.m_hitNormalLocal)
                                               : object.getWorldTransform().getBasis() * result.m_hitNormalLocal;
            return m_closestHitFraction = meet({Simulation::ActorOf(object, child), normal, result.m_hitFraction});
        }
        Meet& meet;
    } callback(meet);
    world.rayTest(from, to, callback);
}

/// The nearest hit that is accepted; its actor is null when there is none.
template <class Accept>
CastHit NearestHit(btCollisionWorld& world, const btVector3& from, const btVector3& to, Accept accept) {
    CastHit nearest;
    CastRay(world, from, to, [&](const CastHit& hit) {
        if (hit.share < nearest.share && accept(*hit.actor)) nearest = hit;
        return nearest.share;
    });
    return nearest;
}

}  // namespace engine
