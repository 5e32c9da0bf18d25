/*
 * Eases its own fill towards that of the followed bar, after a pause whenever a new change begins.
 */
#include "game/characters/fight/BarFollow.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiImage.h"

using namespace engine;

void BarFollow::OnStart() {
    myBar = Get<UiImage>();
    myBar->fill = currentAmount = followBar->fill;
}

void BarFollow::OnUpdate() {
    const float targetAmount = followBar->fill;
    if (waiting || currentAmount == targetAmount) return;
    // Set again only on arrival, so further changes during the move cause no second pause.
    if (std::exchange(readyForWaiting, false)) {
        StartRoutine(Wait(), "Wait");
        return;
    }
    currentAmount = Lerp(currentAmount, targetAmount, speed * Clock::FrameTime());
    // Lerp alone merely approaches the target; snapping ends the move and rearms the pause.
    if (std::fabs(targetAmount - currentAmount) <= 0.0033f) {
        currentAmount = targetAmount;
        readyForWaiting = true;
    }
    myBar->fill = currentAmount;
}

Routine BarFollow::Wait() {
    waiting = true;
    co_await RealSeconds(delay);
    waiting = false;
}

DESCRIBE(BarFollow, Component) {
    FIELDS(followBar, speed, delay);
}
