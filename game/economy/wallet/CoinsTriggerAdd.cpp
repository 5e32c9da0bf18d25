/*
 * Lets a vehicle drive through a thing on the road and collect it once. OnCreate turns its
 * colliders into triggers; the first contact with the car layer during play switches them off,
 * swaps the looks and pays random points through PointsManager.
 */
#include "game/economy/wallet/CoinsTriggerAdd.h"

#include "engine/math/Random.h"
#include "engine/physics/Collider.h"
#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticlesEnabler.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void CoinsTriggerAdd::OnCreate() {
    // The vehicle gives no points of its own for what it hits here.
    Host()->tag = VehicleLayers::hitPointAddedTag;
    // Inactive shapes are included, so one that is activated later doesn't act as a solid
    // obstacle.
    for (Collider* shape : AllBelow<Collider>(Inactive::Include)) {
        shape->Host()->tag = VehicleLayers::hitPointAddedTag;
        shape->isTrigger = true;
    }
}

void CoinsTriggerAdd::OnTriggerEnter(Collider& other) {
    if (!IsEnabled() || !GameManager::inGameplay || wasCollected || !IsOnCarLayer(other)) return;
    // Set first, because a vehicle with several colliders can enter more than once. Nothing here
    // clears it.
    wasCollected = true;
    SetEnabled(false);
    for (Collider* shape : AllBelow<Collider>(Inactive::Include)) shape->SetEnabled(false);
    SetAllActive(disableOnCollect, false);
    for (const auto& particles : showOnCollect)
        if (particles) particles->EnableParticles();

    const auto [least, below] = pointsToAdd;
    PointsManager* points = PointsManager::Instance();
    // By now the thing is already gone, even when no points are paid.
    if (least <= 0 || below <= 0 || !points) return;
    const Vector3 place = notifPosition ? notifPosition->Position() : other.Position();
    // The max keeps the range from running backwards: {5, 3} is drawn from 5 to 5.
    points->ShowHitNotification(place, Random::Shared().Range(least, std::max(least, below)), true, false);
}

DESCRIBE(CoinsTriggerAdd, Component) {
    FIELDS(disableOnCollect, showOnCollect, notifPosition, pointsToAdd);
}
