#pragma once
#include "engine/core/Static.h"
#include "sdk/foundation/core/LoggerConfiguratorConfigNode.h"
#include "sdk/foundation/logging/ILoggerOutputConfigLoader.h"

namespace Quorvane::FilteredLoggerConfigurator {

/// Gives the logger the settings of the configuration, and again whenever a patch changes them.
class LoggerConfiguratorOutputLoader : public FilteredLogger::ILoggerOutputConfigLoader,
                                       public std::enable_shared_from_this<LoggerConfiguratorOutputLoader> {
public:
    bool AutogenerateCategories() const override;
    /// Null in the editor.
    OutputConfig Load() override;

    /// The settings in force; null before the first load.
    static std::shared_ptr<LoggerConfiguratorConfigNode> LoggerOutputConfig() { return loggerOutputConfig; }

private:
    void OnConfigNodeUpdatedExternally();
    void OnCoreStarted();

    static inline engine::Static<std::shared_ptr<LoggerConfiguratorConfigNode>> loggerOutputConfig;
    bool followsCore = false;
};

}  // namespace Quorvane::FilteredLoggerConfigurator
