#include "game/characters/runner_race/MobileInputReader.h"

#include "game/characters/runner_race/RunnerInputs.h"

using namespace engine;

void MobileInputReader::OnPointerDown(const PointerEvent&) {
    const double now = Clock::Time();
    const bool isSecond = now - lastTapTime < doubleTapThreshold;
    if (isSecond) playerInput->OnTouchRelease();
    lastTapTime = isSecond ? 0 : now;
}

DESCRIBE(MobileInputReader, Component) {
    FIELDS(playerInput, doubleTapThreshold);
}
