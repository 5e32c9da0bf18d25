/*
 * Ties colliders to the simulation and answers questions about their shape. Enabling joins and
 * disabling leaves, while a change of the ignored pairs refreshes the simulation only if both
 * colliders take part. WorldBounds and Nearest build a temporary Bullet shape from Form() and the
 * object's pose, so they work without an actor. Each kind of collider supplies only its Form().
 */
#include "engine/physics/Collider.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include "engine/physics/Shapes.h"
#include "engine/physics/Simulation.h"
#include "engine/render/Mesh.h"

namespace engine {

Collider::Collider() {
    Simulation::Announce(*this);
}
Collider::~Collider() {
    if (actor) Simulation::The().Leave(*this);  // joined, but never enabled
}

// A collider that is switched off counts for its body's mass all the same.
void Collider::OnCreate() {
    if (Body* body = AttachedBody(); body && body->Actor()) body->Actor()->mustWeigh = true;
}
void Collider::OnEnable() {
    Simulation::The().Join(*this);
}
void Collider::OnDisable() {
    Simulation::The().Leave(*this);
}

Body* Collider::AttachedBody() const {
    return Host()->Above<Body>();
}

/// The shape as it stands in the world, also for a collider that takes no part.
static std::unique_ptr<btCollisionShape> ShapeInWorld(const Collider& collider, btTransform& transform) {
    const SceneObject& host = *collider.Host();
    const ColliderForm form = collider.Form();
    transform = ToLibrary(host.PointToWorld(form.centre), Normalized(host.Rotation()));
    return MakeShape(form, host.WorldScale());
}

Bounds Collider::WorldBounds() const {
    btTransform transform;
    const auto shape = ShapeInWorld(*this, transform);
    if (!shape) return {Host()->Position(), {}};
    return BoundsOf(*shape, transform);
}

static Vector3 NearestOn(const btConvexShape& shape, const btTransform& transform, const Vector3& point) {
    if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE) {
        const btVector3 half = static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin();
        const btVector3 local = transform.invXform(ToLibrary(point));
        btVector3 nearest = local;
        nearest.setMax(-half);
        nearest.setMin(half);
        // The point is clamped in the box's own frame: with half edges of 1, (3, 0.5, 0) becomes
        // (1, 0.5, 0). An inside point is unchanged by that and is returned as given, free of
        // rounding from the way there and back.
        return nearest == local ? point : FromLibrary(transform * nearest);
    }
    // The search leaves out the round skin around the shape.
    const btSphereShape spot(0);
    btGjkEpaSolver2::sResults found;
    const btTransform at = ToLibrary(point, Quaternion::Identity);
    // No distance is found when the point lies within the core of the shape, so it counts as
    // inside.
    if (!btGjkEpaSolver2::Distance(&shape, transform, &spot, at, {1, 0, 0}, found)) return point;
    const btVector3 way = ToLibrary(point) - found.witnesses[0];
    const btScalar length = way.length();
    // The skin is added back by going from the core towards the point. A sphere of radius 0.5 has
    // its centre as core and 0.5 as margin, so a point 2 m away gives one 0.5 m from the centre.
    // The length test also avoids dividing by zero.
    return length <= shape.getMargin() ? point : FromLibrary(found.witnesses[0] + way * (shape.getMargin() / length));
}

Vector3 Collider::Nearest(const Vector3& point) const {
    btTransform transform;
    const auto shape = ShapeInWorld(*this, transform);
    if (!shape) return Host()->Position();
    // The distance search and the cast below it both need a convex shape.
    if (!shape->isConvex()) return WorldBounds().Nearest(point);
    return NearestOn(static_cast<btConvexShape&>(*shape), transform, point);
}

void Collider::IgnorePair(Collider* a, Collider* b, bool on) {
    // Leaving when the pair is already in the wanted state keeps an id from being listed twice.
    if (!a || !b || a == b || PairIgnored(*a, *b) == on) return;
    for (auto [one, other] : {std::pair(a, b), std::pair(b, a)}) {
        if (on)
            one->ignored.push_back(other->Id());
        else
            std::erase(one->ignored, other->Id());
    }
    if (a->actor && b->actor) Simulation::The().RefreshPairs(*a->actor);
}

bool Collider::PairIgnored(const Collider& a, const Collider& b) {
    // Both colliders list the pair, so searching the shorter list is enough: with 1 and 50
    // entries, one id is compared.
    const Collider &few = a.ignored.size() < b.ignored.size() ? a : b, &many = &few == &a ? b : a;
    return !few.ignored.empty() && std::ranges::find(few.ignored, many.Id()) != few.ignored.end();
}

ColliderForm BoxCollider::Form() const {
    return {ColliderForm::Kind::Box, centre, size};
}
ColliderForm SphereCollider::Form() const {
    return {ColliderForm::Kind::Sphere, centre, {radius, 0, 0}};
}
ColliderForm CapsuleCollider::Form() const {
    // An axis out of range is pulled to the nearest valid one, so 5 is taken as 2.
    return {ColliderForm::Kind::Capsule, centre, {radius, height, float(Clamp(axis, 0, 2))}};
}

ColliderForm MeshCollider::Form() const {
    const engine::Mesh* used = mesh;
    ColliderForm form{convex ? ColliderForm::Kind::Hull : ColliderForm::Kind::Mesh};
    // The id and version let a comparison of forms notice a mesh that was edited in place, where
    // the pointer alone would look the same.
    if (used) form.mesh = used, form.meshId = used->Id(), form.meshVersion = used->Version();
    return form;
}

bool MeshCollider::TryMakeConvex() {
    // `convex` is set only after this test, so a flat set of points leaves the collider unchanged.
    if (!mesh || !SpanVolume(mesh->vertices)) return false;
    return convex = true;
}

}  // namespace engine

DESCRIBE(engine::PhysicsMaterial, engine::Asset) {
    FIELDS(friction, bounciness);
}

DESCRIBE(engine::Collider, engine::Component) {
    FIELD(isTrigger).As("trigger");
    FIELD(material);
}
DESCRIBE(engine::BoxCollider, engine::Collider) {
    FIELD(centre).As("center");
    FIELDS(size);
    FORMERLY("BoxShape");
}
DESCRIBE(engine::SphereCollider, engine::Collider) {
    FIELD(centre).As("center");
    FIELDS(radius);
    FORMERLY("SphereShape");
}
DESCRIBE(engine::CapsuleCollider, engine::Collider) {
    FIELD(centre).As("center");
    FIELDS(radius, height, axis);
    FORMERLY("CapsuleShape");
}
DESCRIBE(engine::MeshCollider, engine::Collider) {
    FIELDS(mesh, convex);
    FORMERLY("MeshShape");
}
