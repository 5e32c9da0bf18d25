#pragma once
#include <array>
#include <cstring>
#include <memory>
#include <optional>
#include <span>
#include <variant>
#include <vector>

#include "engine/physics/Contact.h"
#include "engine/physics/Library.h"
#include "engine/physics/PairTracker.h"
#include "engine/scene/Transform.h"

namespace engine {

class Joint;
class Wheel;
struct BodyActor;

inline constexpr float PlainFriction = 0.6f;  ///< of colliders without a material

/// Bit for bit: tells what physics wrote from what code wrote.
template <class T>
bool IsExactly(const T& a, const T& b) {
    return std::memcmp(&a, &b, sizeof(T)) == 0;
}

/// Where a collider's form sits: in its body's frame, or in the world when it has no body.
struct Placement {
    Vector3 position;
    Quaternion rotation;
    Vector3 scale{1, 1, 1};
};

/// Whether a component of an object hears contacts; asked for thousands of pairs in each step.
class Listening {
public:
    bool HearsContacts(const SceneObject& object);

private:
    size_t count = 0;
    uint32_t last = 0;
    bool hears = false;
};

/// What stands for a collider in the library's world while it takes part.
struct ColliderActor final : PoseFollower {
    explicit ColliderActor(Collider& collider) : collider(collider) {}
    void PoseWritten() override;

    bool IsDynamic() const;
    /// Can be moved by physics or by a controller's own steps, so that triggers notice it.
    bool IsCarried() const { return body || isController; }
    /// Whether its shape is a part of its body; else it has a library object of its own.
    bool IsPart() const { return body && !isTrigger && form.kind != ColliderForm::Kind::Mesh; }
    /// The object that its shape belongs to.
    btRigidBody* Object() const;

    Collider& collider;
    BodyActor* body = nullptr;
    ColliderForm form;
    Placement placement;
    std::unique_ptr<btCollisionShape> shape;  ///< null: nothing to touch
    std::unique_ptr<btRigidBody> own;
    ColliderActor* const self = this;  ///< a list of one
    uint32_t meets = 0;                ///< layers that collide with its own
    int layer = 0;
    float friction = 0, bounciness = 0;
    bool isTrigger = false, isController = false;

    size_t index = 0;  ///< in the simulation's list
    bool isFollowing = false, isListed = false, mustAttach = true;
    Listening listening;
};

/// What stands for a body in the library's world while it takes part.
struct BodyActor final : PoseFollower {
    explicit BodyActor(Body& body);
    void PoseWritten() override;

    bool IsAwake() const { return !isKinematic && rigid.isActive(); }
    /// The object's pose as simulated; the library moves the centre of mass.
    btTransform Frame() const { return FrameOf(rigid.getWorldTransform()); }
    btTransform FrameOf(const btTransform& ofCentre) const {
        return btTransform(ofCentre.getBasis(), ofCentre * -ToLibrary(centre));
    }
    btTransform TransformOf(const Vector3& objectPosition, const Quaternion& objectRotation) const {
        return ToLibrary(objectPosition + objectRotation * centre, objectRotation);
    }
    Body& body;
    btCompoundShape compound;  ///< in use when the parts are not just one shape about the centre of mass
    btRigidBody rigid;
    std::vector<ColliderActor*> colliders;                   ///< all that belong to it
    std::vector<ColliderActor*> parts;                       ///< those whose shapes make up the rigid body
    std::vector<std::unique_ptr<btCollisionShape>> retired;  ///< shapes that the rigid body still names
    std::vector<Wheel*> wheels;
    std::vector<const BodyActor*> joined;  ///< by joints; they don't touch

    Vector3 position;  ///< of the object, as read or written last
    Quaternion rotation;
    Vector3 ownScale{1, 1, 1};
    Matrix3 stretch;  ///< what the chain's scales do in the object's frame

    Vector3 centre;  ///< of mass, in the object's frame
    Vector3 automaticCentre;
    Vector3 inertia{1, 1, 1};       ///< for 1 kg
    std::vector<uint32_t> weighed;  ///< ids of the colliders that the mass was worked out from
    float size = 1;                 ///< smallest edge of the box around its colliders
    Vector3 middle;                 ///< of that box, in the object's frame

    // The fields that the library was told.
    float mass = 0;
    int frozen = 0;
    bool isKinematic = false, detectsCollisions = true, hasGravity = true;

    // Requests for the next step.
    std::optional<Vector3> goal;
    std::optional<Quaternion> turnGoal;
    Vector3 push, boost, twist, whirl;  ///< N s, m/s, N m s, rad/s

    // Before the library solved the step.
    Vector3 velocityBefore, spinBefore;
    btTransform transformBefore;

    size_t index = 0;  ///< in the simulation's list
    bool isListed = false, isAssembling = false, mustAssemble = true, mustWeigh = true;

    Listening listening;
};

/// The one 3D world: keeps the library's objects in step with the scene's.
class Simulation {
public:
    static constexpr int IsBody = 1;  ///< user index of a library object that stands for a whole body

    static Simulation& The();
    ~Simulation();

    /// A collider was made: queries find it as soon as its object is active, even before its creation call.
    static void Announce(Collider& collider);
    /// Taking part begins and ends; both may be asked twice.
    BodyActor* Join(Body& body);
    void Leave(Body& body);
    ColliderActor* Join(Collider& collider);
    void Leave(Collider& collider);
    void Join(Joint& joint) { joints.push_back(&joint); }
    void Leave(Joint& joint) { std::erase(joints, &joint); }

    void SetJoined(BodyActor& a, BodyActor& b, bool on);

    /// Takes over what code has moved, shown and hidden since the last time.
    void Settle();
    /// The same, with the library's bounds brought up to date.
    btDiscreteDynamicsWorld& WorldForQuery();
    btDiscreteDynamicsWorld& World() { return world; }

    void TakeFields(BodyActor& actor);
    void Step();
    void TellEvents();

    /// For a picture at its own pace: objects of bodies with `interpolation` read between the last two steps.
    void ShowBetweenSteps();
    void ShowAsSimulated();
    bool IsShownBetween(const Body& body) const;

    /// Whether two colliders can touch or notice each other at all.
    static bool CanMeet(const ColliderActor& a, const ColliderActor& b);
    /// `childIndex` as the library reports it for objects of several shapes.
    static ColliderActor* ActorOf(const btCollisionObject& object, int childIndex);
    static ColliderActor* ActorOf(const btCollisionObjectWrapper& side);

    void List(ColliderActor& actor);
    void List(BodyActor& actor);
    /// Its pairs are looked for afresh.
    void RefreshPairs(ColliderActor& actor);

private:
    struct ContactRecord {
        std::array<Contact::Point, 4> points;  ///< as seen from the first collider, like the rest
        int count = 0;
        Vector3 relativeVelocity, impulse;
    };

    Simulation();

    // Settling
    void JoinNewcomers();
    void TakePose(BodyActor& actor);
    static bool IsMovedByCode(const BodyActor& actor);
    void Place(BodyActor& actor, const btTransform& transform, bool isPush);
    void CarryAlong(BodyActor& actor, bool isPush);
    static ColliderForm FormOf(const ColliderActor& actor);
    static Placement PlacementOf(const Collider& collider, const BodyActor* body, const Vector3& centre);
    void Update(ColliderActor& actor);
    void Attach(ColliderActor& actor);
    void Detach(ColliderActor& actor);
    bool MovePart(ColliderActor& actor);
    void MakeOwn(ColliderActor& actor);
    void DropOwn(ColliderActor& actor);
    void PlaceOwn(ColliderActor& actor, bool isPush);
    void TakeSurface(ColliderActor& actor);
    void MustAssemble(BodyActor& actor);
    void Weigh(BodyActor& actor);
    void Assemble(BodyActor& actor);
    void Measure(BodyActor& actor);
    void MoveCentre(BodyActor& actor, const Vector3& centre);
    void TellMass(BodyActor& actor);
    void WakeAround(const btCollisionObject& object);

    // The step
    static void Meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info);
    /// Since pairs last met.
    bool HasMoved(const btCollisionObject& object) const { return object.getUserIndex2() == meetings; }
    void NoteMove(btCollisionObject& object) const { object.setUserIndex2(meetings); }
    void TakeFields();
    void TakeLayer(ColliderActor& actor);
    void CarryOutMoves(BodyActor& actor);
    void ApplyForces(BodyActor& actor);
    void GuardFastBody(BodyActor& actor);
    btVector3 FreeEnd(const BodyActor& actor, btVector3 from, btVector3 to);
    void NoticePassedTriggers(BodyActor& actor);
    void WritePose(BodyActor& actor);
    void KeepDraggedBodies();
    void WriteShownPoses(float share);

    // Events
    void CollectPairs();
    void AddContact(btPersistentManifold& manifold, ColliderActor& a, ColliderActor& b);
    void TellTrigger(PairCall call, Collider& own, Collider& other);
    void TellContact(PairCall call, Collider& own, Collider& other, const ContactRecord& record, bool isFirst);

    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher;
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world;

    std::vector<ColliderActor*> colliders;
    std::vector<BodyActor*> bodies;
    std::vector<Joint*> joints;
    std::vector<ColliderActor*> listedColliders, settlingColliders;
    std::vector<BodyActor*> listedBodies, settlingBodies, assembling;
    uint32_t layersAsOf = 0;
    bool boundsAreOld = false;
    int meetings = 0;  ///< steps in which the library compared what is near each other
    double timeOfStep = 0;
    float shareOfStep = 1;  ///< how far objects are shown between the last two steps

    PairTracker<Collider, std::monostate> triggers;
    PairTracker<Collider, int> contacts;  ///< with the number of the record
    std::vector<ContactRecord> records;
};

}  // namespace engine
