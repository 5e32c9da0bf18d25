/*
 * Reads the clock as whole seconds in 32 bits and writes durations as text.
 */
#include "game/services/bridge/TimeUtils.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Clock.h"
#include "engine/text/Format.h"

using namespace engine;

namespace Utils {

int32_t TimeUtils::GetNowSeconds() {
    const auto seconds = int64_t(std::nearbyint(Clock::UtcNow().UnixSeconds()));
    // Clamped while still 64 bits wide; narrowed first, a late time could wrap to a negative
    // number.
    return int32_t(
        std::clamp<int64_t>(seconds, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
}

std::string TimeUtils::GetTimeString(int sec) {
    sec = std::max(sec, 0);
    // 3725 splits into 1, 2 and 5.
    const int hours = sec / 3600, minutes = sec / 60 % 60, seconds = sec % 60;
    return hours < 1 ? Format("{0:00}:{1:00}", minutes, seconds)
                     : Format("{0:00}:{1:00}:{2:00}", hours, minutes, seconds);
}

}  // namespace Utils
