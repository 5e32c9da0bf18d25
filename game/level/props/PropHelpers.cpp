/*
 * Holds two helpers for scene objects. One gives the body beside it a random push, either on
 * request or when the KinematicRigid on the same object raises its event, and can also set that
 * prop loose. The other adds and removes physics on listed objects, switches objects on and off
 * and can push one body. Both push by velocity change, so mass makes no difference.
 */
#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "game/core/utils/RandomListVector3.h"
#include "game/level/props/KinematicRigid.h"
#include "game/level/props/KinematicRigidHelper.h"
#include "game/level/props/RigidbodyHelper.h"

using namespace engine;

void RigidbodyHelper::OnCreate() {
    auto* prop = Get<KinematicRigid>();
    // Subscribed at creation, so the push is in place before the prop can be hit in play.
    if (prop && addForceOnKinematicRigidRelease) prop->OnTriggerEnterEvent.Subscribe(this, &RigidbodyHelper::AddForce);
}

void RigidbodyHelper::AddForce() {
    // Looked up at each call, because the object may have no body; then nothing happens.
    auto* body = Get<Body>();
    if (!body) return;
    body->AddForce(RandomVector3{minRandForce, maxRandForce}.Random(), ForceMode::VelocityChange);
    body->AddTorque(RandomVector3{minAngularVelocity, maxAngularVelocity}.Random(), ForceMode::VelocityChange);
}

void RigidbodyHelper::ReleaseKinematicRigid() {
    // Called without arguments, EnableRigid treats the release as not caused by the player's car.
    if (auto* prop = Get<KinematicRigid>()) prop->EnableRigid();
}

static void AddPhysics(SceneObject& object, float mass) {
    if (!object.Get<Body>()) {
        auto* body = object.Add<Body>();
        body->mass = mass;
        body->interpolation = Interpolation::Interpolate;
    }
    // An existing collider is left untouched, even if it isn't convex.
    if (object.Get<Collider>()) return;
    auto* shape = object.Add<MeshCollider>();
    if (const auto* renderer = object.Get<Renderer>()) shape->mesh = renderer->Surface();
    shape->convex = true;
}

static void RemovePhysics(const SceneObject& object) {
    if (auto* body = object.Get<Body>()) Destroy(body);
    // A trigger lets things pass, so the collider that stays behind is made solid.
    if (auto* shape = object.Get<Collider>()) shape->isTrigger = false;
}

void KinematicRigidHelper::CallHelper() {
    // Adding runs before removing, and both run before any object is switched on or off.
    for (SceneObject* object : addRigid)
        if (object) AddPhysics(*object, mass);
    for (SceneObject* object : removeRigid)
        if (object) RemovePhysics(*object);
    for (SceneObject* object : enableGO)
        if (object) object->SetActive(true);
    for (SceneObject* object : disableGO)
        if (object) object->SetActive(false);
    if (useChangeTorque && changeTorqueRigid) changeTorqueRigid->AddForce(changeTorqueValue, ForceMode::VelocityChange);
}

DESCRIBE(RigidbodyHelper, Component) {
    FIELDS(addForceOnKinematicRigidRelease, minRandForce, maxRandForce, minAngularVelocity, maxAngularVelocity);
    OPERATIONS(AddForce, ReleaseKinematicRigid);
}
DESCRIBE(KinematicRigidHelper, Component) {
    FIELDS(mass, addRigid, removeRigid, enableGO, disableGO, useChangeTorque, changeTorqueRigid, changeTorqueValue);
    OPERATIONS(CallHelper);
}
