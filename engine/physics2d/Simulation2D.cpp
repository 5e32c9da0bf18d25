/*
 * Mirrors the engine's bodies, colliders and joints in a Box2D world as they come and go. Join and
 * Leave create and destroy the library objects and keep lists of plain pointers to the actors,
 * while RefreshJoint ties or unties a joint as its bodies appear, vanish or change. A BodyActor2D
 * outlasts the b2Body it points to, so the ends of a joint can still name it while it is out of
 * the world.
 */
#include "engine/physics2d/Simulation2D.h"

#include "engine/physics2d/Physics2D.h"

namespace engine {

ColliderActor2D& ColliderActor2D::Of(b2Fixture& fixture) {
    // The user data must hold the actor's address, which stays good because Join keeps the actor
    // on the heap until Leave.
    return *reinterpret_cast<ColliderActor2D*>(fixture.GetUserData().pointer);
}

// Two colliders that both lack a rigid body compare as equal nulls and so don't meet.
bool ColliderActor2D::CanMeet(const ColliderActor2D& other) const {
    return Rigid() != other.Rigid() && Layers::Collide(layer, other.layer) &&
           !Collider2D::PairIgnored(collider, other.collider);
}

Simulation2D::Simulation2D() : world({0, 0}) {
    world.SetAutoClearForces(false);
    world.SetContactListener(this);
    world.SetContactFilter(this);
    // The default definition is a static body at the origin with angle 0, so a point local to it
    // is the world point itself.
    const b2BodyDef still;
    ground = world.CreateBody(&still);
}

Simulation2D& Simulation2D::The() {
    static auto* simulation = new Simulation2D;  // outlives every component
    return *simulation;
}

b2Joint* Simulation2D::Make(b2JointDef& def) {
    if (!def.bodyB) def.bodyB = ground;
    def.collideConnected = false;
    return world.CreateJoint(&def);
}

// Coming and going

void Simulation2D::Join(Body2D& body) {
    BodyActor2D& actor = body.Actor();
    b2BodyDef def;
    def.type = b2_dynamicBody;
    def.position = ToLibrary(body.Position());
    def.angle = body.Angle() * ToRadians;
    actor.rigid = world.CreateBody(&def);
    actor.rigid->SetLinearVelocity(ToLibrary(actor.velocity));
    actor.rigid->SetAngularVelocity(actor.spin * ToRadians);
    actor.knownMass = 0;
    bodies.push_back(&actor);
    for (Collider2D* collider : body.Colliders())  // they stood still without it
        if (collider->actor) {
            // Dropped while Rigid() still gives the standing body that holds these fixtures.
            DropFixtures(*collider->actor);
            collider->actor->body = &actor;
        }
    poseChanges = 0;
}

void Simulation2D::Leave(Body2D& body) {
    BodyActor2D& actor = body.Actor();
    if (!actor.rigid) return;
    // Must come before DestroyBody, which destroys attached joints too and would leave
    // Joint2D::joint dangling.
    UntieAll(actor);
    actor.velocity = {};  // shown again it is at rest
    actor.spin = 0;
    for (ColliderActor2D* collider : colliders)
        if (collider->body == &actor) {
            DropFixtures(*collider);
            collider->body = nullptr;
        }
    world.DestroyBody(std::exchange(actor.rigid, nullptr));
    std::erase(bodies, &actor);
    poseChanges = 0;
}

void Simulation2D::Join(Collider2D& collider) {
    collider.actor = std::make_unique<ColliderActor2D>(ColliderActor2D{collider});
    colliders.push_back(collider.actor.get());
    poseChanges = 0;
}

void Simulation2D::Leave(Collider2D& collider) {
    if (!collider.actor) return;
    DropFixtures(*collider.actor);
    std::erase(colliders, collider.actor.get());
    collider.actor.reset();
}

void Simulation2D::Join(Joint2D& joint) {
    joints.push_back(&joint);
}

void Simulation2D::Leave(Joint2D& joint) {
    Untie(joint);
    std::erase(joints, &joint);
}

void Simulation2D::Refilter(Collider2D& collider) {
    if (collider.actor)
        for (b2Fixture* fixture : collider.actor->fixtures) fixture->Refilter();
}

// Joints

void Simulation2D::RefreshJoint(Joint2D& joint) {
    Body2D* own = joint.Get<Body2D>();
    Body2D* other = joint.connectedBody;
    const auto isIn = [](Body2D* body) { return body && body->Actor().rigid && body->Actor().rigid->IsEnabled(); };
    // A joint once tied to a second body that is now null must not fall back to the ground, so it
    // counts as needing one and can't hold.
    const bool needsOther = joint.NeedsBody() || (joint.isTied && joint.ends.other);
    const bool canHold = isIn(own) && (other ? isIn(other) : !needsOther);
    const bool isSame =
        joint.ends.own == (own ? &own->Actor() : nullptr) && joint.ends.other == (other ? &other->Actor() : nullptr);
    if (joint.joint && (!canHold || !isSame)) Untie(joint);
    if (!canHold) return;
    if (!joint.joint) {
        // Untie leaves the ends as they were, so a joint that returns with the same two bodies
        // keeps its first anchors and angle even if they moved meanwhile. Other bodies are
        // measured afresh: angles of 0.5 and 0.8 radians store 0.3.
        if (!joint.isTied || !isSame) {
            b2Body *a = own->Actor().rigid, *b = other ? other->Actor().rigid : ground;
            const b2Vec2 place = ToLibrary(own->Host()->PointToWorld(joint.anchor).XY());
            joint.ends = {&own->Actor(), other ? &other->Actor() : nullptr, FromLibrary(a->GetLocalPoint(place)),
                          FromLibrary(b->GetLocalPoint(place)), b->GetAngle() - a->GetAngle()};
            joint.isTied = true;
        }
        joint.joint = joint.Make(joint.ends);
    }
    joint.Refresh(*joint.joint);
}

void Simulation2D::Untie(Joint2D& joint) {
    if (joint.joint) world.DestroyJoint(std::exchange(joint.joint, nullptr));
}

void Simulation2D::UntieAll(const BodyActor2D& actor) {
    // Goes by the ends the joint was made with, since connectedBody may name another body by now.
    for (Joint2D* joint : joints)
        if (joint->joint && (joint->ends.own == &actor || joint->ends.other == &actor)) Untie(*joint);
}

static void StepPhysics2D() {
    Simulation2D::The().Step();
}
PHASE_HOOK(Phase::Simulate2D, StepPhysics2D);
static void TellPhysics2D() {
    Simulation2D::The().TellEvents();
}
PHASE_HOOK(Phase::StepEvents, TellPhysics2D);

}  // namespace engine
