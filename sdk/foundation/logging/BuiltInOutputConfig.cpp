/*
 * Supplies the settings that send lines to the engine's log, and describes the logging types to
 * the engine. Logger::LoadOutputsConfigs picks loaders out of the engine's types by their base.
 */
#include "sdk/foundation/logging/BuiltInOutputConfig.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "sdk/foundation/logging/Outputs.h"

namespace Quorvane::FilteredLogger {

namespace Config {

std::vector<CategoryConfig> BuiltInOutputConfig::Categories() const {
    if (!engine::Device::facts.inEditor) return {};
    // None shares no bit with a severity, so this rule refuses the lines of callers under
    // Quorvane; with an empty list TypeFilter alone decides.
    return {{.category = "Quorvane", .logTypeFilter = Severity::None}};
}

const engine::Type* BuiltInOutputConfig::OutputProviderType() const {
    return &engine::Types::Of<Output::EngineOutput>();
}

DESCRIBE(BuiltInOutputConfigLoader, ILoggerOutputConfigLoader) {}
DESCRIBE(CategoryConfig) {
    FIELDS(category, logTypeFilter, minimumPriority, readOnlyCategory);
}

}  // namespace Config

FLAGS(Severity, None, Info, Warning, Error, All);
DESCRIBE(ILoggerOutputConfig) {
    IS_INTERFACE;
}
DESCRIBE(ILoggerOutputConfigLoader) {
    IS_INTERFACE;
}

}  // namespace Quorvane::FilteredLogger
