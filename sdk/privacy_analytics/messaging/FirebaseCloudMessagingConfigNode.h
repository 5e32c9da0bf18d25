#pragma once
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Firebase::Configuration {

/// Nothing on this phone reads them.
class FirebaseCloudMessagingConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char *ConfigKey = "firebase", *DefaultNodeFileName = "Firebase Cloud Messaging Config Node";

    bool pushManual = false;
    bool developmentForApsEnvironment = false;
    bool requestPermissionOnStart = true;

    std::string Key() const override { return ConfigKey; }
};

}  // namespace Quorvane::Firebase::Configuration
