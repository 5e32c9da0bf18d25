/*
 * Runs one step of the world and writes the outcome into the scene, and between steps shows poses
 * part of the way. What code changed is settled first, then fields, moves and forces are taken
 * over, and only then does the library solve, with gravity and drag already in the velocities. A
 * pose that is written is remembered bit for bit, by which a later Settle tells it from one that
 * code set. shareOfStep says how far between the old and the new transform an object is shown.
 */
#include "engine/physics/Simulation.h"
#include "engine/core/Clock.h"
#include "engine/physics/Joints.h"
#include "engine/physics/Physics.h"
#include "engine/physics/WheelSet.h"

namespace engine {

void Simulation::Step() {
    Settle();
    TakeFields();
    // TakeFields only lists colliders and marks bodies; that work must be done before the solver
    // runs.
    Settle();
    for (BodyActor* actor : bodies) {
        // Taken before the moves: Place sets it anew for a jump, which is then shown at once,
        // while a kinematic push keeps the old transform to be blended from.
        actor->transformBefore = actor->rigid.getWorldTransform();
        CarryOutMoves(*actor);
    }
    for (BodyActor* actor : bodies) ApplyForces(*actor);
    for (Joint* joint : joints) joint->Prepare();
    for (BodyActor* actor : bodies)
        if (!actor->wheels.empty()) WheelSet(*this, *actor).Drive();
    for (BodyActor* actor : bodies) {
        actor->velocityBefore = FromLibrary(actor->rigid.getLinearVelocity());
        actor->spinBefore = FromLibrary(actor->rigid.getAngularVelocity());
    }

    world.getSolverInfo().m_restitutionVelocityThreshold = Physics::bounceThreshold;
    // With 0 substeps the library takes exactly one step of this length.
    world.stepSimulation(Clock::StepTime(), 0);
    // Raised after the pairs were compared, so that moves noted from here on bear the number that
    // HasMoved looks for in the next step.
    ++meetings;
    for (Joint* joint : joints)
        if (joint->own) joint->Rejoin(*joint->own);

    for (BodyActor* actor : bodies)
        if (actor->IsAwake()) {
            NoteMove(actor->rigid);
            GuardFastBody(*actor);
            WritePose(*actor);
            CarryAlong(*actor, true);
        }
    KeepDraggedBodies();
    boundsAreOld = true;
    timeOfStep = Clock::Time();
    CollectPairs();
}

void Simulation::TakeFields() {
    const bool layersChanged = std::exchange(layersAsOf, Layers::Changes()) != layersAsOf;
    for (size_t i = 0; i < colliders.size(); ++i) {
        ColliderActor& actor = *colliders[i];
        if (layersChanged || actor.collider.Host()->layer != actor.layer) TakeLayer(actor);
        if (!actor.collider.IsOn() || actor.collider.isTrigger != actor.isTrigger || FormOf(actor) != actor.form)
            List(actor);
        const PhysicsMaterial* material = actor.collider.material;
        if (material ? material->friction != actor.friction || material->bounciness != actor.bounciness
                     : actor.friction != PlainFriction || actor.bounciness != 0)
            TakeSurface(actor);
    }
    for (BodyActor* actor : bodies) TakeFields(*actor);
}

void Simulation::TakeLayer(ColliderActor& actor) {
    actor.layer = Clamp(actor.collider.Host()->layer, 0, 31);
    actor.meets = 0;
    // Bit n stands for layer n: colliding with layers 0 and 3 gives 1 + 8 = 9.
    for (int other = 0; other < 32; ++other) actor.meets |= uint32_t(Layers::Collide(actor.layer, other)) << other;
    RefreshPairs(actor);
}

void Simulation::TakeFields(BodyActor& actor) {
    const Body& body = actor.body;
    btRigidBody& rigid = actor.rigid;
    if (body.kinematic != actor.isKinematic) {
        actor.isKinematic = body.kinematic;
        TellMass(actor);
        rigid.setLinearVelocity({0, 0, 0});
        rigid.setAngularVelocity({0, 0, 0});
        // Out and in again, so that its pairs are sought afresh: CanMeet depends on whether a side
        // is dynamic.
        world.removeRigidBody(&rigid);
        world.addRigidBody(&rigid, -1, -1);
        for (ColliderActor* collider : actor.colliders) List(*collider);  // meshes may turn convex
        rigid.activate(true);
    } else if (body.mass != actor.mass) {
        TellMass(actor);
        rigid.activate();
    }
    if (body.frozen != actor.frozen) {
        actor.frozen = body.frozen;
        const auto free = [&](int x, int y, int z) {
            // Factor 0 holds an axis, 1 leaves it free: with only PositionY frozen the linear
            // factor is (1, 0, 1).
            return btVector3(!(actor.frozen & x), !(actor.frozen & y), !(actor.frozen & z));
        };
        rigid.setLinearFactor(free(Freeze::PositionX, Freeze::PositionY, Freeze::PositionZ));
        rigid.setAngularFactor(free(Freeze::RotationX, Freeze::RotationY, Freeze::RotationZ));
        rigid.activate();
    }
    if (body.detectCollisions != actor.detectsCollisions) {
        actor.detectsCollisions = body.detectCollisions;
        WakeAround(rigid);
        world.refreshBroadphaseProxy(&rigid);
        for (ColliderActor* collider : actor.colliders)
            if (collider->own) world.refreshBroadphaseProxy(collider->own.get());
    }
    if (body.useGravity != actor.hasGravity) {
        actor.hasGravity = body.useGravity;
        rigid.activate();
    }
    const Vector3 centre = body.centreOfMass.value_or(actor.automaticCentre);
    if (!(centre == actor.centre)) MoveCentre(actor, centre);
}

void Simulation::CarryOutMoves(BodyActor& actor) {
    if (!actor.goal && !actor.turnGoal) return;
    const btTransform frame = actor.Frame();
    const Vector3 position = actor.goal.value_or(FromLibrary(frame.getOrigin()));
    const Quaternion rotation = actor.turnGoal.value_or(FromLibrary(frame.getRotation()));
    actor.goal.reset();
    actor.turnGoal.reset();
    Place(actor, actor.TransformOf(position, Normalized(rotation)), actor.isKinematic);
    // IsAwake is false for kinematic bodies, so Step will not write their pose after solving.
    if (actor.isKinematic) WritePose(actor);
}

void Simulation::ApplyForces(BodyActor& actor) {
    btRigidBody& rigid = actor.rigid;
    if (actor.IsAwake()) {
        const float step = Clock::StepTime();
        const Body& body = actor.body;
        Vector3 velocity = FromLibrary(rigid.getLinearVelocity());
        if (body.useGravity) velocity += Physics::gravity * step;
        // push is divided by the mass, boost is not: 10 N s on 2 kg adds 5 m/s.
        velocity += actor.push * rigid.getInvMass() + actor.boost;
        // Kept from going below 0, else strong drag would turn the motion round: with a step of
        // 0.02 s, drag 1 keeps 0.98 of the speed, and drag 100 stops the body where the bare
        // formula gives -1.
        velocity *= std::fmax(0.0f, 1 - body.drag * step);

        Vector3 spin = FromLibrary(rigid.getAngularVelocity());
        spin += FromLibrary(rigid.getInvInertiaTensorWorld() * ToLibrary(actor.twist)) + actor.whirl;
        spin *= std::fmax(0.0f, 1 - body.angularDrag * step);
        spin = ClampLength(spin, body.maxSpin);

        // Setting a velocity passes by the library's factors, so frozen axes are cleared here.
        rigid.setLinearVelocity(ToLibrary(velocity) * rigid.getLinearFactor());
        rigid.setAngularVelocity(ToLibrary(spin) * rigid.getAngularFactor());
    }
    // Also for sleeping and kinematic bodies, so that requests do not pile up until they wake.
    actor.push = actor.boost = actor.twist = actor.whirl = {};
}

/// A limb goes with what it hangs on: shown a part of a step ahead of that, it would float beside it.
static bool IsShownBetweenSteps(const Body& body) {
    if (body.interpolation != Interpolation::None) return true;
    const SceneObject* holder = body.Host()->Parent();
    const Body* above = holder ? holder->Above<Body>() : nullptr;
    return above && IsShownBetweenSteps(*above);
}

void Simulation::WritePose(BodyActor& actor) {
    SceneObject& host = *actor.body.Host();
    btTransform frame = actor.Frame();
    if (shareOfStep < 1 && IsShownBetweenSteps(actor.body)) {
        const btTransform before = actor.FrameOf(actor.transformBefore);
        // At a share of 0.25, an object that rose from 0 to 4 m is shown at 1 m.
        frame.setOrigin(before.getOrigin().lerp(frame.getOrigin(), shareOfStep));
        frame.setRotation(before.getRotation().slerp(frame.getRotation(), shareOfStep));
    }
    actor.position = FromLibrary(frame.getOrigin());
    actor.rotation = FromLibrary(frame.getRotation());
    host.SetPose(actor.position, actor.rotation);
    if (!host.Parent()) return;
    actor.position = host.Position();  // as it reads back, to know it again
    actor.rotation = host.Rotation();
}

void Simulation::KeepDraggedBodies() {
    // Poses written above have carried along what hangs below them; bodies that move freely stay where they are.
    Transform::TellFollowers();
    bool isDone;
    do {
        isDone = true;
        for (BodyActor* actor : listedBodies) {
            // Kinematic bodies go with what carries them. The others are written again from their
            // own transforms, which may in turn drag bodies that hang below them, hence the rounds
            // until none has moved.
            if (actor->isKinematic || !actor->body.Host()->Parent() || !IsMovedByCode(*actor)) continue;
            WritePose(*actor);
            isDone = false;
        }
        if (!isDone) Transform::TellFollowers();
    } while (!isDone);
}

bool Simulation::IsShownBetween(const Body& body) const {
    return shareOfStep < 1 && body.Actor() && body.interpolation != Interpolation::None &&
           !IsMovedByCode(*body.Actor());
}

void Simulation::ShowBetweenSteps() {
    // 0.005 s after a step of 0.02 s gives 0.25; once a whole step has passed it stays at 1.
    const double share = (Clock::Time() - timeOfStep) / Clock::StepTime();
    WriteShownPoses(float(std::clamp(share, 0.0, 1.0)));
}

void Simulation::ShowAsSimulated() {
    WriteShownPoses(1);
}

/// Held by a part of another body: it is shown where that one is shown.
static bool IsCarried(const Body& body) {
    const SceneObject* holder = body.Host()->Parent();
    return body.kinematic && holder && holder->Above<Body>();
}

void Simulation::WriteShownPoses(float share) {
    if (share == shareOfStep) return;
    Settle();  // what code has moved meanwhile stays where it was put
    shareOfStep = share;
    for (BodyActor* actor : bodies)
        if (IsShownBetweenSteps(actor->body) && !IsCarried(actor->body)) WritePose(*actor);
    KeepDraggedBodies();
}

}  // namespace engine
