#pragma once
#include <vector>

#include "engine/core/Types.h"
#include "sdk/foundation/logging/CategoryConfig.h"

namespace Quorvane::FilteredLogger {

/// The settings of one output.
class ILoggerOutputConfig {
public:
    virtual ~ILoggerOutputConfig() = default;

    virtual std::vector<Config::CategoryConfig> Categories() const = 0;
    /// Severities that the output takes at all. Asked on the thread that logs.
    virtual Severity TypeFilter() const = 0;
    /// The class of the output; null: it writes nothing.
    virtual const engine::Type* OutputProviderType() const = 0;
    /// While these settings are in force the engine's log gets nothing by the built-in ones.
    virtual bool DisableBuiltInOutput() const = 0;
};

}  // namespace Quorvane::FilteredLogger
