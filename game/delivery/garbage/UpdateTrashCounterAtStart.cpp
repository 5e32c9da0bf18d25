/*
 * Counts the uncleaned trash around a centre, shows the number and switches off the object two
 * levels up once it is zero. A full count tests each pickup it finds, while a decrement only
 * lowers the stored number and relies on one call for each cleaned piece.
 */
#include "game/delivery/garbage/UpdateTrashCounterAtStart.h"

#include <algorithm>

#include "engine/render/Text3D.h"
#include "game/delivery/garbage/TrashPickup.h"

using namespace engine;

void UpdateTrashCounterAtStart::UpdateTrashCounter() {
    // Without a centre of its own, the search starts from this component's position.
    const Vector3 centre = centerTransform ? centerTransform->Position() : Position();
    trashCount = int(std::ranges::count_if(FindAll<TrashPickup>(), [&](const TrashPickup* trash) {
        return !trash->IsSavedAsCleaned() && Distance(trash->Position(), centre) <= trashSearchRadius;
    }));
    ShowCount();
}

void UpdateTrashCounterAtStart::UpdateTrashCounterWithDelay(float delay) {
    CallAfter(delay, &UpdateTrashCounterAtStart::UpdateTrashCounter);
}

void UpdateTrashCounterAtStart::DecTrashCounter() {
    // Stops at 0, so a surplus call shows 0 again and never a negative count.
    trashCount = std::max(0, trashCount - 1);
    ShowCount();
}

void UpdateTrashCounterAtStart::ShowCount() const {
    if (textMesh) textMesh->text = std::to_string(trashCount);
    if (trashCount > 0) return;
    SceneObject* parent = Host()->Parent();
    SceneObject* sign = parent ? parent->Parent() : nullptr;
    if (sign) return sign->SetActive(false);
    Log::Warning(
        "UpdateTrashCounterAtStart: nie można wyłączyć transform.parent.parent, ponieważ obiekt nie ma "
        "wymaganej hierarchii rodziców.");
}

DESCRIBE(UpdateTrashCounterAtStart, Component) {
    FIELDS(textMesh, centerTransform, trashSearchRadius);
    OPERATIONS(UpdateTrashCounter, UpdateTrashCounterWithDelay, DecTrashCounter);
}
