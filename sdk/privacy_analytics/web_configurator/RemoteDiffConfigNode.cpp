#include "sdk/privacy_analytics/web_configurator/RemoteDiffConfigNode.h"

#include "engine/core/Describe.h"

namespace Quorvane::WebConfigurator::Configuration {

DESCRIBE(RemoteDiffConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(experimentUuid, experimentDiffShortId, diffUuid, groupName);
}

}  // namespace Quorvane::WebConfigurator::Configuration
