/*
 * Switches lights on one at a time in an endless round.
 */
#include "game/level/decoration/LightsAnim.h"

#include "game/core/ui/AnimLists.h"

using namespace engine;

void LightsAnim::OnStart() {
    SetAllActive(lights, false);
    if (!lights.empty()) StartRoutine(RunLights());
}

Routine LightsAnim::RunLights() {
    for (size_t i = 0;; i = (i + 1) % lights.size()) {
        // Only the first light waits: three lights with the default times make a round of 0.9
        // seconds.
        if (i == 0) co_await Seconds(delay);
        if (lights[i]) lights[i]->SetActive(true);
        co_await Seconds(interval);
        if (lights[i]) lights[i]->SetActive(false);
    }
}

DESCRIBE(LightsAnim, Component) {
    FIELDS(interval, delay, lights);
}
