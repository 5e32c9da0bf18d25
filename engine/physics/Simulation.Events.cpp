/*
 * Turns the contacts the library found into enter, stay and exit calls on components. CollectPairs
 * hands touching pairs to the two trackers, triggers and contacts, and writes a record for each
 * contact that somebody listens to. TellEvents then delivers the calls, looking records up by
 * number, so they must stay untouched between the two. Callbacks may switch colliders off, which
 * is why the second side is checked again before it is told.
 */
#include "engine/physics/Simulation.h"

namespace engine {

// Keeps the answer while the number of components and the id of the last one are unchanged, which
// spares asking each type for every contact. The object needs at least one component.
bool Listening::HearsContacts(const SceneObject& object) {
    const std::vector<Component*>& components = object.Components();
    if (components.size() == count && components.back()->Id() == last) return hears;
    count = components.size();
    last = components.back()->Id();
    return hears = std::ranges::any_of(components, [](const Component* component) {
               const Type& type = component->GetType();
               return type.Overrides(Callback::OnContactEnter) || type.Overrides(Callback::OnContactStay) ||
                      type.Overrides(Callback::OnContactExit);
           });
}

void Simulation::CollectPairs() {
    constexpr float ContactDistance = 0.01f;
    // Numbers handed out in the step before are void from here on.
    records.clear();
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        const btCollisionObject &a = *manifold.getBody0(), &b = *manifold.getBody1();
        const bool isTrigger = !a.hasContactResponse() || !b.hasContactResponse();
        for (int k = 0; k < manifold.getNumContacts(); ++k) {
            const btManifoldPoint& point = manifold.getContactPoint(k);
            // A positive distance is a gap. At 0.008 a solid pair still counts as touching, while
            // a trigger needs a distance of 0 or less.
            if (point.getDistance() > (isTrigger ? 0 : ContactDistance)) continue;
            ColliderActor &one = *ActorOf(a, point.m_index0), &other = *ActorOf(b, point.m_index1);
            if (isTrigger)
                triggers.Add(one.collider, other.collider, true);
            else
                AddContact(manifold, one, other);
            break;  // all points of a manifold belong to one pair
        }
    }
    triggers.EndStep([](Collider&, Collider&) { return false; });
    // A pair outlives a time without forces: no exit, no second enter.
    contacts.EndStep([](Collider& a, Collider& b) {
        return !a.isTrigger && !b.isTrigger && !a.Actor()->IsDynamic() && !b.Actor()->IsDynamic() &&
               !Collider::PairIgnored(a, b);
    });
}

// The solver has already changed a dynamic body's velocity when contacts are read, so the state
// saved before the step is used. A spin of (0, 0, 2) adds (0, 2, 0) at a point 1 m along x. A
// kinematic body isn't changed by the solver and gives its present velocity; no body means rest.
static Vector3 VelocityBefore(const BodyActor* actor, const btVector3& point) {
    if (!actor) return {};
    if (actor->isKinematic)
        return FromLibrary(actor->rigid.getVelocityInLocalPoint(point - actor->rigid.getCenterOfMassPosition()));
    return actor->velocityBefore + Cross(actor->spinBefore, FromLibrary(point - actor->transformBefore.getOrigin()));
}

void Simulation::AddContact(btPersistentManifold& manifold, ColliderActor& a, ColliderActor& b) {
    const auto hears = [](ColliderActor& actor) {
        return actor.body ? actor.body->listening.HearsContacts(*actor.body->body.Host())
                          : actor.listening.HearsContacts(*actor.collider.Host());
    };
    const bool isHeard = hears(a) || hears(b);
    if (!isHeard) return contacts.Add(a.collider, b.collider, false);

    // The size before the new record is added is that record's index.
    contacts.Add(a.collider, b.collider, true, int(records.size()));
    ContactRecord& record = records.emplace_back();
    // The record is written from the side of the collider with the lower id, and TellContact turns
    // it round for the other. The library's normal points from its second object to its first, so
    // after a swap it is negated and still points at our first.
    const bool isSwapped = a.collider.Id() > b.collider.Id();
    ColliderActor &first = isSwapped ? b : a, &second = isSwapped ? a : b;
    for (int i = 0; i < manifold.getNumContacts(); ++i) {
        const btManifoldPoint& point = manifold.getContactPoint(i);
        const Vector3 normal = FromLibrary(point.m_normalWorldOnB) * (isSwapped ? -1.0f : 1.0f);
        const btVector3& position = point.getPositionWorldOnB();
        // The first point alone stands for the speed of the whole contact.
        if (i == 0)
            record.relativeVelocity = VelocityBefore(second.body, position) - VelocityBefore(first.body, position);
        // Adds up, over at most four points, the push on the first collider along the normals.
        record.impulse += normal * point.getAppliedImpulse();
        record.points[record.count++] = {FromLibrary(position), normal, &first.collider, &second.collider};
    }
}

void Simulation::TellEvents() {
    const auto areOn = [](const Collider& a, const Collider& b) { return a.Actor() && b.Actor(); };
    // Exit means moved apart: a pair that can't be one any more ends without a call.
    const auto haveParted = [](const Collider& a, const Collider& b, bool asTrigger) {
        // Also drops the exit of a pair that changed between trigger and solid since it met.
        return (a.isTrigger || b.isTrigger) == asTrigger && CanMeet(*a.Actor(), *b.Actor());
    };

    triggers.Deliver([&](PairCall call, Collider& first, Collider& second, std::monostate) {
        if (call == PairCall::Exit && !haveParted(first, second, true)) return;
        TellTrigger(call, first, second);
        if (areOn(first, second)) TellTrigger(call, second, first);
    });

    contacts.Deliver([&](PairCall call, Collider& first, Collider& second, int number) {
        if (call == PairCall::Exit && !haveParted(first, second, false)) return;
        // A parted pair has no contact in this step, so its exit carries no points, impulse or
        // velocity.
        const ContactRecord none{};
        const ContactRecord& record = call == PairCall::Exit ? none : records[number];
        TellContact(call, first, second, record, true);
        // The first call may have switched a collider off, and TellContact reads the actors of
        // both.
        if (areOn(first, second)) TellContact(call, second, first, record, false);
    });
}

void Simulation::TellTrigger(PairCall call, Collider& own, Collider& other) {
    // Indexed by the call's number, so the order must match PairCall.
    constexpr Callback callbacks[] = {Callback::OnTriggerEnter, Callback::OnTriggerStay, Callback::OnTriggerExit};
    const auto tell = [&](SceneObject& object) {
        object.Tell(callbacks[int(call)], [&](Component& component) {
            if (call == PairCall::Enter) component.OnTriggerEnter(other);
            if (call == PairCall::Stay) component.OnTriggerStay(other);
            if (call == PairCall::Exit) component.OnTriggerExit(other);
        });
    };
    // Looked up before anyone is told, as a callback may take the actor away. The collider's
    // object hears first, then the body's if it is another one.
    SceneObject* bodyHost = own.Actor()->body ? own.Actor()->body->body.Host() : nullptr;
    tell(*own.Host());
    if (bodyHost && bodyHost != own.Host()) tell(*bodyHost);
}

// Unlike a trigger call, this goes to one object only: the body's, or the collider's own if there
// is no body.
void Simulation::TellContact(PairCall call, Collider& own, Collider& other, const ContactRecord& record, bool isFirst) {
    constexpr Callback callbacks[] = {Callback::OnContactEnter, Callback::OnContactStay, Callback::OnContactExit};
    const auto bodyOf = [](const Collider& collider) {
        const BodyActor* actor = collider.Actor()->body;
        return actor ? &actor->body : nullptr;
    };
    // A copy, because both sides share the record. For the second side normals, impulse and
    // velocity change sign: a push of (0, 5, 0) on the first is (0, -5, 0) on the second.
    std::array<Contact::Point, 4> points = record.points;
    if (!isFirst)
        for (Contact::Point& point : points) {
            point.normal = -point.normal;
            std::swap(point.own, point.other);
        }
    const float side = isFirst ? 1 : -1;
    // The points are a view into the local copy, so a component must not keep them after its call.
    const Contact contact{&own,
                          &other,
                          bodyOf(other),
                          {points.data(), size_t(record.count)},
                          record.relativeVelocity * side,
                          record.impulse * side};
    const Body* body = bodyOf(own);
    (body ? body->Host() : own.Host())->Tell(callbacks[int(call)], [&](Component& component) {
        if (call == PairCall::Enter) component.OnContactEnter(contact);
        if (call == PairCall::Stay) component.OnContactStay(contact);
        if (call == PairCall::Exit) component.OnContactExit(contact);
    });
}

}  // namespace engine
