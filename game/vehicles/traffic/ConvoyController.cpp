/*
 * Shows the listed objects in order from a routine, started with the level or by a call to
 * StartSequence.
 */
#include "game/vehicles/traffic/ConvoyController.h"

using namespace engine;

namespace Tanks {

void ConvoyController::OnStart() {
    if (!startManually) StartSequence();
}

Routine ConvoyController::Sequence() {
    for (size_t i = 0; i < animations.size(); ++i) {
        if (animations[i]) animations[i]->SetActive(true);
        // An empty entry still takes its turn's delay.
        co_await Seconds(delay);
    }
}

}  // namespace Tanks

DESCRIBE(Tanks::ConvoyController, Component) {
    FIELDS(animations, delay, startManually);
    OPERATIONS(StartSequence);
}
