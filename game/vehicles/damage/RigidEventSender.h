#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/physics/Contact.h"

/// Sits on a body and tells which colliders take part in its contacts, so that parts can react to their own hits.
class RigidEventSender : public engine::Component {
public:
    using OnCollisionDelegate = engine::Event<engine::Collider*>;

    static inline engine::Static<bool> AllowSendEvents{true};  ///< for all of them

    OnCollisionDelegate OnCollisionEnterEvent, OnCollisionStayEvent, OnCollisionExitEvent;

    void OnContactEnter(const engine::Contact& contact) override { Relay(contact, OnCollisionEnterEvent); }
    void OnContactStay(const engine::Contact& contact) override { Relay(contact, OnCollisionStayEvent); }
    void OnContactExit(const engine::Contact& contact) override { Relay(contact, OnCollisionExitEvent); }

private:
    static void Relay(const engine::Contact& contact, const OnCollisionDelegate& event) {
        if (!AllowSendEvents) return;
        event.Raise(contact.other);
        event.Raise(contact.own);
    }
};
