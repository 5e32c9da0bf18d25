#pragma once
#include <box2d/box2d.h>

#include <optional>
#include <unordered_map>

#include "engine/physics/PairTracker.h"
#include "engine/physics2d/Contact2D.h"
#include "engine/physics2d/Joints2D.h"

namespace engine {

inline b2Vec2 ToLibrary(Vector2 v) {
    return {v.x, v.y};
}
inline Vector2 FromLibrary(const b2Vec2& v) {
    return {v.x, v.y};
}

/// What the simulation keeps for a Body2D, also while it is out of the world.
struct BodyActor2D {
    explicit BodyActor2D(Body2D& body) : body(body) {}

    Body2D& body;
    b2Body* rigid = nullptr;  ///< null while its object is inactive
    Vector3 writtenPosition;  ///< the object's pose as the simulation left it
    Quaternion writtenRotation;
    Vector2 velocity;  ///< kept for the time without a rigid body
    float spin = 0;
    std::optional<Vector2> goal;
    std::optional<float> goalAngle;
    Vector2 force, impulse;
    float torque = 0, angularImpulse = 0;
    std::optional<b2Vec2> velocityAfterMove;  ///< of a kinematic body on its way to a goal
    float knownMass = -1;
};

/// A collider in the world: its fixtures hang on its body, or on a standing body of its own.
struct ColliderActor2D {
    Collider2D& collider;
    BodyActor2D* body = nullptr;  ///< null: it stands still
    b2Body* ground = nullptr;     ///< the standing body
    std::vector<b2Fixture*> fixtures;
    std::vector<Piece2D> form;  ///< as the fixtures were made, in the frame of the rigid body
    bool isTrigger = false;
    int layer = 0;

    static ColliderActor2D& Of(b2Fixture& fixture);

    /// By layers and ignored pairs; shapes of one body never meet.
    bool CanMeet(const ColliderActor2D& other) const;
    bool IsThere() const { return Rigid() && Rigid()->IsEnabled(); }

    b2Body* Rigid() const { return body ? body->rigid : ground; }
};

/// The world of the 2D library. Every engine step is four of its own, so that nothing is too fast for it.
class Simulation2D final : b2ContactListener, b2ContactFilter {
public:
    static Simulation2D& The();

    void Join(Body2D& body);
    void Leave(Body2D& body);
    void Join(Collider2D& collider);
    void Leave(Collider2D& collider);
    void Join(Joint2D& joint);
    void Leave(Joint2D& joint);
    void Refilter(Collider2D& collider);
    /// A joint without a second body holds on to the world.
    b2Joint* Make(b2JointDef& def);

    void Step();
    void TellEvents();
    /// Poses and forms as the objects have them now; queries ask for it first.
    void Refresh();
    b2World& World() { return world; }
    const std::vector<ColliderActor2D*>& Colliders() const { return colliders; }

private:
    struct ContactDetail {
        std::vector<Contact2D::Point> points;  ///< normals toward the first collider
        Vector2 relativeVelocity;              ///< of the second as seen from the first
    };
    struct Meeting {
        Ref<Collider2D> first, second;
        Vector2 relativeVelocity;
    };

    Simulation2D();

    void RefreshBody(BodyActor2D& actor);
    void RefreshCollider(ColliderActor2D& actor);
    void RefreshMass(BodyActor2D& actor);
    void RefreshJoint(Joint2D& joint);
    void Untie(Joint2D& joint);
    void UntieAll(const BodyActor2D& actor);
    void MakeFixtures(ColliderActor2D& actor);
    void DropFixtures(ColliderActor2D& actor);
    void Push(BodyActor2D& actor);
    void WritePose(BodyActor2D& actor);
    void CollectContacts();
    void CollectTriggers();
    void NoteBreaks();
    void TellBreaks();

    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override { NoteMeeting(*contact); }
    void PreSolve(b2Contact* contact, const b2Manifold*) override { NoteMeeting(*contact); }
    void NoteMeeting(b2Contact& contact);

    b2World world;
    b2Body* ground;  ///< the still end of joints with the world
    std::vector<BodyActor2D*> bodies;
    std::vector<ColliderActor2D*> colliders;
    std::vector<Joint2D*> joints;
    std::vector<Ref<Joint2D>> broken;
    PairTracker<Collider2D, int> triggers;
    PairTracker<Collider2D, ContactDetail> contacts;
    std::unordered_map<uint64_t, Meeting> meetings;  ///< of this step, with the velocities before solving
    uint64_t poseChanges = 0;
    uint32_t layerChanges = 0;
};

}  // namespace engine
