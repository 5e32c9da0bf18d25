/*
 * Turns calls on a body into reads and writes of its BodyActor. Velocity, push and sleep calls
 * reach the actor through Ready, which joins the simulation first, or Free, which also turns away
 * a kinematic body. Velocities and sleep act on Bullet's rigid body at once, while pushes and
 * goals wait in the actor for the next step. The pose is read from the object, or from the actor's
 * frame while the simulation shows the body between two steps.
 */
#include "engine/physics/Body.h"

#include "engine/core/Clock.h"
#include "engine/physics/Simulation.h"

namespace engine {

Body::Body() = default;
Body::~Body() {
    if (actor) Simulation::The().Leave(*this);  // joined, but never enabled
}

void Body::OnEnable() {
    Simulation::The().Join(*this);
}
void Body::OnDisable() {
    Simulation::The().Leave(*this);
}

/// The actor, taking part from now on; null while the object is inactive.
BodyActor* Body::Ready() const {
    // Asking to join on each access lets a body be used before its OnEnable has run; the
    // const_cast lets plain getters do so too.
    BodyActor* joined = Simulation::The().Join(const_cast<Body&>(*this));
    // `kinematic` is a plain field that may have been written since the actor last took it, so it
    // is taken over here, before the caller uses the rigid body.
    if (joined && joined->isKinematic != kinematic) Simulation::The().TakeFields(*joined);
    return joined;
}

/// The same, but null for a kinematic body.
BodyActor* Body::Free() const {
    BodyActor* ready = Ready();
    return kinematic ? nullptr : ready;
}

Vector3 Body::Velocity() const {
    const BodyActor* free = Free();
    return free ? FromLibrary(free->rigid.getLinearVelocity()) : Vector3();
}
void Body::SetVelocity(const Vector3& velocity) {
    if (BodyActor* free = Free()) {
        free->rigid.setLinearVelocity(ToLibrary(velocity));
        // Bullet does not wake a sleeping body when its velocity is set; without this it would
        // stay where it is.
        free->rigid.activate();
    }
}
Vector3 Body::Spin() const {
    const BodyActor* free = Free();
    return free ? FromLibrary(free->rigid.getAngularVelocity()) : Vector3();
}
void Body::SetSpin(const Vector3& spin) {
    if (BodyActor* free = Free()) {
        free->rigid.setAngularVelocity(ToLibrary(spin));
        free->rigid.activate();
    }
}
Vector3 Body::VelocityAt(const Vector3& point) const {
    // The spin adds its cross product with the arm from the centre of mass: spin (0, 2, 0) and a
    // point 3 m along x add (0, 0, -6).
    return Velocity() + Cross(Spin(), point - WorldCentreOfMass());
}

Vector3 Body::Position() const {
    return Simulation::The().IsShownBetween(*this) ? FromLibrary(actor->Frame().getOrigin()) : Host()->Position();
}
Quaternion Body::Rotation() const {
    return Simulation::The().IsShownBetween(*this) ? FromLibrary(actor->Frame().getRotation()) : Host()->Rotation();
}
void Body::SetPosition(const Vector3& position) {
    // Rotation() gives the simulated rotation while the body is shown between steps, so a teleport
    // does not write the in-between one back.
    Host()->SetPose(position, Rotation());
}
void Body::SetRotation(const Quaternion& rotation) {
    Host()->SetPose(Position(), rotation);
}

void Body::MoveTo(const Vector3& position) {
    if (BodyActor* ready = Ready()) ready->goal = position;
}
void Body::TurnTo(const Quaternion& rotation) {
    if (BodyActor* ready = Ready()) ready->turnGoal = rotation;
}

static bool IsZero(const Vector3& v) {
    return v.x == 0 && v.y == 0 && v.z == 0;
}

/// Over a step, or at once; with the mass (`push`) or without (`boost`).
static void Add(Vector3& push, Vector3& boost, const Vector3& what, ForceMode mode) {
    switch (mode) {
        case ForceMode::Force:
            // A force of 10 over a step of 0.02 s adds 0.2 to the push; the same 10 as an Impulse
            // is added whole.
            push += what * Clock::StepTime();
            break;
        case ForceMode::Impulse:
            push += what;
            break;
        case ForceMode::Acceleration:
            boost += what * Clock::StepTime();
            break;
        case ForceMode::VelocityChange:
            boost += what;
            break;
    }
}

void Body::AddForce(const Vector3& force, ForceMode mode, Space space) {
    BodyActor* ready = Ready();
    // A zero push leaves before activate(), so code that adds nothing, step after step, does not
    // keep the body awake.
    if (!ready || IsZero(force)) return;
    Add(ready->push, ready->boost, space == Space::Own ? Rotation() * force : force, mode);
    ready->rigid.activate();
}

void Body::AddTorque(const Vector3& torque, ForceMode mode, Space space) {
    BodyActor* ready = Ready();
    if (!ready || IsZero(torque)) return;
    Add(ready->twist, ready->whirl, space == Space::Own ? Rotation() * torque : torque, mode);
    ready->rigid.activate();
}

void Body::AddForceAt(const Vector3& force, const Vector3& point, ForceMode mode) {
    AddForce(force, mode);
    AddTorque(Cross(point - WorldCentreOfMass(), force), mode);
}

/// The lift turns the push upward; how strong it is depends on the centre itself.
void Body::AddExplosion(float force, const Vector3& centre, float radius, float lift) {
    const Vector3 way = WorldCentreOfMass() - centre;
    const float distance = way.Length();
    // With force 100 and radius 10, a body 4 m away gets 60. The strict test also keeps a radius
    // of 0 from reaching the division.
    if (distance < radius) AddForce(Normalized(way + Vector3::Up * lift) * (force * (1 - distance / radius)));
}

Vector3 Body::CentreOfMass() const {
    if (centreOfMass) return *centreOfMass;
    const BodyActor* ready = Ready();
    // While mustWeigh is set the automatic centre is out of date, so the simulation settles before
    // it is read.
    if (ready && ready->mustWeigh) Simulation::The().Settle();
    return ready ? ready->automaticCentre : Vector3();
}
Vector3 Body::WorldCentreOfMass() const {
    return Position() + Rotation() * CentreOfMass();
}

void Body::Sleep() {
    BodyActor* free = Free();
    // A body with wheels is left as it is. For others the velocities are cleared first, so that a
    // later wake starts from rest.
    if (!free || !free->wheels.empty()) return;
    free->rigid.setLinearVelocity({0, 0, 0});
    free->rigid.setAngularVelocity({0, 0, 0});
    free->rigid.forceActivationState(ISLAND_SLEEPING);
}
void Body::Wake() {
    if (BodyActor* ready = Ready()) ready->rigid.activate();
}
bool Body::IsSleeping() const {
    const BodyActor* free = Free();
    // A kinematic or inactive body has no free actor and so reads as not sleeping.
    return free && !free->rigid.isActive();
}

}  // namespace engine

ENUM(engine::ForceMode, Force, Acceleration, Impulse, VelocityChange);
ENUM(engine::Interpolation, None, Interpolate, Extrapolate);
ENUM(engine::Detection, Discrete, Continuous, Speculative);

DESCRIBE(engine::Body, engine::Component) {
    FIELDS(mass, drag, angularDrag, useGravity, kinematic, detectCollisions, maxSpin, frozen, centreOfMass);
    FIELDS(interpolation, detection);
}
