#pragma once
#include "game/economy/roster/NewCarCounterManager.h"

/// The player's loaded vehicle, or null.
inline RearWheelDrive* CurrentVehicle() {
    const auto* roster = NewCarCounterManager::Instance();
    return roster ? roster->CarScript() : nullptr;
}
