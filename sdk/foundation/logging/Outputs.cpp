/*
 * Ends the path of a line: one class picks the engine's call by severity, the other prints the
 * bare text. Neither uses the priority or the context.
 */
#include "sdk/foundation/logging/Outputs.h"

#include <cstdio>

#include "engine/core/Describe.h"
#include "engine/core/Log.h"

namespace Quorvane::FilteredLogger::Output {

void EngineOutput::Log(const std::string& message, uint32_t, Severity severity, const engine::Object*) {
    // Compared as a whole, so a mix such as Info | Warning, 3, writes nothing.
    if (severity == Severity::Info) engine::Log::Info(message);
    if (severity == Severity::Warning) engine::Log::Warning(message);
    if (severity == Severity::Error) engine::Log::Error(message);
}

void ConsoleOutput::Log(const std::string& message, uint32_t, Severity severity, const engine::Object*) {
    if (severity == Severity::Info || severity == Severity::Warning || severity == Severity::Error)
        std::puts(message.c_str());
}

DESCRIBE(ILoggerOutput) {
    IS_INTERFACE;
}
DESCRIBE(EngineOutput, ILoggerOutput) {}
DESCRIBE(ConsoleOutput, ILoggerOutput) {}

}  // namespace Quorvane::FilteredLogger::Output
