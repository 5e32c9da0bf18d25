/*
 * Waits once, then shows the listed objects at a fixed interval; the routine starts when
 * StartSequence is called.
 */
#include "game/vehicles/traffic/HelicoptersController.h"

using namespace engine;

namespace Tanks {

Routine HelicoptersController::Sequence() {
    co_await Seconds(startDelay);
    for (size_t i = 0; i < animations.size(); ++i) {
        if (animations[i]) animations[i]->SetActive(true);
        // Empty entries are waited for too.
        co_await Seconds(animationsDelay);
    }
}

}  // namespace Tanks

DESCRIBE(Tanks::HelicoptersController, Component) {
    FIELDS(animations, startDelay, animationsDelay);
    OPERATIONS(StartSequence);
}
