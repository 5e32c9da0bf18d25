/*
 * Lets the bodies of a wall loose, once, when a marked object enters its trigger. Init gathers
 * them at creation or at start, as executeInAwake says, and shows the unbroken form if there are
 * two. The hit brings in the broken form before it frees the bodies.
 */
#include "game/level/structures/WallController.h"

#include "engine/math/Random.h"
#include "game/core/utils/Extensions.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

void WallController::OnCreate() {
    if (executeInAwake) Init();
}

void WallController::OnStart() {
    if (!executeInAwake) Init();
}

void WallController::Init() {
    const bool hasTwoForms = noShutterParent && shutterParent;
    const SceneObject& holder = hasTwoForms ? *shutterParent : *Host();
    // Init can also be called as an operation; without this a second call would list the bodies
    // twice.
    wallRigids.clear();
    for (Body* body : holder.AllBelow<Body>(Inactive::Include)) wallRigids.emplace_back(body);
    if (hasTwoForms) ShowBodies(false);
    coll = Get<Collider>();
    if (coll) coll->isTrigger = true;
}

void WallController::ShowBodies(bool on) {
    if (noShutterParent) noShutterParent->SetActive(!on);
    if (shutterParent) shutterParent->SetActive(on);
}

void WallController::OnTriggerEnter(Collider& other) {
    if (wasTriggered || !other.Get<AffectOnKinematicRigids>()) return;
    wasTriggered = true;
    if (coll) coll->SetEnabled(false);
    if (firstHit) ShowBodies(true);
    firstHit = false;
    // Listeners run while the bodies have not yet been let loose by this hit.
    OnTriggerEnterEvent.Raise();
    for (Body* body : wallRigids)
        if (body) LetLoose(*body);
}

void WallController::LetLoose(Body& body) const {
    body.kinematic = false;
    if (!addVehicleVelocity) return;
    // Each body draws its own factors, so the pieces spread: at 20 metres per second, a factor of
    // 0.5 gives 10.
    body.SetVelocity(VehicleMotion::Velocity() * Extensions::Random(velocityFactorMinMax));
    body.SetSpin(VehicleMotion::AngularVelocity() * Extensions::Random(velocityAngularFactorMinMax));
}

DESCRIBE(WallController, Component) {
    FIELDS(executeInAwake, noShutterParent, shutterParent, firstHit, addVehicleVelocity, velocityFactorMinMax,
           velocityAngularFactorMinMax, OnTriggerEnterEvent);
    OPERATIONS(Init);
}
