/*
 * Counts down the wait of a scheduled call frame by frame and runs it when due; copies share one
 * entry, so a setting or `Cancel` made through one holds for the others too.
 */
#include "engine/panels/Schedule.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace engine::panels {

struct ScheduledCall::Entry {
    std::function<void()> action;
    std::function<bool()> isOver;
    double interval = 0;  ///< milliseconds
    double wait = 0;      ///< until the next run
    bool repeats = false, hasEnded = false;
    uint64_t lastFrame = 0;  ///< in which the element was attached
};

ScheduledCall::ScheduledCall(std::function<void()> action) : entry(std::make_shared<Entry>()) {
    entry->action = std::move(action);
}

ScheduledCall ScheduledCall::Every(double milliseconds) {
    entry->interval = milliseconds;
    entry->repeats = true;
    return *this;
}

ScheduledCall ScheduledCall::Until(std::function<bool()> condition) {
    entry->isOver = std::move(condition);
    entry->repeats = true;
    return *this;
}

void ScheduledCall::Cancel() {
    entry->hasEnded = true;
}

bool ScheduledCall::Step() const {
    const uint64_t frame = Clock::FrameCount();
    // Time counts only if the last step was in the frame just before; after a gap the wait stands
    // still.
    if (std::exchange(entry->lastFrame, frame) + 1 == frame) entry->wait -= Clock::FrameDuration() * 1000.0;
    constexpr double noise = 0.001;
    if (entry->hasEnded || entry->wait > noise) return !entry->hasEnded;
    try {
        if (entry->isOver && entry->isOver()) return false;
        // Set before the action, so one that throws also waits. An interval of 500 starts anew
        // here, and lateness is not carried over.
        entry->wait = entry->interval;
        entry->action();
    } catch (...) {
        Log::Failure("scheduled call of a panel");
    }
    return entry->repeats && !entry->hasEnded;
}

}  // namespace engine::panels
