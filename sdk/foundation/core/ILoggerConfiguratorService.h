#pragma once
#include <memory>

#include "sdk/foundation/core/IAsyncCoreService.h"

namespace Quorvane::FilteredLogger {
class ILoggerOutputConfig;
}

namespace Quorvane::Logging {

class ILoggerConfiguratorService : public IAsyncCoreService {
public:
    /// The settings of the log that are in force.
    virtual std::shared_ptr<FilteredLogger::ILoggerOutputConfig> LoggerOutputConfig() const = 0;
};

}  // namespace Quorvane::Logging
