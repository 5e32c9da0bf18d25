#include "game/racing/paths/LapCountTrigger.h"

#include "game/level/PlayerTests.h"

using namespace engine;

void LapCountTrigger::TellLap() {
    LapCountEvent.Raise(lapCount, totalLapCount);
    OnLapCountEvent.Raise(lapCount, totalLapCount);
}

void LapCountTrigger::OnTriggerEnter(Collider& other) {
    if (wasEnter || (!IsOnCarLayer(other) && !VehicleOf(other))) return;
    wasEnter = true;
    ++lapCount;
    TellLap();
    OnHitEvent.Raise();
    SetEnabled(false);
}

DESCRIBE(LapCountTrigger, Component) {
    FIELDS(totalLapCount, lapCount, OnLapCountEvent, OnHitEvent);
}
