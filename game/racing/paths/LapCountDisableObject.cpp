/*
 * Switches two groups of objects in opposite directions when a certain lap is told. Creation puts
 * both groups into their state for the beginning, and the lap event later flips them.
 */
#include "game/racing/paths/LapCountDisableObject.h"

#include "game/racing/paths/LapCountTrigger.h"

using namespace engine;

void LapCountDisableObject::OnCreate() {
    UpdateObjects(disableFromLap == 1);
    LapCountTrigger::LapCountEvent.Subscribe(this, &LapCountDisableObject::TryUpdatObjects);
}

void LapCountDisableObject::TryUpdatObjects(int lapCount, int) {
    // Only the matching lap acts; later ones leave the objects as they are.
    if (lapCount == disableFromLap) UpdateObjects(true);
}

void LapCountDisableObject::UpdateObjects(bool triggered) {
    for (const auto& object : objectToEnableOnTrigger)
        if (object) object->SetActive(triggered);
    for (const auto& object : objectToDisableOnTrigger)
        if (object) object->SetActive(!triggered);
}

DESCRIBE(LapCountDisableObject, Component) {
    FIELDS(disableFromLap, objectToEnableOnTrigger, objectToDisableOnTrigger);
    OPERATIONS(TryUpdatObjects, UpdateObjects);
}
