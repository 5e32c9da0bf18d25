#pragma once
#include <string>

#include "sdk/foundation/logging/Severity.h"

namespace engine {
class Object;
}

namespace Quorvane::FilteredLogger::Output {

/// Writes the lines that its settings let through. Called on the thread that logs.
class ILoggerOutput {
public:
    virtual ~ILoggerOutput() = default;

    /// `context` may be null.
    virtual void Log(const std::string& message, uint32_t priority, Severity severity,
                     const engine::Object* context) = 0;
};

}  // namespace Quorvane::FilteredLogger::Output
