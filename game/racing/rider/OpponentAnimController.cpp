/*
 * Fits a rival rider to an opponent that may ride against the race and may be worth points. The
 * setup picks the racer's event by direction and tags the shapes when points can be had; later
 * DoTrigger pays them out before RivalRider deals with the hit. Both go by GivesPoints, so tag and
 * reward agree.
 */
#include "game/racing/rider/OpponentAnimController.h"

#include <algorithm>

#include "game/core/ui/AnimLists.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/racing/track_race/BaseAnimController.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/VehicleMotion.h"

using namespace engine;

void OpponentAnimController::InitGameplayAnim() {
    SetAllActive(objectsForBackwards, itsBackwards);
    if (gameplayAnim && itsBackwards)
        gameplayAnim->OnAnimStartEvent.Subscribe(this, &OpponentAnimController::AnimStartListener);
    else if (gameplayAnim)
        gameplayAnim->OnMetaAnimStartEvent.Subscribe(this, &OpponentAnimController::PlayMetaAnim);
    RivalRider::InitGameplayAnim();
    if (!GivesPoints()) return;
    Host()->tag = VehicleLayers::hitPointAddedTag;
    // Reaches only the shapes that are in allColliders by now; one added later keeps its own tag.
    for (const Collider* shape : allColliders) shape->Host()->tag = VehicleLayers::hitPointAddedTag;
}

bool OpponentAnimController::CanTriggerCollider(Collider& shape) {
    const bool isVehicle = IsOfVehicle(shape);
    // Vehicles and the rider's own shapes are both passed to IgnoreContacts, but only a vehicle
    // counts as a trigger.
    if (isVehicle || std::find(allColliders.begin(), allColliders.end(), &shape) != allColliders.end())
        IgnoreContacts(shape);
    return isVehicle;
}

void OpponentAnimController::DoTrigger(Collider& shape) {
    if (GivesPoints()) AddPoints(*shape.Host());
    RivalRider::DoTrigger(shape);
}

void OpponentAnimController::AddPoints(const SceneObject& hitObject) const {
    auto* points = PointsManager::Instance();
    if (!points) return;
    const Vector3 place = hitObject.Position();
    // Shows the points on the rider's first shape, at the spot nearest to what it hit, or at the
    // hit object itself when there are no shapes.
    points->ShowHitNotification(allColliders.empty() ? place : allColliders.front()->Nearest(place),
                                Extensions::Random(pointsToAdd), true, true);
}

Vector3 OpponentAnimController::ExtraVelocity() const {
    return VehicleMotion::ConvertCurrentPlayerPosToForce(RivalRider::ExtraVelocity());
}

DESCRIBE(OpponentAnimController, RivalRider) {
    FIELDS(itsBackwards, objectsForBackwards, startAnimName, addLocalTorqueRand, pointsToAdd);
}
