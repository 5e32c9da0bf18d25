/*
 * Pushes the body beside it with a random velocity and spin, on request or when the KinematicRigid
 * on the same object raises its event, and can release that prop itself.
 */
#include "game/level/props/RigidbodyHelper.h"

#include "game/core/utils/RandomListVector3.h"
#include "game/level/props/KinematicRigid.h"

using namespace engine;

void RigidbodyHelper::OnCreate() {
    auto* prop = Get<KinematicRigid>();
    if (prop && addForceOnKinematicRigidRelease) prop->OnTriggerEnterEvent.Subscribe(this, &RigidbodyHelper::AddForce);
}

void RigidbodyHelper::AddForce() {
    auto* body = Get<Body>();
    if (!body) return;
    // Drawn anew at each call, and independent of the body's mass.
    body->AddForce(RandomVector3{minRandForce, maxRandForce}.Random(), ForceMode::VelocityChange);
    body->AddTorque(RandomVector3{minAngularVelocity, maxAngularVelocity}.Random(), ForceMode::VelocityChange);
}

void RigidbodyHelper::ReleaseKinematicRigid() {
    if (auto* prop = Get<KinematicRigid>()) prop->EnableRigid();
}

DESCRIBE(RigidbodyHelper, Component) {
    FIELDS(addForceOnKinematicRigidRelease, minRandForce, maxRandForce, minAngularVelocity, maxAngularVelocity);
    OPERATIONS(AddForce, ReleaseKinematicRigid);
}
