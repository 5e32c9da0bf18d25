/*
 * Brings the library's bodies in line with what code did to the scene. Moved bodies and changed
 * colliders wait in lists, which Settle empties round by round, bodies first, since a body whose
 * stretch changed lists its colliders. Mass and compound shapes come last, when the lists have run
 * empty, so that a body is put together once and not after each change. A query goes through the
 * same work before it reads the world.
 */
#include "engine/physics/Simulation.h"
#include "engine/physics/Shapes.h"

namespace engine {

void Simulation::Settle() {
    JoinNewcomers();
    Transform::TellFollowers();
    while (!listedBodies.empty() || !listedColliders.empty()) {
        // The lists are swapped out before the loop, and isListed is cleared before the work, so
        // that an actor listed meanwhile goes into the other vector and comes up in the next
        // round.
        std::swap(listedBodies, settlingBodies);
        for (BodyActor* actor : settlingBodies) {
            actor->isListed = false;
            TakePose(*actor);
        }
        settlingBodies.clear();
        std::swap(listedColliders, settlingColliders);
        for (ColliderActor* actor : settlingColliders) {
            actor->isListed = false;
            Update(*actor);
        }
        settlingColliders.clear();
    }
    for (BodyActor* actor : assembling) {
        // Weighing goes first: a new centre of mass sets mustAssemble, which the next line then
        // sees. isAssembling stays true until both are done, so that MustAssemble does not push
        // into the vector being walked.
        if (actor->mustWeigh) Weigh(*actor);
        if (actor->mustAssemble) Assemble(*actor);
        actor->isAssembling = false;
    }
    assembling.clear();
}

btDiscreteDynamicsWorld& Simulation::WorldForQuery() {
    Settle();
    if (std::exchange(boundsAreOld, false)) world.updateAabbs();
    return world;
}

// Bodies

void Simulation::TakePose(BodyActor& actor) {
    const SceneObject& host = *actor.body.Host();
    if (host.Parent() || !IsExactly(host.LocalScale(), actor.ownScale)) {
        actor.ownScale = host.LocalScale();
        // Undoing the rotation leaves only scale and shear: an object turned by 90 degrees and
        // scaled by (2, 1, 1) gives the same matrix as one that is not turned.
        const Matrix3 stretch = Matrix3::Rotation(host.Rotation()).Transposed() * host.LinearToWorld();
        const auto differ = [](const Vector3& a, const Vector3& b) {
            return (a - b).SquaredLength() > 1e-9f * b.SquaredLength();
        };
        if (differ(stretch.x, actor.stretch.x) || differ(stretch.y, actor.stretch.y) ||
            differ(stretch.z, actor.stretch.z)) {
            actor.stretch = stretch;
            for (ColliderActor* collider : actor.colliders) List(*collider);
        }
    }
    if (!IsMovedByCode(actor)) return;
    actor.position = host.Position();
    actor.rotation = host.Rotation();
    Place(actor, actor.TransformOf(actor.position, Normalized(actor.rotation)), false);
}

bool Simulation::IsMovedByCode(const BodyActor& actor) {
    const SceneObject& host = *actor.body.Host();
    return !IsExactly(host.Position(), actor.position) || !IsExactly(host.Rotation(), actor.rotation);
}

void Simulation::Place(BodyActor& actor, const btTransform& transform, bool isPush) {
    actor.rigid.setWorldTransform(transform);
    NoteMove(actor.rigid);
    // A push leaves the old interpolation transform in place, and the library works out a
    // kinematic body's velocity from the difference, so that it shoves what it meets. Any other
    // placing is a jump, and transformBefore goes along so that nothing is shown halfway.
    if (!isPush) {
        actor.rigid.setInterpolationWorldTransform(transform);
        actor.transformBefore = transform;
    }
    actor.rigid.updateInertiaTensor();
    actor.rigid.activate(true);
    world.updateSingleAabb(&actor.rigid);
    CarryAlong(actor, isPush);
}

void Simulation::CarryAlong(BodyActor& actor, bool isPush) {
    for (ColliderActor* collider : actor.colliders)
        if (collider->own) PlaceOwn(*collider, isPush);
}

void Simulation::MoveCentre(BodyActor& actor, const Vector3& centre) {
    // Read before the centre changes: the object must stay where it is while the library's
    // transform, which is that of the centre, shifts. For an unturned object at the origin, a
    // centre of (0, 1, 0) puts the transform there, and Frame still gives the origin.
    const btTransform frame = actor.Frame();
    actor.centre = centre;
    const btTransform transform(frame.getBasis(), frame * ToLibrary(centre));
    actor.rigid.setWorldTransform(transform);
    actor.rigid.setInterpolationWorldTransform(transform);
    MustAssemble(actor);
}

void Simulation::Weigh(BodyActor& actor) {
    actor.mustWeigh = false;
    // Off or on, solid or not: all its colliders count, so that switching them changes nothing.
    std::vector<Collider*> all = actor.body.Host()->AllBelow<Collider>(Inactive::Include);
    std::erase_if(all, [&](Collider* collider) { return collider->AttachedBody() != &actor.body; });
    std::vector<uint32_t> ids;
    for (const Collider* collider : all) ids.push_back(collider->Id());
    // An empty list goes on even when it equals the last one, to get the default box below.
    if (ids == actor.weighed && !ids.empty()) return;
    actor.weighed = ids;

    struct Share {
        float volume;
        Vector3 centre, inertia;
    };
    std::vector<Share> shares;
    float volume = 0;
    Vector3 centre;
    for (const Collider* collider : all) {
        const ColliderForm form = collider->Form();
        const Placement placement = PlacementOf(*collider, &actor, form.centre);
        const MassOfForm mass = MeasureMass(form, placement.scale);
        const Matrix3 turn = Matrix3::Rotation(placement.rotation);
        // The squared axes weigh the form's moments into the body's directions; a quarter turn
        // about z swaps x and y. Only the diagonal is kept.
        const Vector3 inertia =
            turn.x * turn.x * mass.inertia.x + turn.y * turn.y * mass.inertia.y + turn.z * turn.z * mass.inertia.z;
        shares.push_back({mass.volume, placement.position + turn * mass.centre, inertia});
        volume += mass.volume;
        centre += shares.back().centre * mass.volume;
    }
    if (volume > 0) {
        // Volumes count as masses of equal density: 1 and 3 with centres at x = 0 and x = 4
        // balance at 12 / 4 = 3.
        actor.automaticCentre = centre / volume;
        Vector3 inertia;
        for (const Share& share : shares) {
            const Vector3 d = share.centre - actor.automaticCentre, square = d * d;
            // Parallel axis theorem: a volume of 1 that lies 2 m off along y adds 4 to x and z and
            // nothing to y.
            inertia +=
                share.inertia + Vector3(square.y + square.z, square.x + square.z, square.x + square.y) * share.volume;
        }
        actor.inertia = inertia / volume;
    } else {
        actor.automaticCentre = {};
        actor.inertia = Vector3::One / 6;  // a box of 1 m
    }
    TellMass(actor);
    const Vector3 used = actor.body.centreOfMass.value_or(actor.automaticCentre);
    if (!IsExactly(used, actor.centre)) MoveCentre(actor, used);
}

void Simulation::TellMass(BodyActor& actor) {
    // Mass 0 would make the body static for the library. actor.mass keeps the field as it is, else
    // TakeFields would see a difference in each step.
    const float mass = std::fmax(actor.body.mass, 1e-5f);
    actor.mass = actor.body.mass;
    if (actor.isKinematic) {
        actor.rigid.setMassProps(0, {0, 0, 0});
        actor.rigid.setCollisionFlags((actor.rigid.getCollisionFlags() & ~btCollisionObject::CF_STATIC_OBJECT) |
                                      btCollisionObject::CF_KINEMATIC_OBJECT);
    } else {
        actor.rigid.setCollisionFlags(actor.rigid.getCollisionFlags() & ~btCollisionObject::CF_KINEMATIC_OBJECT);
        actor.rigid.setMassProps(mass, ToLibrary(actor.inertia * mass));
    }
    actor.rigid.updateInertiaTensor();
}

void Simulation::Assemble(BodyActor& actor) {
    actor.mustAssemble = false;
    actor.parts.clear();
    for (ColliderActor* collider : actor.colliders)
        if (collider->IsPart() && collider->shape) actor.parts.push_back(collider);
    std::ranges::sort(actor.parts, {}, [](ColliderActor* part) { return part->collider.Id(); });

    while (actor.compound.getNumChildShapes() > 0) actor.compound.removeChildShapeByIndex(0);
    btCollisionShape* shape = &actor.compound;
    const bool isOneAtCentre = actor.parts.size() == 1 && actor.parts[0]->placement.rotation == Quaternion::Identity &&
                               actor.parts[0]->placement.position == actor.centre;
    if (isOneAtCentre) {
        shape = actor.parts[0]->shape.get();
    } else {
        for (ColliderActor* part : actor.parts)
            actor.compound.addChildShape(ToLibrary(part->placement.position - actor.centre, part->placement.rotation),
                                         part->shape.get());
    }
    actor.rigid.setCollisionShape(shape);
    // Not before here: until the compound was emptied and the rigid body got its new shape, both
    // could still point to these.
    actor.retired.clear();
    Measure(actor);
    for (ColliderActor* part : actor.parts) TakeSurface(*part);
    // PairRules answers from the parts and is asked only when bounds begin to overlap, so new
    // parts need their pairs found afresh.
    world.refreshBroadphaseProxy(&actor.rigid);
    actor.rigid.activate(true);
}

void Simulation::Measure(BodyActor& actor) {
    std::optional<Bounds> all;
    for (const ColliderActor* collider : actor.colliders) {
        if (!collider->shape) continue;
        const Placement& placement = collider->placement;
        const Bounds bounds = BoundsOf(*collider->shape, ToLibrary(placement.position, placement.rotation));
        if (all)
            all->Include(bounds);
        else
            all = bounds;
    }
    actor.size = all ? Smallest(all->Size()) : 1;
    actor.middle = all ? all->center : Vector3();
}

}  // namespace engine
