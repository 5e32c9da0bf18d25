/*
 * Carries the load over when one truck is replaced by another. Before the old truck goes, the
 * pieces' poses are noted relative to its unload point and the pieces are detached; afterwards
 * they get the same poses below the new truck's point. `ExecuteBeforeTruckDestroy` has to run
 * while the old zone is still the instance, `ExecuteAfterTruckDestroy` once the new one is. In
 * between, the notes and the pending flag hold the state.
 */
#include <cmath>

#include "game/delivery/garbage/CarryCounterUI.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/garbage/TruckLoadZone.h"

using namespace engine;

void GarbageGameController::ExecuteBeforeTruckDestroy() {
    const auto* zone = TruckLoadZone::Instance();
    capacityToRestore = zone ? zone->maxLoadCapacity : 0;
    PrepareLoadedTrashForTruckReplacement();
}

void GarbageGameController::ExecuteAfterTruckDestroy() {
    if (auto* zone = TruckLoadZone::Instance()) zone->SetTruckCapacity(capacityToRestore);
    RestoreLoadedTrashAfterTruckReplacement();
}

void GarbageGameController::PrepareLoadedTrashForTruckReplacement() {
    const auto* zone = TruckLoadZone::Instance();
    const SceneObject* point = zone ? zone->UnloadTargetPoint() : nullptr;
    savedTruckLoadBeforeReplacement = zone ? zone->currentLoad : LoadedTrashCount();
    loadedTrashTransferStates.clear();
    for (TrashPickup* trash : loadedTrash) {
        if (!trash) continue;
        SceneObject& object = *trash->Host();
        LoadedTrashTransferState state;
        state.trash = trash;
        state.worldPosition = object.Position();
        state.worldRotation = object.Rotation();
        state.worldScale = object.WorldScale();
        state.wasActive = object.IsActiveSelf();
        state.wasRelativeToTruck = point != nullptr;
        if (point) {
            state.positionRelativeToTruck = point->PointToLocal(state.worldPosition);
            // Takes the point's rotation out: a point turned by 90 degrees and a piece by 120
            // about the same axis leave 30, which is then applied to the new truck whichever way
            // it faces.
            state.rotationRelativeToTruck = point->Rotation().Inverse() * state.worldRotation;
        }
        loadedTrashTransferStates.push_back(state);
        object.SetParent(nullptr);  // else it would go with the old truck
    }
    // Set even when no piece was noted, so that the load count is carried over as well.
    hasPendingTruckReplacement = true;
    Log::Info("GarbageGameController: przygotowano śmieci do zmiany śmieciarki. Liczba śmieci: " +
              std::to_string(loadedTrashTransferStates.size()) +
              ", zapisany load: " + std::to_string(savedTruckLoadBeforeReplacement));
}

/// The local scale that gives a world scale below a parent.
static Vector3 ScaleBelow(const SceneObject& parent, const Vector3& worldScale) {
    // A scale near zero is replaced by 1 to avoid dividing by it; a negative one keeps its sign.
    // Below a parent of scale 2, a world scale of 0.5 becomes 0.25.
    const auto divisor = [](float scale) { return std::fabs(scale) < 0.0001f ? 1 : scale; };
    const Vector3 scale = parent.WorldScale();
    return {worldScale.x / divisor(scale.x), worldScale.y / divisor(scale.y), worldScale.z / divisor(scale.z)};
}

void GarbageGameController::RestoreLoadedTrashAfterTruckReplacement() {
    // Without this a second call would set the load to 0, since the saved value is cleared at the
    // end.
    if (!hasPendingTruckReplacement) return;
    auto* zone = TruckLoadZone::Instance();
    // The notes and the flag are kept here, so the call can be repeated once there is a zone.
    if (!zone)
        return Log::Warning("GarbageGameController: nie można przywrócić śmieci, ponieważ newLoadZone jest nullem.");
    SceneObject* point = zone->UnloadTargetPoint();
    for (const LoadedTrashTransferState& state : loadedTrashTransferStates) {
        if (!state.trash) continue;
        SceneObject& object = *state.trash->Host();
        object.SetParent(point);
        if (state.wasRelativeToTruck)
            object.SetLocalPose(state.positionRelativeToTruck, state.rotationRelativeToTruck);
        else
            object.SetPose(state.worldPosition, state.worldRotation);
        // The new point may be scaled differently from the old, so the local scale is worked out
        // anew to keep the pieces their size.
        object.SetLocalScale(ScaleBelow(*point, state.worldScale));
        object.SetActive(state.wasActive);
    }
    zone->SetCurrentLoad(savedTruckLoadBeforeReplacement);
    // The counter and the markers belonged to the old truck and are tied to the new one.
    if (loadTruckCounterUI) zone->RegisterCounterUI(loadTruckCounterUI);
    PointMarkersAtTruck();
    loadedTrashTransferStates.clear();
    savedTruckLoadBeforeReplacement = 0;
    hasPendingTruckReplacement = false;
    Log::Info("GarbageGameController: przywrócono śmieci po zmianie śmieciarki.");
}
