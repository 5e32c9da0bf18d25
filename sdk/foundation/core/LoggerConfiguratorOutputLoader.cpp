/*
 * Loads the log settings from the configuration and tells the logger when they change. Load keeps
 * the current node in a static pointer and listens to its updates. A new start of the core leads
 * back into Load, which moves the subscription to the new node.
 */
#include "sdk/foundation/core/LoggerConfiguratorOutputLoader.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/core/Core.h"

namespace Quorvane::FilteredLoggerConfigurator {

bool LoggerConfiguratorOutputLoader::AutogenerateCategories() const {
    return loggerOutputConfig && loggerOutputConfig->CurrentBuildFilterSettings().autogenerateCategories;
}

LoggerConfiguratorOutputLoader::OutputConfig LoggerConfiguratorOutputLoader::Load() {
    if (engine::Device::facts.inEditor) return nullptr;
    // Needs a loader that is held by a shared_ptr.
    const auto self = shared_from_this();
    // Load runs again after each start of the core; the flag keeps this subscription single.
    if (!std::exchange(followsCore, true))
        Core::InitializationSucceeded.Subscribe(self, &LoggerConfiguratorOutputLoader::OnCoreStarted);
    // Done before the pointer changes, while the old node can still be reached. If the
    // configuration returns the same node, it ends up with one subscription, not two.
    if (loggerOutputConfig)
        loggerOutputConfig->UpdatedExternally.Unsubscribe(
            self, &LoggerConfiguratorOutputLoader::OnConfigNodeUpdatedExternally);
    loggerOutputConfig = Quorvane::Config::ConfigTools::LoadConfig()->GetConfigNode<LoggerConfiguratorConfigNode>(
        LoggerConfiguratorConfigNode::ConfigKey);
    loggerOutputConfig->UpdatedExternally.Subscribe(self,
                                                    &LoggerConfiguratorOutputLoader::OnConfigNodeUpdatedExternally);
    return loggerOutputConfig;
}

/// A core that starts again has new settings objects, and patches reach those only.
void LoggerConfiguratorOutputLoader::OnCoreStarted() {
    // Holding the old settings keeps their address from being used again, so the comparison below
    // is reliable.
    const OutputConfig before = loggerOutputConfig;
    if (Load() != before) LoggerOutputConfigChangedFrom.Raise(before, loggerOutputConfig);
}

void LoggerConfiguratorOutputLoader::OnConfigNodeUpdatedExternally() {
    // A patch changes the node in place, so old and new are the same object here.
    LoggerOutputConfigChangedFrom.Raise(loggerOutputConfig, loggerOutputConfig);
}

DESCRIBE(LoggerConfiguratorOutputLoader, FilteredLogger::ILoggerOutputConfigLoader) {}

}  // namespace Quorvane::FilteredLoggerConfigurator
