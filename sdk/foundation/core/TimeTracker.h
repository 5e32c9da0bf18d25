#pragma once
#include <string>

#include "engine/core/Clock.h"

namespace Quorvane::Utility {

/// Measures from its making on, by the clock on the wall.
class TimeTracker {
public:
    int Millis() const { return int((engine::Clock::UtcNow() - startTime).ticks / ticksPerMillisecond); }
    std::string ElapsedMs() const { return std::to_string(Millis()) + "ms"; }

private:
    static constexpr int64_t ticksPerMillisecond = engine::TimeSpan::PerSecond / 1000;

    engine::DateTime startTime = engine::Clock::UtcNow();
};

}  // namespace Quorvane::Utility
