/*
 * Passes calls from any thread to one shared logger, which the main thread makes at its first
 * call. Until that logger is ready GetLogger gives null: lines then go unfiltered to the engine's
 * log, questions about display are answered with yes, and changes to the settings are dropped.
 */
#include "sdk/foundation/logging/Log.h"

#include <mutex>

#include "engine/core/Log.h"
#include "engine/core/Threads.h"
#include "sdk/foundation/logging/Logger.h"
#include "sdk/foundation/logging/Outputs.h"
#include "sdk/foundation/logging/Secrets.h"

namespace Quorvane {

static std::mutex lock;  // other threads ask for the logger, too

std::shared_ptr<FilteredLogger::Logger> Log::GetLogger() {
    {
        std::lock_guard guard(lock);
        // A call from within LoadOutputsConfigs ends here with null instead of starting a second
        // logger.
        if (Logger || IsConstructing || !engine::IsMainThread()) return Logger;
        IsConstructing = true;
    }
    // Its settings come from the configuration, which logs while it loads.
    auto made = std::make_shared<FilteredLogger::Logger>();
    // Runs without the lock, because code that logs in here comes back to GetLogger and would
    // block on it. It can't move into the constructor either: it needs shared_from_this.
    made->LoadOutputsConfigs();
    std::lock_guard guard(lock);
    IsConstructing = false;
    return Logger = std::move(made);
}

void Log::Write(Severity severity, uint32_t priority, const engine::Object* context, const Message& message) try {
    // The catch also covers a message's builder, so a failing one does not reach the code that
    // logs.
    if (const auto logger = GetLogger())
        logger->Log(message, priority, severity, context);
    else
        FilteredLogger::Output::EngineOutput().Log(FilteredLogger::Secrets::HideIn(message.GetMessage()), priority,
                                                   severity, context);
} catch (...) {
    engine::Log::Failure("a log line");
}

bool Log::CanDisplayLog(Severity severity, std::source_location caller) {
    // The caller is passed on by hand; the default argument would name this function, and the
    // category rules would judge the wrong one.
    return CanDisplayLog(0, severity, caller);
}
bool Log::CanDisplayLog(uint32_t priority, Severity severity, std::source_location caller) {
    const auto logger = GetLogger();
    return !logger || logger->CanDisplayLog(priority, severity, caller);
}

bool Log::CanDisplayLog(const FilteredLogger::ILoggerOutputConfig& outputConfig, Severity severity,
                        std::source_location caller) {
    return CanDisplayLog(outputConfig, 0, severity, caller);
}
bool Log::CanDisplayLog(const FilteredLogger::ILoggerOutputConfig& outputConfig, uint32_t priority, Severity severity,
                        std::source_location caller) {
    const auto logger = GetLogger();
    return !logger || logger->CanDisplayLog(outputConfig, priority, severity, caller);
}

void Log::AddConfig(const std::shared_ptr<FilteredLogger::ILoggerOutputConfig>& config) {
    if (const auto logger = GetLogger()) logger->AddConfig(config);
}
void Log::RemoveConfig(const std::shared_ptr<FilteredLogger::ILoggerOutputConfig>& config) {
    if (const auto logger = GetLogger()) logger->RemoveConfig(config);
}

bool Log::AutogenerateCategories() {
    const auto logger = GetLogger();
    return logger && logger->AutogenerateCategories;
}
void Log::SetAutogenerateCategories(bool on) {
    // Holds until a loader reports a change, when the logger works the flag out anew.
    if (const auto logger = GetLogger()) logger->AutogenerateCategories = on;
}

}  // namespace Quorvane
