#pragma once
#include <vector>

#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/privacy_analytics/web_configurator/WebRequestConfiguration.h"

namespace Quorvane::WebConfigurator::Configuration {

/// What the configuration server is asked about. The fields marked "tools" mean nothing to the running game.
class WebConfiguratorConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char *ConfigKey = "ConfigServiceConfigNode",
                                *DefaultNodeFileName = "Web Configurator Config Node",
                                *EditorPlatformId = "engine-editor", *EditorPlatformName = "Editor";

    /// A version of the app that the server knows.
    struct PlatformVersionConfig {
        std::string platformName, versionName, platformVersionConfigUuid;
    };

    std::vector<PlatformVersionConfig> platformVersionConfigs;  ///< one for each platform
    bool useEditorPlatform = false;                             ///< tools
    bool downloadExperimentsInEditor = false;                   ///< tools
    bool uploadConfigOnBuild = true;                            ///< tools
    bool useCustomVersionName = false;
    std::string customVersionName;   ///< in place of the app's version
    std::string panelApplicationId;  ///< the app's at the server
    WebRequestConfiguration webRequestConfiguration;
    bool waitForConsentBeforeDiffDownload = true;  ///< ask the server after the player was asked for legal consent
    bool enableFirebaseFallback = false;           ///< a remote value can forbid the question

    std::string Key() const override { return ConfigKey; }

    std::string PlatformName() const;
    std::string ApplicationVersionName() const;
    void SetApplicationVersionName(const std::string& name);

    /// Empty when the server knows another version, or none.
    std::string GetVersionConfigUuid(const std::string& platformName) const;
    void SetVersionConfigUuid(const std::string& platformName, const std::string& versionName,
                              const std::string& versionConfigUuid);
};

}  // namespace Quorvane::WebConfigurator::Configuration
