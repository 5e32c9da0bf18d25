#pragma once
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Config {

/// Implementations of service interfaces by key. The start reads them by path: further keys work as well.
struct ServicesConfig {
    std::string assetsServiceType, advertsServiceType, audioServiceType, dataServiceType, localizationServiceType,
        loggerConfiguratorServiceType, pluginsServiceType, stateServiceType, dateTimeServiceType;
};

/// How the SDK starts.
class ServicesFacadeConfigNode : public ConfigNode {
public:
    static constexpr const char* ConfigKey = "servicesFacade";

    bool initializeCoreAutomatically = true;  ///< on the first use of the facade
    std::string remoteConfigHandlerTypeName = "Quorvane.Initialization.PluginsRemoteConfigHandler";
    bool loadRemoteConfigOnInitializationInEditor = true;
    bool waitForRemoteConfig = false;  ///< start the services after the handler's report, when it gives one
    ServicesConfig servicesConfig;
    std::vector<std::string> ignoredInitializationFailureTypes;  ///< full names of classes that may fail to start

    std::string Key() const override { return ConfigKey; }
};

}  // namespace Quorvane::Config
