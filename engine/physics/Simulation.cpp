/*
 * Makes and takes apart what stands for bodies and colliders in the library's world, and decides
 * which of them can meet. Join creates the actor, while shapes wait for a later Settle; Leave has
 * to clear the lists that point to an actor before it is freed. Pairs are filtered twice, first as
 * whole objects and then as single shapes, both times through CanMeet. For those that touch, the
 * contact hooks work out friction, bounciness and the normals on meshes.
 */
#include "engine/physics/Simulation.h"

#include <BulletCollision/CollisionDispatch/btCollisionObjectWrapper.h>
#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

#include "engine/core/World.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Joints.h"
#include "engine/physics/Wheel.h"

namespace engine {

namespace {

Simulation* simulation = nullptr;
std::vector<Ref<Collider>> newcomers;

void EndSimulation() {
    delete std::exchange(simulation, nullptr);
    newcomers.clear();
}
RESTART_HOOK(RestartStage::Queues, EndSimulation);

ColliderActor* ActorOf(const btCollisionShape& shape) {
    return static_cast<ColliderActor*>(shape.getUserPointer());
}

/// Asked once for each pair of objects whose bounds begin to overlap.
struct PairRules final : btOverlapFilterCallback {
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
        // One possible pair of parts is enough to let the objects meet; CanShapesMeet then sorts
        // out the others. A body without parts meets nothing.
        for (const ColliderActor* one : PartsOf(*a))
            for (const ColliderActor* other : PartsOf(*b))
                if (Simulation::CanMeet(*one, *other)) return true;
        return false;
    }
    static std::span<ColliderActor* const> PartsOf(const btBroadphaseProxy& proxy) {
        const auto& object = *static_cast<const btCollisionObject*>(proxy.m_clientObject);
        if (object.getUserIndex() == Simulation::IsBody) return static_cast<BodyActor*>(object.getUserPointer())->parts;
        return {&static_cast<ColliderActor*>(object.getUserPointer())->self, 1};
    }
};
PairRules pairRules;

/// The same for the single shapes of objects that have several. The shapes of queries belong to nobody and meet all.
bool CanShapesMeet(const btCollisionShape* a, const btCollisionShape* b) {
    const ColliderActor *one = ActorOf(*a), *other = ActorOf(*b);
    return !one || !other || Simulation::CanMeet(*one, *other);
}

btScalar MeanFriction(const btCollisionObject* a, const btCollisionObject* b) {
    // 0.6 against 0.2 gives 0.4, where the library by itself would multiply to 0.12.
    return (a->getFriction() + b->getFriction()) / 2;
}
btScalar MeanBounciness(const btCollisionObject* a, const btCollisionObject* b) {
    return (a->getRestitution() + b->getRestitution()) / 2;
}

bool IsMesh(const btCollisionObjectWrapper& side) {
    // Asks the object, not the side: while a mesh is tested, the side shows a single triangle.
    return side.getCollisionObject()->getCollisionShape()->getShapeType() == SCALED_TRIANGLE_MESH_SHAPE_PROXYTYPE;
}

/// Where a triangle goes on in the next one, its edge is no obstacle: the normal becomes that of the face, and the
/// touching point the one that is deepest below it. Else a ball or box would trip over the seams.
void SmoothSeam(btManifoldPoint& point, const btCollisionObjectWrapper& mesh, const btCollisionObjectWrapper& solid,
                int part, int triangle, bool isMeshFirst) {
    // About 2.6 degrees; a normal that was turned by less keeps the touching point as it was
    // found.
    constexpr float sameDirection = 0.999f;  // cosine
    const btVector3 before = point.m_normalWorldOnB;
    btAdjustInternalEdgeContacts(point, &mesh, &solid, part, triangle);
    if (before.dot(point.m_normalWorldOnB) > sameDirection) return;

    // The library's normal points from B to A; here it is made to point from the mesh to the
    // solid.
    const btVector3 out = isMeshFirst ? -point.m_normalWorldOnB : point.m_normalWorldOnB;
    const btTransform& transform = solid.getWorldTransform();
    const auto& shape = static_cast<const btConvexShape&>(*solid.getCollisionShape());
    // A vector times the basis turns a world direction into the solid's own frame; the support
    // point farthest against the normal is the deepest.
    const btVector3 deepest = transform * shape.localGetSupportingVertex(-out * transform.getBasis());
    const btVector3& onFace = isMeshFirst ? point.m_positionWorldOnA : point.m_positionWorldOnB;
    // Dropped onto the plane of the face: with out = (0, 1, 0), a face at y = 0 and the deepest
    // point at (3, -0.02, 0), this is (3, 0, 0) and the distance becomes -0.02, negative for
    // overlap. The local points are set as well, because the library refreshes the contact from
    // them.
    const btVector3 onMesh = deepest - out * out.dot(deepest - onFace);

    (isMeshFirst ? point.m_positionWorldOnA : point.m_positionWorldOnB) = onMesh;
    (isMeshFirst ? point.m_positionWorldOnB : point.m_positionWorldOnA) = deepest;
    (isMeshFirst ? point.m_localPointA : point.m_localPointB) =
        mesh.getCollisionObject()->getWorldTransform().invXform(onMesh);
    (isMeshFirst ? point.m_localPointB : point.m_localPointA) =
        solid.getCollisionObject()->getWorldTransform().invXform(deepest);
    point.m_distance1 = out.dot(deepest - onMesh);
}

/// For contacts of meshes and of bodies with unequal parts.
bool RefineContact(btManifoldPoint& point, const btCollisionObjectWrapper* a, int partA, int indexA,
                   const btCollisionObjectWrapper* b, int partB, int indexB) {
    if (IsMesh(*a)) SmoothSeam(point, *a, *b, partA, indexA, true);
    if (IsMesh(*b)) SmoothSeam(point, *b, *a, partB, indexB, false);
    // A rigid body has one friction for all its parts, so the values of the two colliders that
    // really touch replace the mean.
    if (const ColliderActor* one = Simulation::ActorOf(*a), *other = Simulation::ActorOf(*b); one && other) {
        point.m_combinedFriction = (one->friction + other->friction) / 2;
        point.m_combinedRestitution = (one->bounciness + other->bounciness) / 2;
    }
    return true;
}

}  // namespace

Simulation& Simulation::The() {
    if (!simulation) simulation = new Simulation;
    return *simulation;
}

/// Large zones hold hundreds of things that lie still: a trigger looks again only when one of the two has moved.
void Simulation::Meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
    const auto& a = *static_cast<const btCollisionObject*>(pair.m_pProxy0->m_clientObject);
    const auto& b = *static_cast<const btCollisionObject*>(pair.m_pProxy1->m_clientObject);
    const bool isTrigger = !a.hasContactResponse() || !b.hasContactResponse();
    if (isTrigger && pair.m_algorithm) {
        // With both at rest the manifolds stay, and so does the touch they record. A new pair has
        // no algorithm yet and is looked at in any case.
        if (!simulation->HasMoved(a) && !simulation->HasMoved(b)) return;
        btManifoldArray manifolds;
        pair.m_algorithm->getAllContactManifolds(manifolds);
        // Else a touch that has ended would leave its old points behind.
        for (int i = 0; i < manifolds.size(); ++i) manifolds[i]->clearManifold();
    }
    btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

void Simulation::Announce(Collider& collider) {
    newcomers.push_back(&collider);
}

Simulation::Simulation() : dispatcher(&configuration), world(&dispatcher, &broadphase, &solver, &configuration) {
    dispatcher.setNearCallback(&Meet);
    world.setGravity({0, 0, 0});  // ours is in the velocities already
    // The library then updates bounds only for active objects; Place does it for the one it moves.
    world.setForceUpdateAllAabbs(false);
    broadphase.getOverlappingPairCache()->setOverlapFilterCallback(&pairRules);
    gCompoundChildShapePairCallback = gCompoundCompoundChildShapePairCallback = CanShapesMeet;
    gCalculateCombinedFrictionCallback = MeanFriction;
    gCalculateCombinedRestitutionCallback = MeanBounciness;
    gContactAddedCallback = RefineContact;
}

Simulation::~Simulation() {
    while (!colliders.empty()) Leave(colliders.back()->collider);
    while (!bodies.empty()) Leave(bodies.back()->body);
}

bool Simulation::CanMeet(const ColliderActor& a, const ColliderActor& b) {
    if (a.body && a.body == b.body) return false;
    // With meets = 9, layer 3 gives 9 >> 3 = 1 and passes, while layer 1 gives 4, whose last bit
    // is 0. Only one side is asked, so the layer table has to be symmetric.
    if (!(a.meets >> b.layer & 1)) return false;
    if ((a.body && !a.body->detectsCollisions) || (b.body && !b.body->detectsCollisions)) return false;
    // A trigger needs a body or a controller on one side, kinematic bodies included. Solid
    // colliders need a dynamic side, since nothing else gives way, and bodies tied by a joint pass
    // through each other.
    if (a.isTrigger || b.isTrigger) {
        if (!a.IsCarried() && !b.IsCarried()) return false;
    } else {
        if (!a.IsDynamic() && !b.IsDynamic()) return false;
        if (a.body && b.body && std::ranges::find(a.body->joined, b.body) != a.body->joined.end()) return false;
    }
    return !Collider::PairIgnored(a.collider, b.collider);
}

ColliderActor* Simulation::ActorOf(const btCollisionObject& object, int childIndex) {
    const btCollisionShape* shape = object.getCollisionShape();
    if (shape->isCompound()) shape = static_cast<const btCompoundShape*>(shape)->getChildShape(childIndex);
    return engine::ActorOf(*shape);
}

ColliderActor* Simulation::ActorOf(const btCollisionObjectWrapper& side) {
    ColliderActor* actor = engine::ActorOf(*side.getCollisionShape());
    return actor ? actor : engine::ActorOf(*side.getCollisionObject()->getCollisionShape());  // a triangle of a mesh
}

// Actors

static btRigidBody::btRigidBodyConstructionInfo AtRest(btCollisionShape* shape) {
    // Mass 0 is only for construction; Join tells the real one before the body enters the world.
    // There is no motion state: poses are read and written directly.
    btRigidBody::btRigidBodyConstructionInfo info(0, nullptr, shape);
    info.m_linearSleepingThreshold = 0.1f;
    info.m_angularSleepingThreshold = 0.15f;
    return info;
}

BodyActor::BodyActor(Body& body) : body(body), rigid(AtRest(&compound)) {
    rigid.setUserPointer(this);
    rigid.setUserIndex(Simulation::IsBody);
    rigid.setFlags(0);  // a spin stays as it was set, also about an uneven axis
}

void BodyActor::PoseWritten() {
    Simulation::The().List(*this);
}
void ColliderActor::PoseWritten() {
    Simulation::The().List(*this);
}

bool ColliderActor::IsDynamic() const {
    return body && !body->isKinematic;
}
btRigidBody* ColliderActor::Object() const {
    return own ? own.get() : IsPart() ? &body->rigid : nullptr;
}

void Simulation::List(ColliderActor& actor) {
    if (!std::exchange(actor.isListed, true)) listedColliders.push_back(&actor);
}
void Simulation::List(BodyActor& actor) {
    if (!std::exchange(actor.isListed, true)) listedBodies.push_back(&actor);
}
void Simulation::MustAssemble(BodyActor& actor) {
    actor.mustAssemble = true;
    if (!std::exchange(actor.isAssembling, true)) assembling.push_back(&actor);
}

// Joining and leaving

template <class Actor>
static void AddTo(std::vector<Actor*>& list, Actor& actor) {
    actor.index = list.size();
    list.push_back(&actor);
}
template <class Actor>
static void RemoveFrom(std::vector<Actor*>& list, Actor& actor) {
    // The last one fills the gap, so that removal takes no search but changes the order: taking B
    // from A, B, C, D leaves A, D, C with D at index 1. For the last one itself this only writes
    // its own place.
    list.back()->index = actor.index;
    list[actor.index] = list.back();
    list.pop_back();
}

BodyActor* Simulation::Join(Body& body) {
    if (body.actor || !body.IsOn()) return body.actor.get();
    body.actor = std::make_unique<BodyActor>(body);
    BodyActor& actor = *body.actor;
    AddTo(bodies, actor);
    SceneObject& host = *body.Host();
    host.Follow(actor);
    // Set here, else TakeFields would take a kinematic body for one just switched, and take it out
    // of the world and add it again.
    actor.isKinematic = body.kinematic;
    TellMass(actor);
    world.addRigidBody(&actor.rigid, -1, -1);
    actor.position.x = std::numeric_limits<float>::quiet_NaN();  // nothing was read yet
    TakePose(actor);
    TakeFields(actor);
    MustAssemble(actor);

    for (Collider* collider : host.AllBelow<Collider>(Inactive::Include))
        if (collider->actor) {
            // Colliders that joined earlier may now have a nearer body above them.
            collider->actor->mustAttach = true;
            List(*collider->actor);
        }
    for (Wheel* wheel : host.AllBelow<Wheel>())
        if (wheel->IsEnabled()) wheel->OnEnable();
    return &actor;
}

void Simulation::Leave(Body& body) {
    if (!body.actor) return;
    BodyActor& actor = *body.actor;
    for (Joint* joint : joints) joint->BodyLeaves(actor);
    WakeAround(actor.rigid);
    // Detach takes the collider out of this list, which ends the loop; listing it has the next
    // Settle deal with it again.
    while (!actor.colliders.empty()) {
        ColliderActor& collider = *actor.colliders.back();
        Detach(collider);
        List(collider);
    }
    world.removeRigidBody(&actor.rigid);
    body.Host()->Unfollow(actor);
    RemoveFrom(bodies, actor);
    // These lists hold plain pointers, and the actor is freed below.
    std::erase(listedBodies, &actor);
    std::erase(assembling, &actor);
    body.actor = nullptr;
}

ColliderActor* Simulation::Join(Collider& collider) {
    if (collider.actor || !collider.IsOn()) return collider.actor.get();
    collider.actor = std::make_unique<ColliderActor>(collider);
    ColliderActor& actor = *collider.actor;
    ++collider.stint;
    actor.isController = dynamic_cast<CharacterController*>(&collider) != nullptr;
    AddTo(colliders, actor);
    TakeLayer(actor);
    List(actor);
    return &actor;
}

void Simulation::Leave(Collider& collider) {
    if (!collider.actor) return;
    ColliderActor& actor = *collider.actor;
    ++collider.stint;
    Detach(actor);
    if (actor.isFollowing) collider.Host()->Unfollow(actor);
    RemoveFrom(colliders, actor);
    std::erase(listedColliders, &actor);
    collider.actor = nullptr;
}

void Simulation::SetJoined(BodyActor& a, BodyActor& b, bool on) {
    for (auto [one, other] : {std::pair(&a, &b), std::pair(&b, &a)}) {
        // One entry for each joint: two joints between the same bodies list them twice, and after
        // one is gone they still don't collide.
        if (on)
            one->joined.push_back(other);
        else if (const auto place = std::ranges::find(one->joined, other); place != one->joined.end())
            one->joined.erase(place);  // another joint may tie the same two
    }
    world.refreshBroadphaseProxy(&a.rigid);
}

void Simulation::JoinNewcomers() {
    if (newcomers.empty()) return;
    // The queue is emptied first, so colliders announced while these join go into a fresh one and
    // do not upset the loop.
    for (const Ref<Collider>& collider : std::exchange(newcomers, {}))
        if (collider && collider->Host() && collider->IsOn()) Join(*collider);
}

}  // namespace engine
