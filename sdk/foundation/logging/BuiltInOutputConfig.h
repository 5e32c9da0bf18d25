#pragma once
#include "sdk/foundation/logging/ILoggerOutputConfigLoader.h"

namespace Quorvane::FilteredLogger::Config {

/// Everything goes to the engine's log: in force until the configuration says otherwise.
class BuiltInOutputConfig : public ILoggerOutputConfig {
public:
    /// In the editor the SDK's own lines are muted.
    std::vector<CategoryConfig> Categories() const override;
    Severity TypeFilter() const override { return EverySeverity; }
    const engine::Type* OutputProviderType() const override;
    bool DisableBuiltInOutput() const override { return false; }
};

class BuiltInOutputConfigLoader : public ILoggerOutputConfigLoader {
public:
    bool AutogenerateCategories() const override { return !config->Categories().empty(); }
    OutputConfig Load() override { return config; }

private:
    std::shared_ptr<BuiltInOutputConfig> config = std::make_shared<BuiltInOutputConfig>();
};

}  // namespace Quorvane::FilteredLogger::Config
