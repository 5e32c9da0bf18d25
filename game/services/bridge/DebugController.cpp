/*
 * Keeps the process-wide debug switches and raises an event only when a value really changes. Init
 * is the exception: it announces the debug mode and the switches even when nothing changed, so
 * listeners that subscribed earlier start in step.
 */
#include "game/services/bridge/DebugController.h"

#include "engine/core/Enums.h"

ENUM(DebugValueType, MARKETING_BUILD, HUD_ENABLED, TELEPORT_ENABLED, LENGTH);

bool DebugController::GetDebugValue(DebugValueType valueType) {
    // LENGTH and above read as false, so the array is not indexed past its end.
    return valueType < DebugValueType::LENGTH && debugValues[size_t(valueType)];
}

void DebugController::SetDebugValue(DebugValueType valueType, bool value) {
    if (valueType >= DebugValueType::LENGTH || GetDebugValue(valueType) == value) return;
    debugValues[size_t(valueType)] = value;
    DebugValueChangedEvent.Raise(valueType, value);
}

void DebugController::Init() {
    IsDebugEnabled = false;
    DebugStateChangedEvent.Raise(false);
    for (const auto type :
         {DebugValueType::MARKETING_BUILD, DebugValueType::HUD_ENABLED, DebugValueType::TELEPORT_ENABLED})
        DebugValueChangedEvent.Raise(type, GetDebugValue(type));
}

void DebugController::ChangeDebugState(bool state) {
    if (IsDebugEnabled == state) return;
    IsDebugEnabled = state;
    DebugStateChangedEvent.Raise(state);
}
