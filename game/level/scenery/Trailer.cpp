#include "game/level/scenery/Trailer.h"

#include "engine/physics/Contact.h"
#include "game/level/PlayerTests.h"
#include "game/level/props/KinematicRigid.h"
#include "game/level/scenery/TrailerPhysics.h"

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
    if (!detachTrailerOnHit || !joint) return;
    Destroy(joint);
    joint = nullptr;
    OnTrailerDetached.Raise();
    for (KinematicRigid* prop : relatedKinematics)
        if (prop) prop->EnableRigid(prop->Position(), false);
}

void Trailer::OnStart() {
    for (Wheel* wheel : AllBelow<Wheel>()) {
        wheels.push_back(wheel);
        wheelsTrans.push_back(wheel->Host()->Child(1));
    }
}

void Trailer::OnUpdate() {
    const Quaternion rotation = wheelToCopyRotation->VisiblePose().rotation;
    for (size_t i = 0; i < wheels.size(); ++i)
        if (wheels[i] && wheelsTrans[i]) wheelsTrans[i]->SetPose(wheels[i]->VisiblePose().position, rotation);
}

DESCRIBE(TrailerPhysics, Component) {
    FIELDS(OnTrailerDetached, detachTrailerOnHit, joint, relatedKinematics);
    OPERATIONS(DetachTrailer);
}
DESCRIBE(Trailer, Component) {
    FIELDS(wheelToCopyRotation);
}
