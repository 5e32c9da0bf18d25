/*
 * Pays the player once for a touch by something on the car layer, whether it arrives as a trigger
 * or as a contact. Both paths meet in AddPoints, where pointsAdded lets the first touch through
 * and a random amount goes to PointsManager.
 */
#include "game/economy/scoring/PointsAddScript.h"

#include <algorithm>

#include "engine/math/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void PointsAddScript::OnStart() {
    // With a bound below 1 the thing counts as already paid, so its colliders keep their tags and
    // a touch gives nothing.
    pointsAdded = std::min(pointsToAdd.x, pointsToAdd.y) < 1;
    if (pointsAdded) return;
    for (const Collider* shape : AllBelow<Collider>(Inactive::Include))
        shape->Host()->tag = VehicleLayers::hitPointAddedTag;  // the vehicle's own scoring passes over it
}

void PointsAddScript::OnTriggerEnter(Collider& other) {
    if (other.Host()->layer == VehicleLayers::CarLayerValue()) AddPoints(other.Position());
}

void PointsAddScript::OnContactEnter(const Contact& contact) {
    if (contact.other->Host()->layer != VehicleLayers::CarLayerValue()) return;
    AddPoints(contact.points.empty() ? contact.other->Position() : contact.points.front().position);
}

void PointsAddScript::AddPoints(const Vector3& position) {
    if (pointsAdded) return;
    pointsAdded = true;
    // Raising the upper bound to the lower one keeps the range from running backwards; 1000 and
    // 1501 draw 1000 to 1500.
    const int least = int(pointsToAdd.x), below = int(pointsToAdd.y);
    if (auto* points = PointsManager::Instance())
        points->ShowHitNotification(position, Random::Shared().Range(least, std::max(least, below)), true, false);
}

DESCRIBE(PointsAddScript, Component) {
    FIELDS(pointsToAdd);
}
