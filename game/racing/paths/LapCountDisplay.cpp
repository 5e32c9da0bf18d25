/*
 * Writes each lap event into a label. It subscribes on creation because triggers raise the event
 * as early as their own start; lap 2 of 3 reads "2/3" with the default format.
 */
#include "game/racing/paths/LapCountDisplay.h"

#include "engine/text/Format.h"
#include "game/racing/paths/LapCountTrigger.h"

using namespace engine;

void LapCountDisplay::OnCreate() {
    LapCountTrigger::LapCountEvent.Subscribe(this, &LapCountDisplay::UpdateLabel);
}

void LapCountDisplay::UpdateLabel(int lapCount, int totalLapCount) {
    if (lapCountLabel) lapCountLabel->SetText(Format(lapCountFormat, lapCount, totalLapCount));
}

DESCRIBE(LapCountDisplay, Component) {
    FIELDS(lapCountFormat, lapCountLabel);
    OPERATIONS(UpdateLabel);
}
