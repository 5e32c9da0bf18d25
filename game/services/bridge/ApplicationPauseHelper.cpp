/*
 * Turns the engine's pause and focus callbacks into one shared flag and one event per change, and
 * can free unused resources some time after the player returns.
 */
#include "game/services/bridge/ApplicationPauseHelper.h"

#include "engine/storage/Resources.h"

using namespace engine;

namespace Utils {

void ApplicationPauseHelper::SetPauseState(bool paused) {
    if (IsApplicationPaused == paused) return;
    IsApplicationPaused = paused;
    if (!paused && clearGarbageOnBackFromBackgroundTime > 0) {
        constexpr const char* name = "ClearGarbageCollectorCor";
        // Stopping the earlier wait first means quick repeated returns lead to one release, timed
        // from the latest.
        StopRoutine(name);
        StartRoutine(ReleaseMemory(clearGarbageOnBackFromBackgroundTime), name);
    }
    ApplicationPausedEvent.Raise(paused);
}

Routine ApplicationPauseHelper::ReleaseMemory(float delay) {
    co_await Seconds(delay);
    Resources::ReleaseUnused();
}

DESCRIBE(ApplicationPauseHelper, Component) {
    FIELDS(clearGarbageOnBackFromBackgroundTime);
}

}  // namespace Utils
