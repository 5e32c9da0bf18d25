/*
 * Hands texts from scene events to the log. Category rules see these methods as the callers, not
 * the object that raised the event.
 */
#include "sdk/foundation/logging/LogEvents.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::FilteredLogger {

void LogEvents::Info(std::string text) {
    Log::Info(text);
}
void LogEvents::Warning(std::string text) {
    Log::Warning(text);
}
void LogEvents::Error(std::string text) {
    Log::Error(text);
}

DESCRIBE(LogEvents, engine::Component) {
    OPERATIONS(Info, Warning, Error);
}

}  // namespace Quorvane::FilteredLogger
