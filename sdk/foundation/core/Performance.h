#pragma once
#include <map>
#include <optional>
#include <string>

#include "engine/core/Static.h"

namespace Quorvane::Diagnostics {

/// Measures pieces of work by name.
class Performance {
public:
    /// Begins anew when the key is being measured.
    static void StartExecution(const std::string& key);
    /// Logs the result.
    static void EndExecution(const std::string& key);
    /// Nothing for a key that was never measured.
    static std::optional<double> TryGetExecutionTimeSeconds(const std::string& key);
    static std::optional<int64_t> TryGetExecutionTimeTicks(const std::string& key);

    // For a profiler, which the game has none of.
    static void BeginProfilerSample(const std::string&) {}
    static void EndProfilerSample() {}

private:
    struct Stopwatch {
        double start = 0;
        std::optional<double> end;
        double Seconds() const;
    };
    static inline engine::Static<std::map<std::string, Stopwatch>> RegisteredExecutions;
};

}  // namespace Quorvane::Diagnostics
