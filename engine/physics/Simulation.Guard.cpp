#include "engine/physics/Simulation.h"
#include "engine/physics/Shapes.h"

namespace engine {

namespace {

/// Which library objects a sphere on its way looks at.
enum class Look { AtAll, AtSolids, AtTriggers };

/// The share of a way that is free, and the surface at its end.
struct FreeShare {
    float share = 1;
    btVector3 normal;
};

/// Tells `meet(actor)` of everything that a moving sphere runs into and of nothing it starts in. What is accepted ends
/// the way.
template <class Meet>
FreeShare SweepSphere(btCollisionWorld& world, float radius, const btVector3& from, const btVector3& to, Look look,
                      Meet meet) {
    struct Way final : btCollisionWorld::ConvexResultCallback {
        Way(Look look, Meet& meet) : look(look), meet(meet) {}
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            const bool isSolid = static_cast<btCollisionObject*>(proxy->m_clientObject)->hasContactResponse();
            return look == Look::AtAll || isSolid == (look == Look::AtSolids);
        }
        btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override {
            const int child = result.m_localShapeInfo ? result.m_localShapeInfo->m_triangleIndex : 0;
            if (meet(*Simulation::ActorOf(*result.m_hitCollisionObject, child))) {
                m_closestHitFraction = result.m_hitFraction;
                normal = result.m_hitNormalLocal;
            }
            return m_closestHitFraction;
        }
        const Look look;
        Meet& meet;
        btVector3 normal{0, 0, 0};
    } way(look, meet);
    const btSphereShape sphere(radius);
    const btQuaternion upright = btQuaternion::getIdentity();
    world.convexSweepTest(&sphere, btTransform(upright, from), btTransform(upright, to), way);
    return {way.m_closestHitFraction, way.normal};
}

constexpr float SphereShare = 0.4f;  // radius of the sphere that goes ahead, by the smallest edge

/// Whether a way of one step is so long that the body may have jumped over something.
bool IsFar(const BodyActor& actor, const btVector3& way) {
    return way.length2() > actor.size * actor.size / 4;
}

btVector3 LastWay(const BodyActor& actor) {
    return actor.rigid.getWorldTransform().getOrigin() - actor.transformBefore.getOrigin();
}

}  // namespace

void Simulation::GuardFastBody(BodyActor& actor) {
    const btVector3 middle = ToLibrary(actor.middle);
    const btVector3 from = actor.FrameOf(actor.transformBefore) * middle, to = actor.Frame() * middle;
    if (!IsFar(actor, to - from)) return;

    if (!actor.parts.empty()) {
        btTransform transform = actor.rigid.getWorldTransform();
        transform.setOrigin(transform.getOrigin() + FreeEnd(actor, from, to) - to);
        actor.rigid.setWorldTransform(transform);
        actor.rigid.setInterpolationWorldTransform(transform);
    }
    NoticePassedTriggers(actor);
}

/// Where a way ends that turns along what it meets: a vehicle must not stick to the ground that it races over.
btVector3 Simulation::FreeEnd(const BodyActor& actor, btVector3 from, btVector3 to) {
    const btVector3 way = to - from;
    const auto stops = [&](const ColliderActor& other) {
        // What travels along, as a load does, can't be jumped over: plain contacts hold it.
        if (other.body && !IsFar(actor, way - LastWay(*other.body))) return false;
        return std::ranges::any_of(actor.parts, [&](const ColliderActor* part) { return CanMeet(*part, other); });
    };
    for (int turns = 0; turns < 3; ++turns) {
        const FreeShare free = SweepSphere(world, actor.size * SphereShare, from, to, Look::AtSolids, stops);
        if (free.share >= 1) return to;
        const btVector3 touch = from.lerp(to, free.share), rest = to - touch;
        const btVector3 gap = free.normal * 0.005f;
        from = touch + gap;
        to = from + rest - free.normal * rest.dot(free.normal);
    }
    return from;
}

void Simulation::NoticePassedTriggers(BodyActor& actor) {
    const btTransform toBefore = actor.transformBefore * actor.rigid.getWorldTransform().inverse();
    const btTransform frame = actor.Frame();
    for (ColliderActor* own : actor.colliders) {
        if (!own->shape) continue;
        const float size = Smallest(BoundsOf(*own->shape, btTransform::getIdentity()).Size());
        const btVector3 to = frame * ToLibrary(own->placement.position);
        const Look look = own->isTrigger ? Look::AtAll : Look::AtTriggers;
        SweepSphere(world, size * SphereShare, toBefore * to, to, look, [&](ColliderActor& other) {
            if (CanMeet(*own, other)) triggers.Add(own->collider, other.collider, true);
            return false;
        });
    }
}

}  // namespace engine
