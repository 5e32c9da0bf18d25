#include "sdk/privacy_analytics/messaging/FirebaseCloudMessagingConfigNode.h"

#include "engine/core/Describe.h"

namespace Quorvane::Firebase::Configuration {

DESCRIBE(FirebaseCloudMessagingConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(pushManual, developmentForApsEnvironment, requestPermissionOnStart);
}

}  // namespace Quorvane::Firebase::Configuration
