/*
 * Switches a list of objects once as the scene begins, and frees an object from its parent at the
 * first update that finds gameplay running.
 */
#include "game/core/utils/ObjectsAtStart.h"

#include "engine/physics/Collider.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

// OnStart tests the opposite of `atCreation`, so only one of the two switches the list.
void EnableObjectAtStart::OnCreate() {
    if (atCreation) SetAllActive(targetObjects, !useAsDisable);
}

void EnableObjectAtStart::OnStart() {
    if (!atCreation) SetAllActive(targetObjects, !useAsDisable);
}

DESCRIBE(EnableObjectAtStart, Component) {
    FIELDS(useAsDisable, atCreation, targetObjects);
}

void UnparentAtGameplayStart::OnUpdate() {
    if (!GameManager::inGameplay) return;
    Host()->SetParent(nullptr);
    if (auto* volume = Get<Collider>(); volume && setIsTriggerToFalse) volume->isTrigger = false;
    SetEnabled(false);
}

DESCRIBE(UnparentAtGameplayStart, Component) {
    FIELDS(setIsTriggerToFalse);
}
