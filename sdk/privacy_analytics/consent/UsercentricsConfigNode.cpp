#include "sdk/privacy_analytics/consent/UsercentricsConfigNode.h"

#include "engine/core/Describe.h"

using namespace Quorvane::Tools::ConfigurationValidator;

namespace Quorvane::Privacy::Usercentrics::Configuration {

bool UsercentricsConfigNode::IsValid() const {
    return !ageRestrictedRuleSetId.empty() && !generalRuleSetId.empty() && ConfigNode::IsValid();
}

std::vector<ValidationResult> UsercentricsConfigNode::ValidatePrebuild(const ValidationContext&) const {
    if (!ruleSetId.empty()) return {};
    return {{ValidationSeverity::Warning, "Rule set ID is not set."}};
}

ENUM(UsercentricsPopupLayout, Default, Sheet, BottomPopup, CenterPopup, Fullscreen);
ENUM(UsercentricsLoggerLevel, None, Error, Warning, Debug);
DESCRIBE(UsercentricsConfigNode, Quorvane::Config::ConfigNode, IPreBuildValidatedDataAsset) {
    FIELDS(settingsId, ruleSetId, generalRuleSetId, ageRestrictedRuleSetId, alternativeRuleSetId, popupLayout,
           shouldPauseEngine, loggerLevel, forcePopupDisplay);
}

}  // namespace Quorvane::Privacy::Usercentrics::Configuration
