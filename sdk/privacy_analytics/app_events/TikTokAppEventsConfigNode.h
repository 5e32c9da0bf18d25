/*
 * Declares the settings TikTokAppEventsService starts from, which also serve when remote values
 * are absent or empty, and a check of them before a build.
 */
#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/core/ConfigurationValidator.h"

namespace Quorvane::TikTokAppEvents::Configuration {

class TikTokAppEventsConfigNode : public Quorvane::Config::ConfigNode,
                                  public Tools::ConfigurationValidator::IPreBuildValidatedDataAsset {
public:
    // TikTokAppEventsService looks the node up by the same text that Key returns, so both use this
    // constant.
    static constexpr const char *ConfigKey = "TikTokAppEventsConfigNode",
                                *DefaultNodeFileName = "TikTok App Events Config Node";

    std::string androidAppId;        ///< in the phone's store
    std::string androidAccessToken;  ///< this and the next: of the network; remote values win
    std::string androidTiktokAppId;
    // As above: the app id comes from here alone, the other two yield to remote values.
    std::string iosAppId, iosAccessToken, iosTiktokAppId;
    bool enableDebugMode = false;  ///< for tests only

    std::string Key() const override { return ConfigKey; }
    std::vector<Tools::ConfigurationValidator::ValidationResult> ValidatePrebuild(
        const Tools::ConfigurationValidator::ValidationContext& context) const override;
};

}  // namespace Quorvane::TikTokAppEvents::Configuration
