/*
 * Answers which platform and app version the configuration server is asked about, and finds the
 * uuid stored for that pair. The version comes from the device facts or, when the switch is on,
 * from a custom name. Storing and looking up both go by platform name, and the lookup also demands
 * that the stored version equal the current one. The descriptions at the end decide how the fields
 * are read and written.
 */
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorConfigNode.h"

#include <algorithm>

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "sdk/foundation/config/JsonDisableRemoteChangesAttribute.h"
#include "sdk/foundation/core/Platform.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Serialization::JsonSchema::JsonDisableRemoteChangesAttribute;

namespace Quorvane::WebConfigurator::Configuration {

std::string WebConfiguratorConfigNode::PlatformName() const {
    return Platform::CurrentPlatformName();
}

std::string WebConfiguratorConfigNode::ApplicationVersionName() const {
    return useCustomVersionName ? customVersionName : engine::Device::facts.version;
}

// The name is stored even while the switch is off, and ApplicationVersionName returns it as soon
// as useCustomVersionName is turned on.
void WebConfiguratorConfigNode::SetApplicationVersionName(const std::string& name) {
    customVersionName = name;
    if (!useCustomVersionName)
        Log::WarningFormat(
            "Setting version name, but the '{0}' is disabled, so this value will not be used. Enable "
            "'{0}' manually.",
            "useCustomVersionName");
}

// Versions are compared as plain text: an entry for "1.2" gives "" when the app is at "1.2.0". A
// platform without an entry gives "" as well, and the two cases differ only in the warning logged.
std::string WebConfiguratorConfigNode::GetVersionConfigUuid(const std::string& platformName) const {
    const auto found = std::ranges::find(platformVersionConfigs, platformName, &PlatformVersionConfig::platformName);
    if (found == platformVersionConfigs.end()) {
        Log::WarningFormat("Version Config was not uploaded for platform '{0}'", platformName);
        return "";
    }
    if (found->versionName == ApplicationVersionName()) return found->platformVersionConfigUuid;
    Log::WarningFormat("Version Config was uploaded for version '{0}', which is different from current version '{1}'",
                       found->versionName, ApplicationVersionName());
    return "";
}

void WebConfiguratorConfigNode::SetVersionConfigUuid(const std::string& platformName, const std::string& versionName,
                                                     const std::string& versionConfigUuid) {
    auto found = std::ranges::find(platformVersionConfigs, platformName, &PlatformVersionConfig::platformName);
    // Insertion may move the vector's storage, so the iterator is taken from its result. An
    // existing entry is overwritten below, which keeps one entry for each platform, and the uuid
    // of the former version is lost.
    if (found == platformVersionConfigs.end()) found = platformVersionConfigs.insert(found, {platformName});
    found->versionName = versionName;
    found->platformVersionConfigUuid = versionConfigUuid;
}

// The address and the three paths carry JsonDisableRemoteChangesAttribute, while timeoutSeconds
// does not. A new path needs the mark too if it is to be treated like them.
DESCRIBE(WebRequestConfiguration) {
    FIELD(requestUrl).With(JsonDisableRemoteChangesAttribute());
    FIELD(getDiffEndpoint).With(JsonDisableRemoteChangesAttribute());
    FIELD(getDiffByNameEndpoint).With(JsonDisableRemoteChangesAttribute());
    FIELD(cancelExperimentDiffDistributionEndpoint).With(JsonDisableRemoteChangesAttribute());
    FIELDS(timeoutSeconds);
}
DESCRIBE(WebConfiguratorConfigNode::PlatformVersionConfig) {
    FIELDS(platformName, versionName, platformVersionConfigUuid);
}
DESCRIBE(WebConfiguratorConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(platformVersionConfigs);
    // This field and the next two are for the tools, so they are kept out of the JSON.
    FIELD(useEditorPlatform).NotInJson();
    FIELD(downloadExperimentsInEditor).NotInJson();
    FIELD(uploadConfigOnBuild).NotInJson();
    FIELDS(useCustomVersionName, customVersionName, panelApplicationId, webRequestConfiguration,
           waitForConsentBeforeDiffDownload, enableFirebaseFallback);
}

}  // namespace Quorvane::WebConfigurator::Configuration
