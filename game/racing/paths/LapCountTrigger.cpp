/*
 * Announces the lap at its start and once more, raised by one, when a car passes through, then
 * switches itself off.
 */
#include "game/racing/paths/LapCountTrigger.h"

#include "game/level/PlayerTests.h"
#include "game/racing/track_race/ReviveController.h"

using namespace engine;

/// A resumed race goes on in the lap that it had reached.
void LapCountTrigger::OnStart() {
    if (ReviveController::ItsRevive) lapCount = std::max<int>(lapCount, ReviveController::ReviveLap);
    TellLap();
}

void LapCountTrigger::TellLap() {
    LapCountEvent.Raise(lapCount, totalLapCount);
    OnLapCountEvent.Raise(lapCount, totalLapCount);
}

void LapCountTrigger::OnTriggerEnter(Collider& other) {
    // A second collider entering after the first must not count another lap.
    if (wasEnter || (!IsOnCarLayer(other) && !VehicleOf(other))) return;
    wasEnter = true;
    // Stored before the events go out, so listeners already find the new lap.
    ReviveController::ReviveLap = ++lapCount;
    TellLap();
    OnHitEvent.Raise();
    SetEnabled(false);
}

DESCRIBE(LapCountTrigger, Component) {
    FIELDS(totalLapCount, lapCount, OnLapCountEvent, OnHitEvent);
}
