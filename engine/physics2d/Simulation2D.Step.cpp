/*
 * Runs one step of the game as several shorter library steps. Settings, forces and goals go in
 * through Push, joints follow, the library moves everything, and WritePose carries the result back
 * to the objects. Speeds at first touch are noted while the library steps; contacts and triggers
 * are collected afterwards, when the poses are final. They are only stored here and told later by
 * TellEvents.
 */
#include "engine/physics2d/Simulation2D.h"
#include "engine/physics2d/Physics2D.h"

namespace engine {

namespace {
constexpr int StepsPerStep = 4;
// A clock step of 0.02 s would give 0.005 s.
constexpr float OwnStep = Clock::StepTime() / StepsPerStep;

uint64_t KeyOf(const Collider2D& a, const Collider2D& b) {
    // The smaller id goes into the upper half, so 7 and 3 give the same key in either order. Ids
    // must fit into 32 bits.
    return uint64_t(std::min(a.Id(), b.Id())) << 32 | std::max(a.Id(), b.Id());
}
}  // namespace

void Simulation2D::Push(BodyActor2D& actor) {
    const Body2D& body = actor.body;
    b2Body& rigid = *actor.rigid;
    const b2BodyType type = body.type == Body2D::Type::Dynamic     ? b2_dynamicBody
                            : body.type == Body2D::Type::Kinematic ? b2_kinematicBody
                                                                   : b2_staticBody;
    if (rigid.GetType() != type) {
        const bool stoodStill = rigid.GetType() == b2_staticBody;
        rigid.SetType(type);
        // The library ignores velocities set on a static body. What was asked for meanwhile waits
        // in the actor and is handed over once the body can move.
        if (stoodStill) {
            rigid.SetLinearVelocity(ToLibrary(actor.velocity));
            rigid.SetAngularVelocity(actor.spin * ToRadians);
        }
        if (type == b2_staticBody) {
            actor.velocity = {};
            actor.spin = 0;
        }
        // Changing the type lets the library weigh the body anew, which overwrites the mass set by
        // hand. The same goes for frozen rotation below.
        actor.knownMass = -1;
    }
    if (rigid.IsEnabled() != body.simulated) {
        if (!body.simulated) UntieAll(actor);
        rigid.SetEnabled(body.simulated);
        rigid.SetAwake(true);
    }
    if (rigid.IsFixedRotation() != body.frozenRotation) {
        rigid.SetFixedRotation(body.frozenRotation);
        actor.knownMass = -1;
    }
    rigid.SetBullet(body.detection != Detection::Discrete);
    // A sleeping body would not notice the change and would stay where it hangs.
    if (rigid.GetGravityScale() != body.gravityScale) rigid.SetAwake(true);
    rigid.SetGravityScale(body.gravityScale);
    RefreshMass(actor);

    // Emptied before the return below, so what was asked of a still or switched-off body is lost
    // and doesn't pile up for later.
    const Vector2 force = std::exchange(actor.force, {}), impulse = std::exchange(actor.impulse, {});
    const float torque = std::exchange(actor.torque, 0), angularImpulse = std::exchange(actor.angularImpulse, 0);
    const auto goal = std::exchange(actor.goal, {});
    const auto goalAngle = std::exchange(actor.goalAngle, {});
    if (!body.simulated || type == b2_staticBody) return;

    if (type == b2_dynamicBody && rigid.IsAwake()) {
        // Drag is applied once for the whole step: 2 with a step of 0.02 s leaves 0.96 of the
        // speed. The lower bound of 0 keeps a large drag from turning the motion round.
        rigid.SetLinearVelocity(std::max(0.0f, 1 - body.drag * Clock::StepTime()) * rigid.GetLinearVelocity());
        rigid.SetAngularVelocity(std::max(0.0f, 1 - body.angularDrag * Clock::StepTime()) * rigid.GetAngularVelocity());
    }
    // Applying a force wakes the body, so a zero one is left out to let it sleep.
    if (force.SquaredLength() > 0) rigid.ApplyForceToCenter(ToLibrary(force), true);
    if (torque != 0) rigid.ApplyTorque(torque, true);
    if (impulse.SquaredLength() > 0) rigid.ApplyLinearImpulseToCenter(ToLibrary(impulse), true);
    if (angularImpulse != 0) rigid.ApplyAngularImpulse(angularImpulse, true);

    if (goal || goalAngle) rigid.SetAwake(true);
    // Turned first, because the move of a dynamic body below reads the angle back from it.
    if (goalAngle) rigid.SetTransform(rigid.GetPosition(), *goalAngle * ToRadians);
    if (!goal) return;
    if (type == b2_dynamicBody) {
        rigid.SetTransform(ToLibrary(*goal), rigid.GetAngle());
    } else {  // on its way it pushes what it meets
        actor.velocityAfterMove = rigid.GetLinearVelocity();
        // The speed is chosen so that the goal is reached after all own steps together: 0.1 m in
        // 0.02 s makes 5 m/s. WritePose then puts the earlier velocity back.
        rigid.SetLinearVelocity(1 / Clock::StepTime() * (ToLibrary(*goal) - rigid.GetPosition()));
    }
}

void Simulation2D::WritePose(BodyActor2D& actor) {
    b2Body& rigid = *actor.rigid;
    // Comes before the early return, so that the speed of a move never outlives its step.
    if (actor.velocityAfterMove) rigid.SetLinearVelocity(*std::exchange(actor.velocityAfterMove, {}));
    if (rigid.GetType() == b2_staticBody || !rigid.IsEnabled()) return;
    SceneObject& object = *actor.body.Host();
    const Vector3 position = object.Position();
    const Vector3 angles = object.Angles();
    const Vector2 now = FromLibrary(rigid.GetPosition());
    const float angle = rigid.GetAngle() * ToDegrees;
    const auto isAt = [&](const Vector3& place, float turn) {
        return place.x == now.x && place.y == now.y && std::fabs(AngleDifference(turn, angle)) <= 0.0001f;
    };
    // One that has not moved by itself follows its object, which its parents may have taken along.
    if (rigid.GetType() == b2_kinematicBody && isAt(actor.writtenPosition, actor.writtenRotation.Angles().z))
        return RefreshBody(actor);
    // Writes only what the simulation has changed. Depth and tilt out of the plane stay as the
    // object has them.
    if (!isAt(position, angles.z))
        object.SetPose({now.x, now.y, position.z}, Quaternion::Euler(angles.x, angles.y, angle));
    // Read back from the object rather than taken from the library, as the conversion may round.
    // RefreshBody compares exact bits and would otherwise take this write for a move from outside.
    actor.writtenPosition = object.Position();
    actor.writtenRotation = object.Rotation();
}

void Simulation2D::Step() {
    if (bodies.empty() && colliders.empty()) return;
    poseChanges = 0;  // fields of colliders may have changed without a pose
    Refresh();
    // Joints come after the bodies, since springs work out their stiffness from the masses that
    // Push has just set.
    for (BodyActor2D* body : bodies) Push(*body);
    for (Joint2D* joint : joints) RefreshJoint(*joint);
    world.SetGravity(ToLibrary(Physics2D::gravity));
    meetings.clear();
    for (int i = 0; i < StepsPerStep; ++i) {
        world.Step(OwnStep, 8, 3);
        // Asked after each own step, as the library only knows the force of the latest one.
        NoteBreaks();
    }
    // Cleared between the own steps, a force would act for only a quarter of the time.
    world.ClearForces();
    // Moving a parent takes its children along, so a child's own pose must be written after it.
    std::ranges::stable_sort(bodies, {}, [](const BodyActor2D* actor) {  // parents first
        int depth = 0;
        for (const SceneObject* object = actor->body.Host(); object; object = object->Parent()) ++depth;
        return depth;
    });
    for (BodyActor2D* body : bodies) WritePose(*body);
    CollectContacts();
    CollectTriggers();
    // The poses just written are known already, so a question asked before anything else moves
    // needs no new Refresh.
    poseChanges = Transform::Changes();
}

void Simulation2D::NoteBreaks() {
    for (Joint2D* joint : joints)
        if (joint->joint && joint->joint->GetReactionForce(1 / OwnStep).Length() > joint->breakForce) {
            broken.emplace_back(joint);
            Untie(*joint);
        }
    // Removed after the loop, because erasing inside it would upset the walk through the same
    // list.
    for (Joint2D* joint : broken) std::erase(joints, joint);
}

// Who touches whom

bool Simulation2D::ShouldCollide(b2Fixture* a, b2Fixture* b) {
    return ColliderActor2D::Of(*a).CanMeet(ColliderActor2D::Of(*b));
}

/// The first word of a step about a pair comes before it was solved: that is the speed at which they met.
void Simulation2D::NoteMeeting(b2Contact& contact) {
    b2Fixture &a = *contact.GetFixtureA(), &b = *contact.GetFixtureB();
    if (a.IsSensor() || b.IsSensor()) return;
    Collider2D *first = &ColliderActor2D::Of(a).collider, *second = &ColliderActor2D::Of(b).collider;
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    const b2Vec2 point = manifold.points[0];
    b2Vec2 velocity =
        b.GetBody()->GetLinearVelocityFromWorldPoint(point) - a.GetBody()->GetLinearVelocityFromWorldPoint(point);
    // Kept as the velocity of the collider with the higher id seen from the one with the lower,
    // whichever the library names first.
    if (first->Id() > second->Id()) {
        std::swap(first, second);
        velocity = -velocity;
    }
    // An entry that exists stays, so later own steps, already slowed by the impact, don't replace
    // the first speed.
    meetings.try_emplace(KeyOf(*first, *second), Meeting{first, second, FromLibrary(velocity)});
}

void Simulation2D::CollectContacts() {
    for (b2Contact* contact = world.GetContactList(); contact; contact = contact->GetNext()) {
        b2Fixture &a = *contact->GetFixtureA(), &b = *contact->GetFixtureB();
        // The library also lists pairs whose bounds merely overlap.
        if (!contact->IsTouching() || a.IsSensor() || b.IsSensor()) continue;
        Collider2D &one = ColliderActor2D::Of(a).collider, &other = ColliderActor2D::Of(b).collider;
        const bool isSwapped = one.Id() > other.Id();
        b2WorldManifold manifold;
        contact->GetWorldManifold(&manifold);
        ContactDetail detail;
        // The library's normal points from its first fixture to its second. It is turned here to
        // point at the collider with the lower id.
        for (int i = 0; i < contact->GetManifold()->pointCount; ++i)
            detail.points.push_back(
                {FromLibrary(manifold.points[i]), FromLibrary(manifold.normal) * (isSwapped ? 1.0f : -1.0f)});
        if (const auto meeting = meetings.find(KeyOf(one, other)); meeting != meetings.end())
            detail.relativeVelocity = meeting->second.relativeVelocity;
        contacts.Add(one, other, true, std::move(detail));
    }
    for (const auto& [key, meeting] : meetings)  // also those that parted within the step
        if (meeting.first && meeting.second)
            contacts.Add(*meeting.first, *meeting.second, true, {{}, meeting.relativeVelocity});
    // A pair outlives a time without forces: no exit, no second enter.
    contacts.EndStep([](Collider2D& a, Collider2D& b) {
        // Neither side can be pushed, so the library drops the contact though nothing has parted.
        // Such a pair is kept unless it is now set to be ignored.
        const auto rests = [](const Collider2D& one) {
            const Body2D* body = one.AttachedBody();
            return !one.isTrigger && one.Actor()->IsThere() && (!body || body->type != Body2D::Type::Dynamic);
        };
        return rests(a) && rests(b) && !Collider2D::PairIgnored(a, b);
    });
}

/// The library pairs no two bodies that stand still or follow their objects, so triggers look around by themselves.
void Simulation2D::CollectTriggers() {
    struct Around : b2QueryCallback {
        std::vector<b2Fixture*> fixtures;
        bool ReportFixture(b2Fixture* fixture) override {
            fixtures.push_back(fixture);
            return true;
        }
    };
    for (ColliderActor2D* trigger : colliders) {
        if (!trigger->isTrigger || !trigger->IsThere()) continue;
        for (b2Fixture* own : trigger->fixtures) {
            Around around;
            // The bounds give only a rough choice; the exact shapes are tested below.
            world.QueryAABB(&around, own->GetAABB(0));
            for (b2Fixture* other : around.fixtures) {
                ColliderActor2D& met = ColliderActor2D::Of(*other);
                // At least one side needs a body, so two colliders that merely stand in the scene
                // don't trigger each other. Circles, edges and polygons have a single part, hence
                // index 0.
                if ((trigger->body || met.body) && trigger->CanMeet(met) &&
                    b2TestOverlap(own->GetShape(), 0, other->GetShape(), 0, own->GetBody()->GetTransform(),
                                  other->GetBody()->GetTransform()))
                    triggers.Add(trigger->collider, met.collider, true);
            }
        }
    }
    // Each step searches anew, so a pair not found this time has ended.
    triggers.EndStep([](Collider2D&, Collider2D&) { return false; });
}

}  // namespace engine
