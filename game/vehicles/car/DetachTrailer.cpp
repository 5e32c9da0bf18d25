/*
 * Cuts the trailer loose a while after JumpTrigger reports the jump. DetachDelay takes it out of
 * the vehicle's hierarchy, removes its joint and then has the damage controller enable collision
 * for its parts.
 */
#include "game/vehicles/car/DetachTrailer.h"

#include "engine/math/Random.h"
#include "engine/physics/Joints.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/triggers/JumpTrigger.h"

using namespace engine;

void DetachTrailer::OnCreate() {
    JumpTrigger::OnJumpEvent.Subscribe(this, &DetachTrailer::OnJump);
    rigid = Get<Body>();
    if (rigid) rigid->interpolation = Interpolation::None;
}

void DetachTrailer::OnStart() {
    // Gathered early, so that the list doesn't depend on what still hangs below at the time of
    // detaching.
    for (Collider* collider : AllBelow<Collider>()) colliders.push_back(collider);
}

void DetachTrailer::OnJump() {
    const bool comesOffLate = ProjectTypeHelper::Is({Edition16});
    // Edition16 waits a random 1.5 to 2.5 seconds, the others 1 second.
    CallAfter(comesOffLate ? Random::Shared().Range(1.5f, 2.5f) : 1, &DetachTrailer::DetachDelay);
}

void DetachTrailer::DetachDelay() {
    Host()->SetParent(nullptr);
    if (rigid) rigid->interpolation = Interpolation::Interpolate;
    if (auto* joint = Get<CharacterJoint>()) Destroy(joint);
    if (damageController)
        for (Collider* collider : colliders) damageController->EnableCollisionForPart(collider);
    // Kinematic bodies stay with the trailer even when the rest are set free.
    if (!unparentNonKinematicRigidsOnDetach) return;
    for (Body* body : AllBelow<Body>())
        if (!body->kinematic) body->Host()->SetParent(nullptr);
}

DESCRIBE(DetachTrailer, engine::Component) {
    FIELDS(damageController, unparentNonKinematicRigidsOnDetach);
    OPERATIONS(DetachDelay);
}
