/*
 * Changes the physics of listed objects in one CallHelper pass: bodies and colliders are added
 * first, then taken away, then objects are switched on and off, and last one body may get a push.
 * Empty entries in the lists are skipped.
 */
#include "game/level/props/KinematicRigidHelper.h"

#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

// Body and collider are checked apart, so an object that already has one keeps it as it is, mass
// included, and gets just the other.
static void AddPhysics(SceneObject& object, float mass) {
    if (!object.Get<Body>()) {
        auto* body = object.Add<Body>();
        body->mass = mass;
        body->interpolation = Interpolation::Interpolate;
    }
    if (object.Get<Collider>()) return;
    auto* shape = object.Add<MeshCollider>();
    if (const auto* renderer = object.Get<Renderer>()) shape->mesh = renderer->Surface();
    shape->convex = true;
}

// Only the body goes. The collider stays and turns solid, so the object still blocks others.
static void RemovePhysics(const SceneObject& object) {
    if (auto* body = object.Get<Body>()) Destroy(body);
    if (auto* shape = object.Get<Collider>()) shape->isTrigger = false;
}

void KinematicRigidHelper::CallHelper() {
    for (SceneObject* object : addRigid)
        if (object) AddPhysics(*object, mass);
    for (SceneObject* object : removeRigid)
        if (object) RemovePhysics(*object);
    SetAllActive(enableGO, true);
    // Hiding comes after showing, so an object in both lists ends up hidden.
    SetAllActive(disableGO, false);
    // A velocity change ignores the body's mass.
    if (useChangeTorque && changeTorqueRigid) changeTorqueRigid->AddForce(changeTorqueValue, ForceMode::VelocityChange);
}

DESCRIBE(KinematicRigidHelper, Component) {
    FIELDS(mass, addRigid, removeRigid, enableGO, disableGO, useChangeTorque, changeTorqueRigid, changeTorqueValue);
    OPERATIONS(CallHelper);
}
