/*
 * Answers rays, sweeps and overlap questions against the physics library's world, and hooks the
 * simulation into the frame's phases. A query brings its way down to a finite length, lets the
 * library report raw hits to a callback, drops what Filter refuses and turns the rest into Hit
 * values. The callback's return value steers the search: a smaller share cuts off what lies
 * farther, while 1 keeps everything coming. Penetration stands apart, as it builds both shapes
 * itself and tests just that pair.
 */
#include "engine/physics/Physics.h"
#include "engine/physics/RayCast.h"
#include "engine/physics/Shapes.h"

namespace engine {

Static<Vector3> Physics::gravity(0.0f, -9.81f, 0.0f);
Static<float> Physics::bounceThreshold(2.0f);
Static<bool> Physics::showsBetweenSteps(false);

LayerMask Physics::Visible() {
    const int hidden = Layers::Number("Ignore Raycast");
    // A negative number means that no such layer exists, so nothing is hidden. Number 2, for
    // example, would clear the bit of value 4.
    return hidden < 0 ? LayerMask::All : LayerMask{~(1u << hidden)};
}

namespace {

/// What a query may find.
struct Filter {
    LayerMask mask;
    Triggers triggers;
    bool operator()(const ColliderActor& actor) const {
        const Collider& collider = actor.collider;
        // The layer is that of the collider's own object, not of its body's. A collider without a
        // body has no detectCollisions to ask and passes that test.
        return mask.Has(actor.collider.Host()->layer) && (triggers == Triggers::Hit || !collider.isTrigger) &&
               collider.IsOn() && (!actor.body || actor.body->body.detectCollisions);
    }
};

Hit MakeHit(const CastHit& hit, const Vector3& point, float distance) {
    Body* body = hit.actor->body ? &hit.actor->body->body : nullptr;
    Collider& collider = hit.actor->collider;
    return {point, FromLibrary(hit.normal), distance, &collider, body, body ? body->Host() : collider.Host()};
}

/// Endless ways end where the world does.
float LengthInside(btDiscreteDynamicsWorld& world, const Vector3& origin, float length) {
    btVector3 low, high;
    world.getBroadphase()->getBroadphaseAabb(low, high);
    // Distance to the middle of the world's bounds plus half their diagonal reaches past the
    // farthest corner, and 1 is added to spare. From the middle of a cube with sides of 20 that is
    // 0 + 17.3 + 1 = 18.3. An infinite length must not get through, since the callers multiply a
    // direction by the result.
    const float reach = Distance(origin, FromLibrary(low + high) / 2) + FromLibrary(high - low).Length() / 2 + 1;
    return std::fmin(length, reach);
}

/// One hit for each collider, the nearest, sorted from near to far.
void KeepNearest(std::vector<Hit>& hits) {
    // After sorting, the first hit of a collider is its nearest, so later ones can be dropped: A
    // at 5, B at 3 and A at 2 become A at 2, B at 3. Being stable, the sort leaves hits of equal
    // distance in the order they were found.
    std::ranges::stable_sort(hits, {}, &Hit::distance);
    std::vector<Hit> kept;
    for (const Hit& hit : hits)
        if (std::ranges::find(kept, hit.collider, &Hit::collider) == kept.end()) kept.push_back(hit);
    hits = std::move(kept);
}

std::unique_ptr<btConvexShape> ShapeOf(const Physics::Probe& probe) {
    // The box takes half sizes; for a sphere only x counts, which holds the radius.
    if (probe.isBox) return std::make_unique<btBoxShape>(ToLibrary(probe.size));
    return std::make_unique<btSphereShape>(probe.size.x);
}

/// Calls `meet(hit, point)` for what a moving shape runs into; it gives back the shortest share so far.
template <class Meet>
void CastProbe(btDiscreteDynamicsWorld& world, const Physics::Probe& probe, const Vector3& way, Meet meet) {
    struct Callback final : btCollisionWorld::ConvexResultCallback {
        explicit Callback(Meet& meet) : meet(meet) {}
        btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool isInWorld) override {
            // Giving back the present limit leaves the search as it was, so the things behind are
            // still found.
            if (result.m_hitFraction <= 0) return m_closestHitFraction;  // it starts in there
            const btCollisionObject& object = *result.m_hitCollisionObject;
            // For a compound shape the library puts the number of the child here; it tells which
            // of the object's colliders was met. Without this information 0 is passed.
            const int child = result.m_localShapeInfo ? result.m_localShapeInfo->m_triangleIndex : 0;
            const btVector3 normal =
                isInWorld ? result.m_hitNormalLocal : object.getWorldTransform().getBasis() * result.m_hitNormalLocal;
            return m_closestHitFraction =
                       meet(CastHit{Simulation::ActorOf(object, child), normal, result.m_hitFraction},
                            FromLibrary(result.m_hitPointLocal));
        }
        Meet& meet;
    } callback(meet);
    const auto shape = ShapeOf(probe);
    // Both ends have the same rotation, so the probe slides without turning.
    const btTransform from = ToLibrary(probe.centre, probe.rotation),
                      to = ToLibrary(probe.centre + way, probe.rotation);
    world.convexSweepTest(shape.get(), from, to, callback);
}

/// Calls `meet(actor)` for everything that overlaps the probe, a collider maybe several times.
template <class Meet>
void TestProbe(btDiscreteDynamicsWorld& world, const Physics::Probe& probe, Meet meet) {
    struct Callback final : btCollisionWorld::ContactResultCallback {
        Callback(Meet& meet, const btCollisionObject& probe) : meet(meet), probe(probe) {}
        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int,
                                 const btCollisionObjectWrapper* b, int, int) override {
            // The library may hand over the two in either order, so the probe is looked for by
            // address.
            const btCollisionObjectWrapper& other = a->getCollisionObject() == &probe ? *b : *a;
            // Points with a positive distance are merely near, not overlapping.
            if (point.getDistance() <= 0) meet(*Simulation::ActorOf(other));
            return 0;
        }
        Meet& meet;
        const btCollisionObject& probe;
    };
    const auto shape = ShapeOf(probe);
    btCollisionObject object;
    object.setCollisionShape(shape.get());
    object.setWorldTransform(ToLibrary(probe.centre, probe.rotation));
    Callback callback(meet, object);
    world.contactTest(&object, callback);
}

}  // namespace

std::optional<Hit> Physics::Ray(const Vector3& origin, const Vector3& direction, float length, LayerMask mask,
                                Triggers triggers) {
    const Vector3 unit = Normalized(direction);
    // A direction without length leads nowhere, and a length of zero or less finds nothing.
    if (unit == Vector3::Zero || length <= 0) return {};
    btDiscreteDynamicsWorld& world = Simulation::The().WorldForQuery();
    const float reach = LengthInside(world, origin, length);
    const CastHit hit = NearestHit(world, ToLibrary(origin), ToLibrary(origin + unit * reach), Filter{mask, triggers});
    if (!hit.actor) return {};
    // The share counts along the shortened way, so it is multiplied by reach and not by length:
    // 0.25 of a reach of 40 is 10.
    const float distance = hit.share * reach;
    return MakeHit(hit, origin + unit * distance, distance);
}

std::optional<Hit> Physics::Line(const Vector3& from, const Vector3& to, LayerMask mask, Triggers triggers) {
    // Two equal points give a zero direction and thus no hit.
    return Ray(from, to - from, Distance(from, to), mask, triggers);
}

std::vector<Hit> Physics::RayAll(const Vector3& origin, const Vector3& direction, float length, LayerMask mask,
                                 Triggers triggers) {
    std::vector<Hit> hits;
    const Vector3 unit = Normalized(direction);
    if (unit == Vector3::Zero || length <= 0) return hits;
    btDiscreteDynamicsWorld& world = Simulation::The().WorldForQuery();
    const float reach = LengthInside(world, origin, length);
    const Filter filter{mask, triggers};
    auto meet = [&](const CastHit& hit) {
        const float distance = hit.share * reach;
        if (filter(*hit.actor)) hits.push_back(MakeHit(hit, origin + unit * distance, distance));
        // Never shortens the ray, so that the colliders behind are reported too. One collider may
        // come several times, which KeepNearest settles.
        return 1.0f;
    };
    RayCast(world, ToLibrary(origin), ToLibrary(origin + unit * reach), meet);
    KeepNearest(hits);
    return hits;
}

std::optional<Hit> Physics::Sweep(const Probe& probe, const Vector3& direction, float length, LayerMask mask,
                                  Triggers triggers) {
    const Vector3 unit = Normalized(direction);
    if (unit == Vector3::Zero || length <= 0) return {};
    btDiscreteDynamicsWorld& world = Simulation::The().WorldForQuery();
    const float reach = LengthInside(world, probe.centre, length);
    const Filter filter{mask, triggers};
    std::optional<Hit> nearest;
    float share = 1;
    CastProbe(world, probe, unit * reach, [&](const CastHit& hit, const Vector3& point) {
        // A refused hit leaves the share alone. Otherwise a collider that the filter rules out
        // would hide an accepted one behind it.
        if (hit.share < share && filter(*hit.actor)) {
            share = hit.share;
            nearest = MakeHit(hit, point, share * reach);
        }
        return share;
    });
    return nearest;
}

std::vector<Hit> Physics::SweepAll(const Probe& probe, const Vector3& direction, float length, LayerMask mask,
                                   Triggers triggers) {
    std::vector<Hit> hits;
    const Vector3 unit = Normalized(direction);
    if (unit == Vector3::Zero) return hits;
    btDiscreteDynamicsWorld& world = Simulation::The().WorldForQuery();
    const Filter filter{mask, triggers};
    // CastProbe passes over what the probe starts in, so those colliders are gathered here. Their
    // hits have no real surface point: they get the probe's centre, a normal against the motion
    // and distance 0. This part also runs when length is zero or less.
    TestProbe(world, probe, [&](ColliderActor& actor) {
        if (filter(actor)) hits.push_back(MakeHit({&actor, ToLibrary(-unit), 0}, probe.centre, 0));
    });
    if (length > 0) {
        const float reach = LengthInside(world, probe.centre, length);
        CastProbe(world, probe, unit * reach, [&](const CastHit& hit, const Vector3& point) {
            if (filter(*hit.actor)) hits.push_back(MakeHit(hit, point, hit.share * reach));
            return 1.0f;
        });
    }
    // A collider found by both tests keeps its entry with distance 0.
    KeepNearest(hits);
    return hits;
}

void Physics::Overlap(const Probe& probe, std::vector<Collider*>& found, LayerMask mask, Triggers triggers) {
    found.clear();
    const Filter filter{mask, triggers};
    TestProbe(Simulation::The().WorldForQuery(), probe, [&](const ColliderActor& actor) {
        // One collider can report several contact points but is listed once.
        if (filter(actor) && std::ranges::find(found, &actor.collider) == found.end()) found.push_back(&actor.collider);
    });
}

std::vector<Collider*> Physics::Overlap(const Probe& probe, LayerMask mask, Triggers triggers) {
    std::vector<Collider*> found;
    Overlap(probe, found, mask, triggers);
    return found;
}

bool Physics::Touches(const Probe& probe, LayerMask mask, Triggers triggers) {
    return !Overlap(probe, mask, triggers).empty();
}

std::optional<Physics::Way> Physics::Penetration(const Collider& a, const Collider& b) {
    struct Side {
        explicit Side(const Collider& collider) {
            const SceneObject& host = *collider.Host();
            const ColliderForm form = collider.Form();
            shape = MakeShape(form, host.WorldScale());
            object.setCollisionShape(shape.get());
            object.setWorldTransform(ToLibrary(host.PointToWorld(form.centre), Normalized(host.Rotation())));
        }
        std::unique_ptr<btCollisionShape> shape;
        btCollisionObject object;
    } sideA(a), sideB(b);
    // A collider for which no shape can be made overlaps nothing.
    if (!sideA.shape || !sideB.shape) return {};

    struct Deepest final : btCollisionWorld::ContactResultCallback {
        explicit Deepest(const btCollisionObject& a) : a(a) {}
        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* first, int, int,
                                 const btCollisionObjectWrapper*, int, int) override {
            // Keeps the deepest point only. Distances of -0.1, -0.3 and 0.05 end with 0.3, and
            // shapes that barely touch, at 0, leave the start value and give no way.
            if (-point.getDistance() <= way.distance) return 0;
            // The library's normal points from its second object toward its first. When a comes
            // second it is turned round, so that the way always moves a out of b.
            const float side = first->getCollisionObject() == &a ? 1 : -1;
            way = {FromLibrary(point.m_normalWorldOnB) * side, -point.getDistance()};
            return 0;
        }
        const btCollisionObject& a;
        Way way{{}, 0};
    } deepest(sideA.object);
    // Both poses come straight from the scene objects, so the world needn't be brought up to date
    // as for the other queries. Neither layers nor the trigger flag matter here.
    Simulation::The().World().contactPairTest(&sideA.object, &sideB.object, deepest);
    return deepest.way.distance > 0 ? std::optional(deepest.way) : std::nullopt;
}

void Physics::Step() {
    Simulation::The().Step();
}
void Physics::TellEvents() {
    Simulation::The().TellEvents();
}

static void ShowBetweenSteps() {
    if (Physics::showsBetweenSteps) Simulation::The().ShowBetweenSteps();
}
/// Runs before the components' calls of the step, which see the simulated poses.
static void BeforeStepCalls() {
    Simulation::The().ShowAsSimulated();
}

// The step and its events hang on separate phases, so the handlers of contacts and triggers run
// outside Physics::Step.
PHASE_HOOK(Phase::StepCalls, BeforeStepCalls);
PHASE_HOOK(Phase::Pointer, ShowBetweenSteps);
PHASE_HOOK(Phase::Simulate3D, Physics::Step);
PHASE_HOOK(Phase::StepEvents, Physics::TellEvents);

}  // namespace engine
