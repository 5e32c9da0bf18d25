#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/core/ConfigurationValidator.h"

namespace Quorvane::Attribution::AppsFlyer::Configuration {

enum class AppsFlyerCustomerUserIdSource { GameServices, DeveloperProvided };

class AppsFlyerConfigNode : public Quorvane::Config::ConfigNode,
                            public Tools::ConfigurationValidator::IPreBuildValidatedDataAsset {
public:
    static constexpr const char *ConfigKey = "appsFlyer", *DefaultNodeFileName = "AppsFlyer Config Node";

    std::string devKey;  ///< of the maker
    // Whoever asks first brings these two in line with the older field.
    mutable AppsFlyerCustomerUserIdSource customerUserIdSource = AppsFlyerCustomerUserIdSource::GameServices;
    mutable bool customerUserIdSourceMigrationCompleted = false;
    bool userInviteAttribution = false;  ///< needs `oneLinkId`
    std::string oneLinkId;               ///< template of invitations: 4 characters
    bool debugMode = false;
    float additionalDataTimeoutSeconds = 5;  ///< for sources that have one; 0: wait until all have answered
    bool startRequiresCustomUserId = false;  ///< the older field; not in the configuration's text

    std::string Key() const override { return ConfigKey; }
    void OnWillSerialize() override { MigrateCustomerUserIdSourceIfNeeded(); }
    void OnDeserialization() override { MigrateCustomerUserIdSourceIfNeeded(); }
    bool IsValid() const override;
    std::vector<Tools::ConfigurationValidator::ValidationResult> ValidatePrebuild(
        const Tools::ConfigurationValidator::ValidationContext& context) const override;

private:
    void MigrateCustomerUserIdSourceIfNeeded() const;
};

}  // namespace Quorvane::Attribution::AppsFlyer::Configuration
