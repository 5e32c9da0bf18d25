/*
 * Checks the provider's settings and carries an older flag over into customerUserIdSource. The
 * migration takes effect once per node, guarded by a flag that is serialized with it; IsValid and
 * the serialization hooks trigger it. Validity depends on the invitation settings and the base
 * class, while a missing dev key yields only a warning before a build.
 */
#include "sdk/privacy_analytics/attribution/AppsFlyerConfigNode.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/logging/Log.h"

using namespace Quorvane::Tools::ConfigurationValidator;

namespace Quorvane::Attribution::AppsFlyer::Configuration {

bool AppsFlyerConfigNode::IsValid() const {
    MigrateCustomerUserIdSourceIfNeeded();
    constexpr size_t oneLinkIdLength = 4;
    if (userInviteAttribution && oneLinkId.empty()) {
        Log::WarningFormat("{0} :: {1} :: one link ID is empty.", "AppsFlyerConfigNode", "IsValid");
        return false;
    }
    // size() counts bytes: `Ab12` passes, `Ab123` does not.
    if (userInviteAttribution && oneLinkId.size() != oneLinkIdLength) {
        Log::WarningFormat("{0} :: {1} :: one link ID didn't contain the correct format, and should have 4 characters.",
                           "AppsFlyerConfigNode", "IsValid");
        return false;
    }
    return ConfigNode::IsValid();
}

std::vector<ValidationResult> AppsFlyerConfigNode::ValidatePrebuild(const ValidationContext&) const {
    if (!devKey.empty()) return {};
    return {{ValidationSeverity::Warning, "AppsFlyer dev key is empty."}};
}

void AppsFlyerConfigNode::MigrateCustomerUserIdSourceIfNeeded() const {
    if (customerUserIdSourceMigrationCompleted) return;
    // Until the flag is set, this overwrites whatever customerUserIdSource holds: true gives
    // DeveloperProvided, false gives GameServices.
    customerUserIdSource = startRequiresCustomUserId ? AppsFlyerCustomerUserIdSource::DeveloperProvided
                                                     : AppsFlyerCustomerUserIdSource::GameServices;
    customerUserIdSourceMigrationCompleted = true;
    Log::InfoFormat("{0} :: {1} :: Migrated legacy Customer User ID config fields to customerUserIdSource.",
                    "AppsFlyerConfigNode", "MigrateCustomerUserIdSourceIfNeeded");
}

ENUM(AppsFlyerCustomerUserIdSource, GameServices, DeveloperProvided);

DESCRIBE(AppsFlyerConfigNode, Quorvane::Config::ConfigNode, IPreBuildValidatedDataAsset) {
    FIELDS(devKey, customerUserIdSource, customerUserIdSourceMigrationCompleted, userInviteAttribution, oneLinkId,
           debugMode, additionalDataTimeoutSeconds);
    // Described but kept out of the JSON, so a node filled from JSON alone migrates with the
    // field's value in memory, false by default.
    FIELD(startRequiresCustomUserId).NotInJson();
}

}  // namespace Quorvane::Attribution::AppsFlyer::Configuration
