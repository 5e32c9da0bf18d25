#pragma once
#include <string>
#include <vector>

#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/config/IVersionedConfigNode.h"

namespace Quorvane::Metadata::Configuration {

/// The documents for players of one language.
struct LocalizedPrivacyPolicyUrls {
    std::string isoLanguageCode;  ///< two letters
    std::string privacyPolicyUrl, termsOfServiceUrl;
};

class ApplicationMetadataConfigNode : public Config::ConfigNode, public Config::IVersionedConfigNode {
public:
    static constexpr const char* ConfigKey = "core_applicationMetadata";
    static constexpr const char* ReportEndpoint = "https://reports.example.org/skadnetwork";

    int companyIndex = 0;                             ///< for the configuration tools
    bool useCustomUrls = false;                       ///< for the configuration tools
    std::string termsOfServiceUrl, privacyPolicyUrl;  ///< for every language without documents of its own
    std::vector<LocalizedPrivacyPolicyUrls> localizedUrls;
    std::string advertisingAttributionReportEndpoint = ReportEndpoint;
    std::string appStoreId;

    std::string Key() const override { return ConfigKey; }
    /// Moves away from the servers that took the reports before.
    bool UpgradeVersion() override;
};

}  // namespace Quorvane::Metadata::Configuration
