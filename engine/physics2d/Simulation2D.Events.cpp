/*
 * Tells components what the last step found: broken joints first, then triggers, then contacts.
 * Callbacks may switch off or destroy what is still to be told about, so each pair is tested again
 * right before either side hears of it. A trigger is heard by the collider's object and also by
 * its body's object, a contact by only one of them.
 */
#include "engine/physics2d/Simulation2D.h"
#include "engine/scene/SceneWork.h"

namespace engine {

void Simulation2D::TellEvents() {
    TellBreaks();
    const auto areThere = [](const Collider2D& a, const Collider2D& b) {
        return a.Actor() && b.Actor() && a.Actor()->IsThere() && b.Actor()->IsThere() && a.Actor()->CanMeet(*b.Actor());
    };
    triggers.Deliver([&](PairCall call, Collider2D& a, Collider2D& b, int) {
        // Between the step and this call a collider may have stopped being a trigger, and then the
        // pair is no longer told here.
        if (!areThere(a, b) || !(a.isTrigger || b.isTrigger)) return;
        const auto tell = [call](SceneObject& object, Collider2D& other) {
            switch (call) {
                case PairCall::Enter:
                    return object.Tell(Callback::OnTriggerEnter2D, [&](Component& c) { c.OnTriggerEnter2D(other); });
                case PairCall::Stay:
                    return object.Tell(Callback::OnTriggerStay2D, [&](Component& c) { c.OnTriggerStay2D(other); });
                case PairCall::Exit:
                    return object.Tell(Callback::OnTriggerExit2D, [&](Component& c) { c.OnTriggerExit2D(other); });
            }
        };
        for (auto [own, other] : {std::pair(&a, &b), std::pair(&b, &a)}) {
            // The first side's callbacks may have removed either collider.
            if (!areThere(a, b)) return;
            Body2D* body = own->AttachedBody();
            tell(*own->Host(), *other);
            // A collider on the body's own object would otherwise hear the same call twice.
            if (body && body->Host() != own->Host()) tell(*body->Host(), *other);
        }
    });
    contacts.Deliver([&](PairCall call, Collider2D& a, Collider2D& b, const ContactDetail& detail) {
        if (!areThere(a, b) || a.isTrigger || b.isTrigger) return;
        // The details are kept from the view of a. For b the normals and the relative velocity
        // turn round, so each side gets normals that point toward itself and the speed of the
        // other as seen from it.
        for (auto [own, other, side] : {std::tuple(&a, &b, 1.0f), std::tuple(&b, &a, -1.0f)}) {
            if (!areThere(a, b)) return;
            Body2D* body = own->AttachedBody();
            Contact2D contact{own, other, other->AttachedBody(), detail.points, detail.relativeVelocity * side};
            for (Contact2D::Point& point : contact.points) point.normal *= side;
            // With a body, its object alone hears the contact, even when the collider sits on a
            // child.
            SceneObject& object = body ? *body->Host() : *own->Host();
            switch (call) {
                case PairCall::Enter:
                    object.Tell(Callback::OnContactEnter2D, [&](Component& c) { c.OnContactEnter2D(contact); });
                    break;
                case PairCall::Stay:
                    object.Tell(Callback::OnContactStay2D, [&](Component& c) { c.OnContactStay2D(contact); });
                    break;
                case PairCall::Exit:
                    object.Tell(Callback::OnContactExit2D, [&](Component& c) { c.OnContactExit2D(contact); });
                    break;
            }
        }
    });
}

/// References to a broken joint read as none at once; its object still hears what it was.
void Simulation2D::TellBreaks() {
    // The list is emptied before the callbacks run, so a break noted meanwhile goes into a fresh
    // one.
    for (const Ref<Joint2D>& joint : std::exchange(broken, {})) {
        if (!joint) continue;
        SceneObject& object = *joint->Host();
        const Type& type = joint->GetType();
        // The callback needs a joint to look at while the real one is already gone, so a second
        // component of the same type takes over its field values. It lives only until the
        // callbacks return.
        auto* last = static_cast<Joint2D*>(SceneWork::AddAlone(object, type));
        // The casts to void give the start of the whole object, whatever type the joint has.
        for (const Field& field : type.Fields())
            field.Set(dynamic_cast<void*>(last), field.Get(dynamic_cast<const void*>(joint.Get())));
        SceneWork::TakeDown({joint.Get()});
        object.Tell(Callback::OnJointBreak2D, [&](Component& c) { c.OnJointBreak2D(*last); });
        SceneWork::TakeDown({last});
    }
}

}  // namespace engine
