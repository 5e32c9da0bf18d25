/*
 * Hands out the settings that LoggerConfiguratorOutputLoader keeps, and describes the service and
 * its interface for the facade. The service holds no settings itself, so the answer depends on the
 * loader and not on whether the service is started.
 */
#include "sdk/foundation/core/LoggerConfiguratorService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/LoggerConfiguratorOutputLoader.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Quorvane {

// Null until the loader has loaded, and so in the editor too, where Load returns before it sets
// anything.
std::shared_ptr<FilteredLogger::ILoggerOutputConfig>
FilteredLoggerConfigurator::LoggerConfiguratorService::LoggerOutputConfig() const {
    return LoggerConfiguratorOutputLoader::LoggerOutputConfig();
}

namespace Logging {
DESCRIBE(ILoggerConfiguratorService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/loggerConfiguratorServiceType",
                                 "Quorvane.FilteredLoggerConfigurator.LoggerConfiguratorService"});
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
}  // namespace Logging

namespace FilteredLoggerConfigurator {
// The host and input services name this one's interface as a service to start after; making this
// one wait for either of them would close a circle.
DESCRIBE(LoggerConfiguratorService, Logging::ILoggerConfiguratorService) {
    MARK(RequiredServicesAttribute());
}
}  // namespace FilteredLoggerConfigurator

}  // namespace Quorvane
