#pragma once
#include <vector>

#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/privacy_analytics/remote_config/OverrideKeyValuePair.h"

namespace Quorvane::Firebase {

/// What the maker's editor does with remote values.
enum class RemoteConfigEditorMode { Disabled, UseAndroidConfiguration, UseWebglConfiguration, UseIosConfiguration };

namespace Configuration {

class FirebaseRemoteConfigConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char *ConfigKey = "core_firebaseRemoteConfig",
                                *DefaultNodeFileName = "Firebase Remote Config Config Node",
                                *OverrideEnabledKey = "firebaseRemoteConfig_override_enable";

    bool delayFetchUntilConsent = false;  ///< fetch nothing before the player was asked
    RemoteConfigEditorMode remoteConfigEditorMode = RemoteConfigEditorMode::Disabled;
    std::string appId, apiKey, projectId;          ///< for editing tools
    std::string coreDiffKey = "CORE_CONFIG_DIFF";  ///< the remote value that holds a patch of the configuration
    bool useOverrideValues = true;                 ///< testers may switch them on
    std::vector<OverrideKeyValuePair> overrideValues;

    std::string Key() const override { return ConfigKey; }

    /// Allowed here and switched on on this phone.
    bool UseOverrideValues() const;
    void SetUseOverrideValues(bool use);
};

}  // namespace Configuration
}  // namespace Quorvane::Firebase
