/*
 * Gives scripts a Box2D body through an actor that lives as long as the component, while its rigid
 * may be null. Velocities are written to the actor and, where possible, straight to the rigid;
 * pushes and move requests only gather in the actor for the next step. Position and angle are
 * those of the scene object. ConstantForce2D feeds the same sums.
 */
#include "engine/physics2d/Body2D.h"

#include "engine/physics2d/ConstantForce2D.h"
#include "engine/physics2d/Simulation2D.h"

namespace engine {

Body2D::Body2D() : actor(std::make_unique<BodyActor2D>(*this)) {}
// Defined here, where BodyActor2D is a complete type, as the unique_ptr needs to delete it.
Body2D::~Body2D() = default;

void Body2D::OnEnable() {
    Simulation2D::The().Join(*this);
}
void Body2D::OnDisable() {
    Simulation2D::The().Leave(*this);
}

// Without a rigid this returns the velocity last stored in the actor.
Vector2 Body2D::Velocity() const {
    return actor->rigid ? FromLibrary(actor->rigid->GetLinearVelocity()) : actor->velocity;
}

// Box2D ignores a velocity given to a static body, so the copy in the actor is written in every
// case.
void Body2D::SetVelocity(Vector2 velocity) {
    actor->velocity = velocity;
    // A body that was made to move in this very frame takes the velocity with its new type.
    if (actor->rigid && actor->rigid->GetType() != b2_staticBody) actor->rigid->SetLinearVelocity(ToLibrary(velocity));
}

float Body2D::Spin() const {
    return actor->rigid ? actor->rigid->GetAngularVelocity() * ToDegrees : actor->spin;
}

void Body2D::SetSpin(float spin) {
    actor->spin = spin;
    if (actor->rigid && actor->rigid->GetType() != b2_staticBody) actor->rigid->SetAngularVelocity(spin * ToRadians);
}

Vector2 Body2D::VelocityAt(Vector2 point) const {
    return actor->rigid ? FromLibrary(actor->rigid->GetLinearVelocityFromWorldPoint(ToLibrary(point))) : Vector2();
}

Vector2 Body2D::Position() const {
    return Component::Position().XY();
}
float Body2D::Angle() const {
    return Host()->Angles().z;
}

void Body2D::SetPosition(Vector2 position) {
    // The depth is kept, since the body only owns x and y.
    Component::SetPosition({position.x, position.y, Component::Position().z});
    Wake();
}

void Body2D::SetAngle(float degrees) {
    Vector3 angles = Host()->Angles();
    angles.z = degrees;
    Host()->SetAngles(angles);
    Wake();
}

void Body2D::MoveTo(Vector2 position) {
    actor->goal = position;
}
void Body2D::TurnTo(float degrees) {
    actor->goalAngle = degrees;
}

void Body2D::AddForce(Vector2 force, ForceMode mode, Space space) {
    // Own axes are turned to the world at the time of the call, so later turning doesn't redirect
    // the push. At 90 degrees (1, 0) becomes (0, 1).
    if (space == Space::Own) force = (Quaternion::Euler(0, 0, Angle()) * Vector3(force)).XY();
    (mode == ForceMode::Impulse ? actor->impulse : actor->force) += force;
}

// A push off the centre is the same push at the centre plus a torque. A force of (0, 10) acting 2
// m to the right gives 2 * 10 = 20, counter-clockwise.
void Body2D::AddForceAt(Vector2 force, Vector2 point, ForceMode mode) {
    const Vector2 arm = point - WorldCentreOfMass();
    AddForce(force, mode);
    AddTorque(arm.x * force.y - arm.y * force.x, mode);
}

void Body2D::AddTorque(float torque, ForceMode mode) {
    (mode == ForceMode::Impulse ? actor->angularImpulse : actor->torque) += torque;
}

Vector2 Body2D::WorldCentreOfMass() const {
    return actor->rigid ? FromLibrary(actor->rigid->GetWorldCenter()) : Position();
}

std::vector<Collider2D*> Body2D::Colliders() const {
    std::vector<Collider2D*> own = AllBelow<Collider2D>(Inactive::Include);
    // The search below also finds colliders of bodies further down; those belong to the nearer
    // body.
    std::erase_if(own, [&](Collider2D* collider) { return collider->AttachedBody() != this; });
    return own;
}

bool Body2D::IsTouching(LayerMask mask) const {
    if (!actor->rigid) return false;
    // Box2D lists a contact as soon as the bounding boxes overlap, so each one must still be asked
    // whether the shapes touch.
    for (const b2ContactEdge* edge = actor->rigid->GetContactList(); edge; edge = edge->next) {
        b2Fixture* mine = edge->contact->GetFixtureA();
        // This body may be on either side of the contact.
        b2Fixture* other = mine->GetBody() == actor->rigid ? edge->contact->GetFixtureB() : mine;
        const auto* touched = reinterpret_cast<const ColliderActor2D*>(other->GetUserData().pointer);
        if (edge->contact->IsTouching() && !touched->isTrigger && mask.Has(touched->layer)) return true;
    }
    return false;
}

void Body2D::Wake() {
    if (actor->rigid) actor->rigid->SetAwake(true);
}

void ConstantForce2D::OnPhysicsStep() {
    // Pushes are summed for one step, so they are added again in each; without a body on the same
    // object nothing happens.
    Body2D* body = Get<Body2D>();
    if (!body) return;
    body->AddForce(force);
    body->AddForce(relativeForce, ForceMode::Force, Space::Own);
    body->AddTorque(torque);
}

ENUM(Body2D::Type, Dynamic, Kinematic, Static);

}  // namespace engine

DESCRIBE(engine::Body2D, engine::Component) {
    FIELD(type).As("bodyType");
    FIELDS(simulated, mass, drag, angularDrag, gravityScale, frozenRotation, detection);
}
DESCRIBE(engine::ConstantForce2D, engine::Component) {
    FIELDS(force, relativeForce, torque);
}
