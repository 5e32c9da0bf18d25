#pragma once
#include <memory>

#include "engine/core/Event.h"
#include "sdk/foundation/logging/ILoggerOutputConfig.h"

namespace Quorvane::FilteredLogger {

/// Brings settings for the log. The logger makes one of each class that it finds.
class ILoggerOutputConfigLoader {
public:
    using OutputConfig = std::shared_ptr<ILoggerOutputConfig>;

    virtual ~ILoggerOutputConfigLoader() = default;

    /// New and old settings; the same object twice when its contents have changed.
    engine::Event<OutputConfig, OutputConfig> LoggerOutputConfigChangedFrom;

    virtual bool AutogenerateCategories() const = 0;
    /// May be null.
    virtual OutputConfig Load() = 0;
};

}  // namespace Quorvane::FilteredLogger
