/*
 * Keeps the library's objects in step with the colliders of the scene. Update finds the body a
 * collider belongs to, works out form and placement, compares them with what the actor holds, and
 * then does nothing, moves the shape or builds it anew. A shape ends up either as a part of its
 * body's compound or in a rigid object of the collider's own. Changes to a body's parts are only
 * requested through MustAssemble, and shapes it may still refer to wait in its retired list.
 */
#include "engine/physics/Simulation.h"
#include "engine/physics/Shapes.h"

namespace engine {

// Without a body the result is in world space, with one it is in the body's frame, stretch
// included. The host must be the body's object or lie below it, or the walk upwards would run past
// the root.
Placement Simulation::PlacementOf(const Collider& collider, const BodyActor* body, const Vector3& centre) {
    const SceneObject& host = *collider.Host();
    if (!body) return {host.PointToWorld(centre), Normalized(host.Rotation()), host.WorldScale()};
    // The local values in between give the same numbers as long as nobody writes them, however the body moves.
    Vector3 position = centre;
    Matrix3 linear;
    Quaternion rotation;
    for (const SceneObject* object = &host; object != body->body.Host(); object = object->Parent()) {
        const Matrix3 own = Matrix3::Rotation(object->LocalRotation()) * Matrix3::Scale(object->LocalScale());
        // Goes one level up: centre (0.5, 0, 0) on an object with scale 2 at (1, 0, 0) becomes (2,
        // 0, 0).
        position = own * position + object->LocalPosition();
        linear = own * linear;
        rotation = object->LocalRotation() * rotation;
    }
    rotation = Normalized(rotation);
    // Taking the rotation out leaves the scale along the shape's own axes; skew lies off the
    // diagonal and is dropped. A child turned 90 degrees about z under a stretch of (2, 1, 1) gets
    // scale (1, 2, 1).
    return {body->stretch * position, rotation,
            (Matrix3::Rotation(rotation).Transposed() * body->stretch * linear).Diagonal()};
}

// Settles which body the collider belongs to and whether it has to listen to its object's moves. A
// controller is not joined to a body here. The search upwards runs only on request, without a
// body, or when the host has left the old body's branch.
void Simulation::Attach(ColliderActor& actor) {
    const SceneObject& host = *actor.collider.Host();
    if (actor.isController) {
        actor.mustAttach = false;
    } else if (actor.mustAttach || !actor.body || !host.IsBelow(actor.body->body.Host())) {
        actor.mustAttach = false;
        Body* nearest = actor.collider.AttachedBody();
        BodyActor* body = nearest ? Join(*nearest) : nullptr;
        if (body != actor.body) {
            // Has to come before the new body is stored, because it takes the actor out of the
            // lists of the old one.
            Detach(actor);
            actor.body = body;
            if (body) {
                body->colliders.push_back(&actor);
                body->mustWeigh = true;
                MustAssemble(*body);
            }
        }
    }
    // One on the body's own object moves only with the body.
    const bool mustFollow = !actor.body || actor.body->body.Host() != &host;
    // Acts only on a change, so that one actor is not registered twice.
    if (mustFollow != actor.isFollowing) {
        actor.isFollowing = mustFollow;
        if (mustFollow)
            actor.collider.Host()->Follow(actor);
        else
            actor.collider.Host()->Unfollow(actor);
    }
}

void Simulation::Detach(ColliderActor& actor) {
    DropOwn(actor);
    if (!actor.body) return;
    std::erase(actor.body->colliders, &actor);
    actor.body->mustWeigh = true;
    if (actor.shape) {
        std::erase(actor.body->parts, &actor);
        // The compound holds bare pointers to its children, so the shape must outlive this call.
        // The actor is left without one, which makes the next Update build it again.
        actor.body->retired.push_back(std::move(actor.shape));
    }
    MustAssemble(*actor.body);
    actor.body = nullptr;
    actor.mustAttach = true;
}

// The library's triangle meshes are not meant for moving bodies, so a dynamic collider or a
// trigger gets the hull instead. Update compares this result with the stored form, so a body that
// turns dynamic has its mesh replaced.
ColliderForm Simulation::FormOf(const ColliderActor& actor) {
    ColliderForm form = actor.collider.Form();
    const bool mustBeConvex = actor.collider.isTrigger || actor.IsDynamic();
    if (form.kind == ColliderForm::Kind::Mesh && mustBeConvex) form.kind = ColliderForm::Kind::Hull;
    return form;
}

void Simulation::Update(ColliderActor& actor) {
    Collider& collider = actor.collider;
    if (!collider.IsOn()) return Leave(collider);  // switched off before it was ever enabled
    Attach(actor);

    const bool isTrigger = collider.isTrigger && !actor.isController;
    const ColliderForm form = FormOf(actor);
    Placement placement = PlacementOf(collider, actor.body, form.centre);
    // A controller stays upright however its object is turned.
    if (actor.isController) placement.rotation = {};

    // Read before the shape is replaced, since the old state decides what must be retired and
    // reassembled.
    const bool hadShape = actor.shape != nullptr, wasPart = actor.IsPart();
    const bool isReshaped = !hadShape || form != actor.form || placement.scale != actor.placement.scale;
    const bool isMoved = !IsExactly(placement, actor.placement);
    const bool isOther = isTrigger != actor.isTrigger;
    if (!isReshaped && !isMoved && !isOther) return;
    // Stored before anything is built, because MovePart, MakeOwn and PlaceOwn read these from the
    // actor.
    actor.form = form;
    actor.placement = placement;
    actor.isTrigger = isTrigger;

    if (isReshaped || isOther) {
        // The object leaves the world before the shape it points to is replaced. A part's shape is
        // retired instead, as the compound still refers to it.
        DropOwn(actor);
        if (wasPart && actor.shape) actor.body->retired.push_back(std::move(actor.shape));
        actor.shape = MakeShape(form, placement.scale);
        if (actor.shape) actor.shape->setUserPointer(&actor);
    }
    // A mere move is tried in place first; if that fails, the body is assembled again or the own
    // object is placed.
    if (!isReshaped && !isOther && MovePart(actor)) return;
    if (wasPart || actor.IsPart()) MustAssemble(*actor.body);
    if (actor.IsPart() || !actor.shape) return;
    if (actor.own)
        PlaceOwn(actor, false);
    else
        MakeOwn(actor);
}

/// A frame that turns below its body carries the shapes along without an end to their contacts.
bool Simulation::MovePart(ColliderActor& actor) {
    // False means that nothing was touched. While an assembly is pending, the list of parts may no
    // longer match the compound's children.
    if (!actor.IsPart() || actor.body->mustAssemble) return false;
    BodyActor& body = *actor.body;
    if (body.rigid.getCollisionShape() != &body.compound) return false;
    const auto part = std::ranges::find(body.parts, &actor);
    if (part == body.parts.end()) return false;
    // Children lie relative to the centre of mass: a part at height 3 in a body with its centre at
    // height 1 goes to 2. The index in parts is also the child's index, so both must keep one
    // order.
    const btTransform place = ToLibrary(actor.placement.position - body.centre, actor.placement.rotation);
    body.compound.updateChildTransform(int(part - body.parts.begin()), place);
    NoteMove(body.rigid);
    body.rigid.activate();
    world.updateSingleAabb(&body.rigid);
    return true;
}

// Mass 0 makes an object that forces can't move. Flags, surface and place are set before it joins
// the world, which sorts objects by their flags and takes their bounds on entry. The group and
// mask of -1 shut nothing out.
void Simulation::MakeOwn(ColliderActor& actor) {
    btRigidBody::btRigidBodyConstructionInfo info(0, nullptr, actor.shape.get());
    actor.own = std::make_unique<btRigidBody>(info);
    btRigidBody& own = *actor.own;
    own.setUserPointer(&actor);
    int flags = actor.IsCarried() ? btCollisionObject::CF_KINEMATIC_OBJECT : btCollisionObject::CF_STATIC_OBJECT;
    if (actor.isTrigger) {
        flags |= btCollisionObject::CF_NO_CONTACT_RESPONSE;
        own.forceActivationState(DISABLE_DEACTIVATION);  // so that it notices sleepers
    }
    // Lets contacts pass through the library's contact callback, where inner edges can be handled.
    if (actor.form.kind == ColliderForm::Kind::Mesh) flags |= btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
    own.setCollisionFlags(flags);
    TakeSurface(actor);
    PlaceOwn(actor, false);
    world.addRigidBody(&own, -1, -1);
}

void Simulation::DropOwn(ColliderActor& actor) {
    if (!actor.own) return;
    // Must precede the removal, because the search uses the object's bounds in the broadphase.
    // Sleepers that rested on it would otherwise hang in the air.
    if (!actor.isTrigger) WakeAround(*actor.own);
    world.removeRigidBody(actor.own.get());
    actor.own = nullptr;
}

// With isPush the interpolation transform stays at the old place, and the library derives a
// kinematic object's velocity from the difference. Otherwise the object jumps without speed.
void Simulation::PlaceOwn(ColliderActor& actor, bool isPush) {
    btRigidBody& own = *actor.own;
    btTransform transform = ToLibrary(actor.placement.position, actor.placement.rotation);
    if (actor.body) transform = actor.body->Frame() * transform;
    const bool isInWorld = own.getBroadphaseHandle() != nullptr;
    // Wakes those at the old place, who may lose their support; the call at the end wakes those at
    // the new one, after the bounds were renewed.
    if (isInWorld && !actor.isTrigger && !actor.body) WakeAround(own);
    own.setWorldTransform(transform);
    NoteMove(own);
    if (!isPush) own.setInterpolationWorldTransform(transform);
    if (!isInWorld) return;
    // The library ignores a plain activation of a kinematic object, so a carried one is forced.
    own.activate(actor.IsCarried());
    world.updateSingleAabb(&own);
    if (!actor.isTrigger && !actor.body) WakeAround(own);
}

void Simulation::TakeSurface(ColliderActor& actor) {
    const PhysicsMaterial* material = actor.collider.material;
    actor.friction = material ? material->friction : PlainFriction;
    actor.bounciness = material ? material->bounciness : 0;
    btRigidBody* object = actor.Object();
    if (!object) return;
    object->setFriction(actor.friction);
    object->setRestitution(actor.bounciness);
    // An own object has a single surface. Leaving here also keeps the callback flag that MakeOwn
    // set for a mesh.
    if (actor.own) return;
    // Unequal parts of one body are told apart contact by contact.
    const auto& parts = actor.body->parts;
    const bool isMixed = std::ranges::any_of(parts, [&](const ColliderActor* part) {
        return part->friction != actor.friction || part->bounciness != actor.bounciness;
    });
    const int flags = object->getCollisionFlags() & ~btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
    object->setCollisionFlags(isMixed ? flags | btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK : flags);
}

// The library drops the proxy and makes a new one, so that pairs are filtered afresh. An object
// without a proxy is not in the world yet.
void Simulation::RefreshPairs(ColliderActor& actor) {
    if (btRigidBody* object = actor.Object(); object && object->getBroadphaseHandle())
        world.refreshBroadphaseProxy(object);
}

// Wakes bodies whose bounds overlap the object's stored bounds, touching or not. Without a proxy
// it does nothing.
void Simulation::WakeAround(const btCollisionObject& object) {
    struct Wake final : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            auto& found = *static_cast<btCollisionObject*>(proxy->m_clientObject);
            if (found.getUserIndex() == IsBody) found.activate();
            return true;
        }
    } wake;
    const btBroadphaseProxy* proxy = object.getBroadphaseHandle();
    if (proxy) broadphase.aabbTest(proxy->m_aabbMin, proxy->m_aabbMax, wake);
}

}  // namespace engine
