/*
 * Checks the network's settings before a build and describes their fields to the engine.
 */
#include "sdk/privacy_analytics/social_network/FacebookConfigNode.h"

#include "engine/core/Describe.h"

using namespace Quorvane::Tools::ConfigurationValidator;

namespace Quorvane::Facebook::Configuration {

// Missing values are reported as warnings, not errors. With both empty there are two findings,
// with both filled none; the other settings are not looked at.
std::vector<ValidationResult> FacebookConfigNode::ValidatePrebuild(const ValidationContext&) const {
    std::vector<ValidationResult> findings;
    const auto warn = [&](const char* message) { findings.push_back({ValidationSeverity::Warning, message}); };
    if (appId.empty()) warn("'appId' is missing. Please provide a valid Facebook App ID.");
    if (clientToken.empty()) warn("'clientToken' is missing. Please provide a valid Facebook Client Token.");
    return findings;
}

// The list matches the data members of the header one for one.
DESCRIBE(FacebookConfigNode, Quorvane::Config::ConfigNode, IPreBuildValidatedDataAsset) {
    FIELDS(appId, displayName, clientToken, initializeAutomatically, cookie, status, xfbml, enableContentProvider);
}

}  // namespace Quorvane::Facebook::Configuration
