/*
 * Replaces outdated report addresses in a loaded configuration and lists the fields of both
 * configuration types for DESCRIBE.
 */
#include "sdk/foundation/metadata/ApplicationMetadataConfigNode.h"

#include "engine/core/Describe.h"

namespace Quorvane::Metadata::Configuration {

bool ApplicationMetadataConfigNode::UpgradeVersion() {
    // The comparison is exact, so an address that somebody set for themselves stays.
    for (const char* former : {"https://sdk.example.org/skadnetwork", "https://sdk.example.org/v2/skadnetwork"})
        if (advertisingAttributionReportEndpoint == former) {
            // The new value matches neither former address, so a second call changes nothing and
            // returns false.
            advertisingAttributionReportEndpoint = ReportEndpoint;
            return true;
        }
    return false;
}

DESCRIBE(LocalizedPrivacyPolicyUrls) {
    FIELDS(isoLanguageCode, privacyPolicyUrl, termsOfServiceUrl);
}
DESCRIBE(ApplicationMetadataConfigNode, Config::ConfigNode) {
    FIELDS(companyIndex, useCustomUrls, termsOfServiceUrl, privacyPolicyUrl, localizedUrls,
           advertisingAttributionReportEndpoint, appStoreId);
}

}  // namespace Quorvane::Metadata::Configuration
