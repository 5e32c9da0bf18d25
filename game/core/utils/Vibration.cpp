/*
 * Passes an impact to the device if vibration is on and the pause is over or the call is forced.
 */
#include "game/core/utils/Vibration.h"

#include "game/core/utils/VibrationController.h"

using namespace engine;

void Vibration::Play(ImpactStrength strength, bool force) {
    if (!VibrationController::vibrationEnabled) return;
    if (!force && allowNextSlightVibeTime > Clock::Time()) return;
    // After an impact at 10 seconds, unforced ones are dropped until about 10.15.
    allowNextSlightVibeTime = Clock::Time() + maxVibrationInterval;
    Device::Impact(strength);
}
