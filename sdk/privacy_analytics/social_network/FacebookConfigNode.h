#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/core/ConfigurationValidator.h"

namespace Quorvane::Facebook::Configuration {

class FacebookConfigNode : public Quorvane::Config::ConfigNode,
                           public Tools::ConfigurationValidator::IPreBuildValidatedDataAsset {
public:
    static constexpr const char *ConfigKey = "facebook", *DefaultNodeFileName = "Facebook Config Node";

    std::string appId, displayName, clientToken;  ///< from the network's page for makers
    bool initializeAutomatically = true;          ///< as soon as the answer about tracking is known
    bool cookie = true;                           ///< this and the next two are handed to the network's library
    bool status = true;
    bool xfbml = false;
    bool enableContentProvider = true;  ///< in the app's manifest; sharing needs it

    std::string Key() const override { return ConfigKey; }
    std::vector<Tools::ConfigurationValidator::ValidationResult> ValidatePrebuild(
        const Tools::ConfigurationValidator::ValidationContext& context) const override;
};

}  // namespace Quorvane::Facebook::Configuration
