/*
 * Describes the fields of the settings node and warns before a build when debug mode is on.
 */
#include "sdk/privacy_analytics/app_events/TikTokAppEventsConfigNode.h"

#include "engine/core/Describe.h"

using namespace Quorvane::Tools::ConfigurationValidator;

namespace Quorvane::TikTokAppEvents::Configuration {

std::vector<ValidationResult> TikTokAppEventsConfigNode::ValidatePrebuild(const ValidationContext&) const {
    // An empty list means there is nothing to report.
    if (!enableDebugMode) return {};
    return {{ValidationSeverity::Warning, "Debug mode is enabled. Disable before release."}};
}

DESCRIBE(TikTokAppEventsConfigNode, Quorvane::Config::ConfigNode, IPreBuildValidatedDataAsset) {
    // A new setting has to be listed here as well as declared in the header.
    FIELDS(androidAppId, androidAccessToken, androidTiktokAppId, iosAppId, iosAccessToken, iosTiktokAppId,
           enableDebugMode);
}

}  // namespace Quorvane::TikTokAppEvents::Configuration
