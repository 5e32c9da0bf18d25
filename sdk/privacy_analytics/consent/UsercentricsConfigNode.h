#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/core/ConfigurationValidator.h"

namespace Quorvane::Privacy::Usercentrics::Configuration {

enum class UsercentricsPopupLayout { Default, Sheet, BottomPopup, CenterPopup, Fullscreen };
enum class UsercentricsLoggerLevel { None, Error, Warning, Debug };

/// The consent platform of the legal consents.
class UsercentricsConfigNode : public Quorvane::Config::ConfigNode,
                               public Tools::ConfigurationValidator::IPreBuildValidatedDataAsset {
public:
    static constexpr const char* ConfigKey = "usercentrics";

    std::string settingsId;                                ///< the app's at the platform
    std::string ruleSetId;                                 ///< the platform's default one
    std::string generalRuleSetId, ageRestrictedRuleSetId;  ///< for users not under, and under, child protection
    std::string alternativeRuleSetId;
    UsercentricsPopupLayout popupLayout = UsercentricsPopupLayout::Default;
    bool shouldPauseEngine = true;  ///< while a page of the platform is shown
    UsercentricsLoggerLevel loggerLevel = UsercentricsLoggerLevel::None;
    bool forcePopupDisplay = false;  ///< ask also when the platform finds it not needed

    std::string Key() const override { return ConfigKey; }
    bool IsValid() const override;
    std::vector<Tools::ConfigurationValidator::ValidationResult> ValidatePrebuild(
        const Tools::ConfigurationValidator::ValidationContext& context) const override;
};

}  // namespace Quorvane::Privacy::Usercentrics::Configuration
