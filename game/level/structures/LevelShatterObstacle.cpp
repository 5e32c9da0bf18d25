/*
 * Breaks an obstacle once when something of a vehicle enters its trigger. Setup gathers the shards
 * and, if there is a whole model, shows that in their place. A hit swaps the two, lets the shards
 * loose, pushes what lies ahead of the hitter and hands the same body on to the related obstacles.
 */
#include "game/level/structures/LevelShatterObstacle.h"

#include "game/core/utils/Extensions.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/HitSound.h"
#include "game/level/PlayerTests.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarPart.h"

using namespace engine;

void LevelShatterObstacle::OnCreate() {
    collider = Get<Collider>();
    if (!shatterParent) shatterParent = Host();
    // An object without children is its own single shard. Its collider then stays enabled after
    // the hit, because nothing else gives it a shape.
    disableMainCollider = shatterParent->ChildCount() > 0;
    if (disableMainCollider)
        pieces.Collect(*shatterParent);
    else
        pieces = {{Get<Body>()}, {collider}};
    if (wholeObject) wholeObject->SetActive(true);
    shatterParent->SetActive(!wholeObject);
}

void LevelShatterObstacle::OnTriggerEnter(Collider& other) {
    if (isTriggered) return;
    if (const RearWheelDrive* vehicle = VehicleOf(other))
        HitTarget(vehicle->rigid, false);
    else if (const auto* marked = other.Above<AffectOnKinematicRigids>())
        HitTarget(marked->rigid, false);
    else if (const auto* part = other.Get<CarPart>())
        HitTarget(part->rigid, false);
}

void LevelShatterObstacle::HitTarget(Body* hitRigid, bool itsRelatedObject) {
    if (isTriggered) return;
    // Set before the related obstacles are called, so two that name each other don't call back and
    // forth without end.
    isTriggered = true;
    if (!hitRigid) return;
    if (disableMainCollider && collider) collider->SetEnabled(false);
    if (!itsRelatedObject) AddPointsAndSound(hitRigid->Position());
    if (wholeObject) {
        wholeObject->SetActive(false);
        shatterParent->SetActive(true);
    }
    pieces.SetLoose(true);
    BlastAhead(*hitRigid, explosionForce, explosionRadius);
    // They get the hitter's body too, so a group of three gives points and sound once, for the one
    // that was reached.
    for (LevelShatterObstacle* related : relatedShatterObjects)
        if (related) related->HitTarget(hitRigid, true);
    OnTriggered.Raise();
}

void LevelShatterObstacle::AddPointsAndSound(const Vector3& position) const {
    // Only the points depend on the manager and the switch; the sound plays either way.
    if (auto* score = PointsManager::Instance(); score && addPointsOnHit) score->ShowHitNotification(position, false);
    PlayHitSound(clipsOnTrigger, clipsPitchRandom, Extensions::Random(clipsSoundRandom));
}

DESCRIBE(LevelShatterObstacle, Component) {
    FIELDS(OnTriggered, clipsOnTrigger, clipsPitchRandom, clipsSoundRandom, addPointsOnHit, wholeObject, shatterParent,
           explosionForce, explosionRadius, relatedShatterObjects);
}
