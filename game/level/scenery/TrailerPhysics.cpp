/*
 * Lets a trailer settle for a second before physics takes it over, and breaks its hitch when
 * something on the car layer touches it.
 */
#include "game/level/scenery/TrailerPhysics.h"

#include "engine/physics/Contact.h"
#include "engine/physics/Wheel.h"
#include "game/level/PlayerTests.h"
#include "game/level/props/KinematicRigid.h"

using namespace engine;

Routine TrailerPhysics::Settle() {
    for (Wheel* wheel : AllBelow<Wheel>(Inactive::Include)) wheel->motorTorque = -1;
    co_await Seconds(1);
    if (auto* body = Get<Body>()) body->kinematic = false;
    Host()->SetParent(nullptr);
}

void TrailerPhysics::OnContactEnter(const Contact& contact) {
    if (IsOnCarLayer(*contact.other)) DetachTrailer();
}

void TrailerPhysics::DetachTrailer() {
    // A missing joint means the hitch has already broken, so further hits do nothing.
    if (!detachTrailerOnHit || !joint) return;
    Destroy(joint);
    // Cleared before the event is raised, so a listener that calls DetachTrailer again changes
    // nothing.
    joint = nullptr;
    OnTrailerDetached.Raise();
    for (KinematicRigid* prop : relatedKinematics)
        if (prop) prop->EnableRigid(prop->Position(), false);
}

DESCRIBE(TrailerPhysics, Component) {
    FIELDS(OnTrailerDetached, detachTrailerOnHit, joint, relatedKinematics);
    OPERATIONS(DetachTrailer);
}
