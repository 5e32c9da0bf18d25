/*
 * Walks an upright capsule through the level with sweeps against Bullet's world. Move settles the
 * simulation, runs a short-lived Walk from the actor's pose and adds the way covered to the
 * object. The Walk first pushes itself out of what is too near, then tries to step over what lies
 * ahead; if that is undone it slides aside and goes down, and a rise comes last. These stages
 * share `centre`, `isGrounded` and `touched`, which Move reads after Go; hits are told only once
 * the new position, ground state and velocity are stored.
 */
#include "engine/physics/CharacterController.h"

#include "engine/core/Clock.h"
#include "engine/physics/RayCast.h"

namespace engine {

namespace {

// Sweeps stop this far short of an obstacle, so that the next one does not begin in contact.
constexpr float Skin = 0.02f;  // metres kept to whatever is touched
constexpr int Slides = 4;      // turns that one move can take along what it meets

/// One move of a controller's capsule through the solids around it.
class Walk {
public:
    Walk(const CharacterController& controller, ColliderActor& actor)
        : controller(controller),
          actor(actor),
          world(Simulation::The().WorldForQuery()),
          steepest(std::cos(controller.slopeLimit * ToRadians)),
          centre(actor.placement.position) {}

    void Go(const Vector3& delta) {
        PushOut();
        const Vector3 aside{delta.x, 0, delta.z};
        // StepOver already includes the fall, so sliding and going down separately is only for a
        // step that was undone. A rise is kept out of both: delta (1, 0.5, 0) walks aside with a
        // fall of 0, and GoUp then takes the 0.5.
        if (aside.SquaredLength() > 0 && !StepOver(aside, std::fmin(delta.y, 0.0f))) {
            SlideAside(aside);
            GoDown(std::fmin(delta.y, 0.0f));
        } else if (aside.SquaredLength() == 0) {
            GoDown(std::fmin(delta.y, 0.0f));
        }
        // This must come last, because a real rise clears the isGrounded that the walk aside may
        // have set.
        if (delta.y > 0) GoUp(delta.y);
    }

    const Vector3& Centre() const { return centre; }
    bool IsGrounded() const { return isGrounded; }
    const std::vector<Ref<Collider>>& Touched() const { return touched; }

private:
    struct Obstacle {
        Vector3 normal, point;
        float distance;  ///< free way up to it
        ColliderActor* actor;
    };

    bool Blocks(const ColliderActor& other) const {
        const SceneObject& host = *controller.Host();
        // `meets` holds one bit per layer: for layer 3 it is shifted by 3 and its lowest bit
        // tested. A collider with a body blocks only if that body detects collisions and does not
        // sit on the controller's own object.
        return !other.isTrigger && !other.collider.Host()->IsBelow(&host) && (actor.meets >> other.layer & 1) &&
               (!other.body || (other.body->detectsCollisions && other.body->body.Host() != &host)) &&
               !Collider::PairIgnored(controller, other.collider);
    }

    /// The own capsule lies in the way of each query and is dear to test.
    bool IsOwn(const btBroadphaseProxy& other) const { return other.m_clientObject == actor.own.get(); }

    void Touch(const ColliderActor& other) {
        const Ref<Collider> collider = &other.collider;
        // Several sweeps of one move may meet the same collider; it is listed once, so its hit is
        // told once.
        if (std::ranges::find(touched, collider) == touched.end()) touched.push_back(collider);
    }

    /// Out of what came too near, be it that it moved or that a walk along it took the last bit of room: a sweep that
    /// begins at a touch finds no way on.
    void PushOut() {
        struct Nearby final : btCollisionWorld::ContactResultCallback {
            Nearby(Walk& walk, const btCollisionObject& capsule) : walk(walk), capsule(capsule) {
                // Contacts up to 0.03 m away count as touched, though only those nearer than 0.01
                // m push the capsule.
                m_closestDistanceThreshold = 1.5f * Skin;
            }
            bool needsCollision(btBroadphaseProxy* other) const override { return !walk.IsOwn(*other); }
            btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int,
                                     const btCollisionObjectWrapper* b, int, int) override {
                const bool isFirst = a->getCollisionObject() == &capsule;
                const ColliderActor& other = *Simulation::ActorOf(isFirst ? *b : *a);
                if (point.getDistance() > m_closestDistanceThreshold || !walk.Blocks(other)) return 0;
                walk.Touch(other);
                if (other.IsDynamic()) return 0;  // that one gives way
                if (-point.getDistance() > depth) {
                    depth = -point.getDistance();
                    // Bullet's normal points from the second object towards the first, so it is
                    // turned round when the capsule is the second.
                    way = FromLibrary(point.m_normalWorldOnB) * (isFirst ? 1.0f : -1.0f);
                }
                return 0;
            }
            Walk& walk;
            const btCollisionObject& capsule;
            float depth = -Skin / 2;
            Vector3 way;
        };
        btCollisionObject capsule;
        capsule.setCollisionShape(actor.shape.get());
        // A round resolves only the deepest contact, so a corner may need one round for each of
        // its walls.
        for (int i = 0; i < Slides; ++i) {
            capsule.setWorldTransform(ToLibrary(centre, Quaternion::Identity));
            Nearby nearby(*this, capsule);
            world.contactTest(&capsule, nearby);
            if (nearby.depth <= -Skin / 2) return;
            // Depth is the negative distance: a contact 0.004 m away has depth -0.004 and moves
            // the capsule by 0.016, which leaves the full Skin of 0.02.
            centre += nearby.way * (nearby.depth + Skin);
        }
    }

    std::optional<Obstacle> Sweep(const Vector3& way) {
        const float length = way.Length(), ahead = length + Skin;
        struct Nearest final : btCollisionWorld::ClosestConvexResultCallback {
            Nearest(const Walk& walk, const btVector3& from, const btVector3& to)
                : ClosestConvexResultCallback(from, to), walk(walk), way(to - from) {}
            bool needsCollision(btBroadphaseProxy* other) const override { return !walk.IsOwn(*other); }
            btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool isInWorld) override {
                const int child = result.m_localShapeInfo ? result.m_localShapeInfo->m_triangleIndex : 0;
                ColliderActor& other = *Simulation::ActorOf(*result.m_hitCollisionObject, child);
                // What is only brushed along the way, like the ground under a level step, is no obstacle.
                if (!walk.Blocks(other) || result.m_hitNormalLocal.dot(way) >= 0) return m_closestHitFraction;
                // Bullet reports only hits no farther than the closest so far, so the actor stored
                // last belongs to the nearest hit.
                actor = &other;
                return ClosestConvexResultCallback::addSingleResult(result, isInWorld);
            }
            const Walk& walk;
            const btVector3 way;
            ColliderActor* actor = nullptr;
        };
        // Without a length there is no direction, and the next line would divide by zero.
        if (length == 0) return {};
        const Vector3 end = centre + way * (ahead / length);
        Nearest nearest(*this, ToLibrary(centre), ToLibrary(end));
        world.convexSweepTest(static_cast<btConvexShape*>(actor.shape.get()), ToLibrary(centre, Quaternion::Identity),
                              ToLibrary(end, Quaternion::Identity), nearest);
        if (!nearest.actor) return {};
        Touch(*nearest.actor);
        // The sweep runs Skin further than asked, and Skin is then taken off. For a way of 1 m, a
        // hit at fraction 0.5 lies at 0.51 and leaves 0.49 free. A hit within the skin gives 0,
        // never a step back.
        return Obstacle{FromLibrary(nearest.m_hitNormalWorld), FromLibrary(nearest.m_hitPointWorld),
                        Clamp(nearest.m_closestHitFraction * ahead - Skin, 0.0f, length), nearest.actor};
    }

    /// As far as it is free; what was in the way, if anything.
    std::optional<Obstacle> Advance(const Vector3& way) {
        const std::optional<Obstacle> obstacle = Sweep(way);
        centre += obstacle ? Normalized(way) * obstacle->distance : way;
        return obstacle;
    }

    void SlideAside(Vector3 way) {
        const Vector3 wanted = way;
        for (int i = 0; i < Slides && way.Length() > 1e-4f; ++i) {
            const std::optional<Obstacle> wall = Advance(way);
            if (!wall) return;
            const Vector3 flat = Normalized(Vector3(wall->normal.x, 0, wall->normal.z));
            // Only the level part of the normal counts, so a slope acts as an upright wall and
            // sliding gains no height. A way of (1, 0, 1) against normal (-1, 0, 0) with no free
            // distance goes on as (0, 0, 1).
            way = ProjectOnPlane(way - Normalized(way) * wall->distance, flat);
            if (Dot(way, wanted) <= 0) return;  // a corner: no way on, and none back
        }
    }

    void GoUp(float height) {
        const float before = centre.y;
        Advance(Vector3::Up * height);
        // A rise that a ceiling stops at once leaves the ground state as it was.
        if (centre.y > before) isGrounded = false;
    }

    /// The round foot meets an edge at a slant: what counts is the surface behind the edge.
    bool IsWalkable(const Obstacle& ground) const {
        if (ground.normal.y >= steepest) return true;
        // The ray goes down 0.02 m behind the edge, from 0.04 m above the contact to 0.04 m below,
        // and sees only the collider that was met. If it finds nothing, the ground is not
        // walkable.
        const Vector3 behind = ground.point - Normalized(Vector3(ground.normal.x, 0, ground.normal.z)) * Skin;
        const CastHit top =
            NearestHit(world, ToLibrary(behind + Vector3::Up * Skin * 2), ToLibrary(behind + Vector3::Down * Skin * 2),
                       [&](const ColliderActor& other) { return &other == ground.actor; });
        return top.actor && top.normal.y() >= steepest;
    }

    /// Steep ground is slid down.
    void GoDown(float height) {
        // The height is 0 or negative here; with 0 the loop is skipped and isGrounded is left
        // alone.
        Vector3 way{0, height, 0};
        for (int i = 0; i < Slides && way.Length() > 1e-4f; ++i) {
            const std::optional<Obstacle> ground = Advance(way);
            if (!ground) return;
            if (IsWalkable(*ground)) {
                isGrounded = true;
                return;
            }
            // The rest of the fall is turned along the slope. Falling 0.5 onto a 60 degree slope
            // with 0.2 free leaves 0.3 downward, which becomes about 0.13 aside and 0.225 down.
            way = ProjectOnPlane(way + Vector3::Up * ground->distance, ground->normal);
            if (way.y >= 0) return;
        }
    }

    /// Up, aside and down again. Undone when that ends on a wall's top or on steep ground.
    bool StepOver(const Vector3& aside, float fall) {
        const Vector3 start = centre;
        const float foot = start.y - actor.form.size.y * actor.placement.scale.y / 2;
        Advance(Vector3::Up * controller.stepHeight);
        // A low ceiling may cut the rise short, so the real lift is measured and taken back below.
        // A lift of 0.3 with a fall of -0.1 goes down by up to 0.4.
        const float lift = centre.y - start.y;
        SlideAside(aside);
        const std::optional<Obstacle> ground = Advance(Vector3::Up * (fall - lift));
        const bool isHigher = centre.y > start.y + Skin;
        // Only an end more than Skin higher than the start can be undone; walking level or
        // downhill is kept even on steep ground.
        if (ground && isHigher && (ground->point.y > foot + controller.stepHeight + Skin || !IsWalkable(*ground))) {
            // Only the position is put back. What the attempt touched stays in `touched` and is
            // still told.
            centre = start;
            return false;
        }
        isGrounded = ground && IsWalkable(*ground);
        return true;
    }

    const CharacterController& controller;
    ColliderActor& actor;
    btDiscreteDynamicsWorld& world;
    const float steepest;  ///< cosine of the slope limit
    Vector3 centre;
    bool isGrounded = false;
    std::vector<Ref<Collider>> touched;
};

}  // namespace

void CharacterController::Move(const Vector3& delta) {
    Simulation::The().Settle();
    // With no actor or shape nothing moves, and isGrounded and velocity keep the values of the
    // last move.
    if (!Actor() || !Actor()->shape) return;
    Walk walk(*this, *Actor());
    const Vector3 before = Actor()->placement.position;
    walk.Go(delta);
    const Vector3 covered = walk.Centre() - before;
    // The way covered is added rather than the centre assigned, because the capsule's centre may
    // lie away from the object's position.
    Host()->SetPosition(Host()->Position() + covered);
    isGrounded = walk.IsGrounded();
    velocity = Clock::FrameTime() > 0 ? covered / Clock::FrameTime() : Vector3();
    // Handlers run arbitrary code, so each Ref is tested again in case an earlier one destroyed
    // the collider.
    for (const Ref<Collider>& other : walk.Touched())
        if (other)
            Host()->Tell(Callback::OnControllerHit, [&](Component& component) { component.OnControllerHit(*other); });
}

ColliderForm CharacterController::Form() const {
    // The last entry is the axis, and 1 means y: the capsule stands upright.
    return {ColliderForm::Kind::Capsule, centre, {radius, height, 1}};
}

}  // namespace engine

DESCRIBE(engine::CharacterController, engine::Collider) {
    FIELDS(centre, radius, height, stepHeight, slopeLimit);
}
