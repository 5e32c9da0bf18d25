/*
 * Declares the outputs that settings can name by OutputProviderType; they hold no state, so one
 * can serve several settings or be made for a single line.
 */
#pragma once
#include "sdk/foundation/logging/ILoggerOutput.h"

namespace Quorvane::FilteredLogger::Output {

/// The engine's log.
class EngineOutput : public ILoggerOutput {
public:
    void Log(const std::string& message, uint32_t priority, Severity severity, const engine::Object* context) override;
};

/// The standard output.
class ConsoleOutput : public ILoggerOutput {
public:
    void Log(const std::string& message, uint32_t priority, Severity severity, const engine::Object* context) override;
};

}  // namespace Quorvane::FilteredLogger::Output
