/*
 * Times named pieces of work with the real-time clock, in one static map from key to stopwatch. A
 * start writes the entry, an end stamps and logs it, and the getters only read it. Ending does not
 * remove the entry, so its time can still be asked for afterwards.
 */
#include "sdk/foundation/core/Performance.h"

#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Diagnostics {

static constexpr const char* Preamble = "Performance:";

double Performance::Stopwatch::Seconds() const {
    // Without an end the clock is read now, so a running measurement gives a larger value later
    // on.
    return end.value_or(engine::Clock::RealTime()) - start;
}

void Performance::StartExecution(const std::string& key) {
    RegisteredExecutions[key] = {engine::Clock::RealTime(), {}};
}

void Performance::EndExecution(const std::string& key) {
    const auto found = RegisteredExecutions.find(key);
    if (found == RegisteredExecutions.end())
        return Log::InfoFormat("{0} The key \"{1}\" not being currently measured. ignoring", Preamble, key);
    // The first end counts: a second call logs the same time again, until a new start replaces the
    // entry.
    if (!found->second.end) found->second.end = engine::Clock::RealTime();
    const double seconds = found->second.Seconds();
    // The cast cuts off the fraction: 0.0125 seconds are logged as 12 ms.
    Log::InfoFormat("{0} Execution of \"{1}\" took {2} ms ({3} ticks)", Preamble, key, int64_t(seconds * 1000),
                    engine::TimeSpan::Seconds(seconds).ticks);
}

std::optional<double> Performance::TryGetExecutionTimeSeconds(const std::string& key) {
    const auto found = RegisteredExecutions.find(key);
    if (found == RegisteredExecutions.end()) return {};
    return found->second.Seconds();
}
std::optional<int64_t> Performance::TryGetExecutionTimeTicks(const std::string& key) {
    const auto seconds = TryGetExecutionTimeSeconds(key);
    return seconds ? std::optional(engine::TimeSpan::Seconds(*seconds).ticks) : std::nullopt;
}

}  // namespace Quorvane::Diagnostics
