/*
 * Describes the start settings and the nested choice of services by their fields. A member added
 * to either class must also be entered in its FIELDS list to become part of the description.
 */
#include "sdk/foundation/core/ServicesFacadeConfigNode.h"

#include "engine/core/Describe.h"

namespace Quorvane::Config {

DESCRIBE(ServicesConfig) {
    FIELDS(assetsServiceType, advertsServiceType, audioServiceType, dataServiceType, localizationServiceType,
           loggerConfiguratorServiceType, pluginsServiceType, stateServiceType, dateTimeServiceType);
}
DESCRIBE(ServicesFacadeConfigNode, ConfigNode) {
    FIELDS(initializeCoreAutomatically, remoteConfigHandlerTypeName, loadRemoteConfigOnInitializationInEditor,
           waitForRemoteConfig, servicesConfig, ignoredInitializationFailureTypes);
}

}  // namespace Quorvane::Config
