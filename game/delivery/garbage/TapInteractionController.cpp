/*
 * Turns each tap into a pickup or a throw into the truck, and now and then tints what the
 * collector can reach. A tap becomes a ray from the collection camera, and the collider it hits
 * leads to its trash or load zone. The refresh gathers what should be tinted, and the two
 * highlight methods apply the difference to what is remembered as tinted. A throw that fills the
 * truck clears the tints, sends the carried items home and ends the collection after a short wait.
 */
#include "game/delivery/garbage/TapInteractionController.h"

#include <algorithm>

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "game/delivery/garbage/CarryInventory.h"
#include "game/delivery/garbage/FloatingJoystickInput.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/garbage/TruckLoadZone.h"

using namespace engine;

void TapInteractionController::OnUpdate() {
    if (input && input->WasTapThisFrame()) HandleTap(input->TapScreenPosition());
    // Only the tinting is throttled: after a refresh at 10.0 s with an interval of 0.4 the next
    // comes at 10.4 s or later, while taps are looked for in each update.
    if (Clock::Time() < nextHighlightRefreshTime || !IsOn()) return;  // the tap may have ended the collection
    nextHighlightRefreshTime = Clock::Time() + highlightRefreshInterval;
    RefreshHighlights();
}

bool TapInteractionController::IsWithin(float range, const Collider& collider) const {
    // Measured to the nearest point of the collider, not its middle, so a large truck is in reach
    // from its side. Callers check collectorRoot first.
    const Vector3 from = collectorRoot->Position();
    return Distance(from, collider.Nearest(from)) <= range;
}

bool TapInteractionController::CanTakeTrash() const {
    const auto* zone = TruckLoadZone::Instance();
    // A full truck forbids pickups too, as the item could not be thrown in; a scene without a zone
    // sets no such limit.
    return inventory && inventory->CanPickup() && !(zone && zone->IsFull());
}

// Taps

void TapInteractionController::HandleTap(Vector2 position) {
    // The two methods called below use inventory and collectorRoot without a check of their own.
    if (!collectionCamera || !collectorRoot || !inventory) return;
    const Ray sight = collectionCamera->ScreenRay(position);
    const auto hit = Physics::Ray(sight.origin, sight.direction, raycastDistance, interactionMask);
    if (!hit) return;
    if (auto* trash = hit->collider->Above<TrashPickup>())
        TryPickup(*trash, *hit->collider);
    else if (auto* zone = hit->collider->Above<TruckLoadZone>())
        TryThrowIntoTruck(*zone, *hit->collider);
}

void TapInteractionController::TryPickup(TrashPickup& trash, const Collider& touched) {
    if (trash.IsPicked() || !CanTakeTrash() || !IsWithin(TrashInteractionRange, touched)) return;
    if (inventory->TryPickup(&trash)) std::erase(highlightedTrash, &trash);  // it is no longer tinted
}

void TapInteractionController::TryThrowIntoTruck(TruckLoadZone& zone, const Collider& touched) {
    if (zone.IsFull() || inventory->IsEmpty() || !IsWithin(TruckInteractionRange, touched)) return;
    // Fullness is read again because this throw may have taken the last room.
    if (inventory->TryUnloadOne() && zone.IsFull()) EndCollectionOfFullTruck();
}

void TapInteractionController::EndCollectionOfFullTruck() {
    ClearHighlights();
    inventory->ReturnAllCarriedItemsToOriginalPositions();
    // The routine runs on the controller and is static, so it reads nothing of this component
    // after the wait.
    if (auto* controller = GarbageGameController::Instance()) controller->StartRoutine(EndGameSoon(controller));
}

Routine TapInteractionController::EndGameSoon(Ref<GarbageGameController> controller) {
    co_await Seconds(0.45);
    controller->EndGarbageGameMode();
}

// Highlights

void TapInteractionController::RefreshHighlights() {
    if (!collectorRoot) return ClearHighlights();
    const bool canTakeTrash = CanTakeTrash(), canThrow = inventory && !inventory->IsEmpty();
    std::vector<TrashPickup*> desiredTrash;
    TruckLoadZone* desiredZone = nullptr;
    // One search with the larger range serves both: at 6 metres the truck qualifies, while trash
    // is dropped by its own check against 4.
    Physics::Overlap(Physics::Sphere{collectorRoot->Position(), TruckInteractionRange}, nearbyColliders,
                     interactionMask);
    if (nearbyColliders.size() > NearbyColliderBufferSize) nearbyColliders.resize(NearbyColliderBufferSize);
    for (const Collider* collider : nearbyColliders) {
        auto* trash = canTakeTrash ? collider->Above<TrashPickup>() : nullptr;
        if (trash && !trash->IsPicked() && trash->Host()->IsActive() && IsWithin(TrashInteractionRange, *collider))
            desiredTrash.push_back(trash);
        auto* zone = canThrow ? collider->Above<TruckLoadZone>() : nullptr;
        if (zone && !zone->IsFull()) desiredZone = zone;
    }
    HighlightTrash(desiredTrash);
    HighlightZone(desiredZone);
}

void TapInteractionController::HighlightTrash(const std::vector<TrashPickup*>& desired) {
    // Tints that are no longer wanted go first, then new ones are added: with A and B tinted and B
    // and C desired, A is cleared, B is left alone and C is tinted. References that have become
    // null are just removed.
    std::erase_if(highlightedTrash, [&](const Ref<TrashPickup>& trash) {
        const bool stays = trash && std::ranges::count(desired, trash.Get()) > 0;
        if (!stays && trash) trash->SetHighlighted(false);
        return !stays;
    });
    for (TrashPickup* trash : desired) {
        // Trash with several colliders may be listed more than once; the second time it is already
        // in highlightedTrash and is skipped.
        if (std::ranges::count(highlightedTrash, trash, &Ref<TrashPickup>::Get) > 0) continue;
        trash->SetHighlighted(true);
        highlightedTrash.push_back(trash);
    }
}

void TapInteractionController::HighlightZone(TruckLoadZone* desired) {
    if (highlightedLoadZone == desired) return;
    if (highlightedLoadZone) highlightedLoadZone->SetHighlighted(false);
    highlightedLoadZone = desired;
    if (desired) desired->SetHighlighted(true);
}

void TapInteractionController::ClearHighlights() {
    HighlightTrash({});
    HighlightZone(nullptr);
}

DESCRIBE(TapInteractionController, Component) {
    FIELDS(input, collectionCamera, collectorRoot, inventory, interactionMask, raycastDistance,
           highlightRefreshInterval);
}
