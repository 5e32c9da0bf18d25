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

/// A ray on its way through the world. It calls `meet(hit)` for what it hits, but for what it starts in; `meet` gives
/// back the share of the way up to which hits are still of interest.
template <class Meet>
class RayCast final : btBroadphaseRayCallback, btCollisionWorld::RayResultCallback {
public:
    RayCast(btCollisionWorld& world, const btVector3& from, const btVector3& to, Meet& meet)
        : meet(meet), from(btQuaternion::getIdentity(), from), to(btQuaternion::getIdentity(), to) {
        m_flags = btTriangleRaycastCallback::kF_UseGjkConvexCastRaytest;
        const btVector3 way = to - from, direction = way.normalized();
        for (int i = 0; i < 3; ++i) {
            m_rayDirectionInverse[i] = direction[i] == 0 ? btScalar(BT_LARGE_FLOAT) : 1 / direction[i];
            m_signs[i] = m_rayDirectionInverse[i] < 0;
        }
        m_lambda_max = way.length();
        world.getBroadphase()->rayTest(from, to, *this);
    }

private:
    bool process(const btBroadphaseProxy* proxy) override {
        auto& object = *static_cast<btCollisionObject*>(proxy->m_clientObject);
        Test(object, *object.getCollisionShape(), object.getWorldTransform());
        return true;
    }

    void Test(btCollisionObject& object, const btCollisionShape& shape, const btTransform& transform) {
        actor = static_cast<ColliderActor*>(shape.getUserPointer());
        if (shape.isCompound()) {
            const auto& compound = static_cast<const btCompoundShape&>(shape);
            for (int i = 0; i < compound.getNumChildShapes(); ++i)
                Test(object, *compound.getChildShape(i), transform * compound.getChildTransform(i));
        } else if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE) {
            TestBox(static_cast<const btBoxShape&>(shape), transform);
        } else {
            btCollisionWorld::rayTestSingle(from, to, &object, &shape, transform, *this);
        }
    }

    /// The library's own test is not exact enough for the wheels on a ground of a kilometre.
    void TestBox(const btBoxShape& box, const btTransform& transform) {
        const btVector3 start = transform.invXform(from.getOrigin()), way = transform.invXform(to.getOrigin()) - start;
        const btVector3 half = box.getHalfExtentsWithMargin();
        float enter = 0, leave = m_closestHitFraction;
        int face = -1;
        for (int i = 0; i < 3; ++i) {
            if (way[i] == 0) {
                if (std::fabs(start[i]) > half[i]) return;
                continue;
            }
            const float side = way[i] > 0 ? half[i] : -half[i];
            if (const float share = (-side - start[i]) / way[i]; share > enter) enter = share, face = i;
            leave = std::fmin(leave, (side - start[i]) / way[i]);
        }
        if (face < 0 || enter > leave) return;
        const btVector3 normal = transform.getBasis().getColumn(face) * (way[face] > 0 ? -1 : 1);
        m_closestHitFraction = meet(CastHit{actor, normal, enter});
    }

    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool isInWorld) override {
        if (result.m_hitFraction <= 0) return m_closestHitFraction;  // it starts in there
        const btCollisionObject& object = *result.m_collisionObject;
        const btMatrix3x3& basis = object.getWorldTransform().getBasis();
        btVector3 normal = isInWorld ? result.m_hitNormalLocal : basis * result.m_hitNormalLocal;
        // The library leaves the scale of a mesh out of its normals.
        if (const btCollisionShape& shape = *object.getCollisionShape();
            shape.getShapeType() == SCALED_TRIANGLE_MESH_SHAPE_PROXYTYPE)
            normal = (basis * ((normal * basis) / shape.getLocalScaling())).normalized();
        return m_closestHitFraction = meet(CastHit{actor, normal, result.m_hitFraction});
    }

    Meet& meet;
    const btTransform from, to;
    ColliderActor* actor = nullptr;  ///< whose shape is tested
};

/// The nearest hit that is accepted; its actor is null when there is none.
template <class Accept>
CastHit NearestHit(btCollisionWorld& world, const btVector3& from, const btVector3& to, Accept accept) {
    CastHit nearest;
    auto meet = [&](const CastHit& hit) {
        if (hit.share < nearest.share && accept(*hit.actor)) nearest = hit;
        return nearest.share;
    };
    RayCast(world, from, to, meet);
    return nearest;
}

}  // namespace engine
