/*
 * Gives other services access to the log's settings; it has nothing to start or stop, so both
 * callbacks are called before the methods return.
 */
#pragma once
#include "sdk/foundation/core/AsyncCoreService.h"
#include "sdk/foundation/core/ILoggerConfiguratorService.h"

namespace Quorvane::FilteredLoggerConfigurator {

/// Shows the log's settings to other services.
class LoggerConfiguratorService : public AsyncCoreService<Logging::ILoggerConfiguratorService> {
public:
    std::shared_ptr<FilteredLogger::ILoggerOutputConfig> LoggerOutputConfig() const override;

protected:
    void OnInitialize(std::function<void(bool)> callback) override { callback(true); }
    void OnDeinitialize(std::function<void()> callback) override { callback(); }
};

}  // namespace Quorvane::FilteredLoggerConfigurator
