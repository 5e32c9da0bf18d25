/*
 * Gives out the app's store identifier and the addresses of its legal documents. OnInitialize
 * takes the identifier from the device and the addresses from the configuration. Both getters then
 * ask FindLocalizedUrls for an entry in the system's language, use the common address when there
 * is none, and append the mobile suffix on request.
 */
#include "sdk/foundation/metadata/ApplicationMetadataService.h"

#include "engine/device/Device.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/metadata/SystemLocaleProvider.h"

using namespace engine;

namespace Quorvane::Metadata {

using Configuration::ApplicationMetadataConfigNode;
using Configuration::LocalizedPrivacyPolicyUrls;

void ApplicationMetadataService::OnInitialize() {
    storeApplicationIdentifier = Device::facts.packageId;
    config = Core::Config()->GetConfigNode<ApplicationMetadataConfigNode>(ApplicationMetadataConfigNode::ConfigKey);
}

const LocalizedPrivacyPolicyUrls* ApplicationMetadataService::FindLocalizedUrls() const {
    const std::string& language = SystemLocaleProvider::CultureInfo().language;
    // Without this, an entry whose code was left empty would match a locale that has no language.
    if (language.empty()) return nullptr;
    // The first match wins when a language is listed twice. The configured code is lowered, so
    // "ID" matches "id"; the rules are invariant because Turkish ones would lower the "I" to
    // another letter.
    for (const LocalizedPrivacyPolicyUrls& urls : config->localizedUrls)
        if (Lower(urls.isoLanguageCode, Locale::Invariant()) == language) return &urls;
    return nullptr;
}

std::string ApplicationMetadataService::GetPrivacyPolicyUrl(bool shouldGetMobileView) {
    const LocalizedPrivacyPolicyUrls* localized = FindLocalizedUrls();
    return (localized ? localized->privacyPolicyUrl : config->privacyPolicyUrl) +
           (shouldGetMobileView ? MobileViewUrlSuffix : "");
}

std::string ApplicationMetadataService::GetTermsOfServiceUrl(bool shouldGetMobileView) {
    const LocalizedPrivacyPolicyUrls* localized = FindLocalizedUrls();
    return (localized ? localized->termsOfServiceUrl : config->termsOfServiceUrl) +
           (shouldGetMobileView ? MobileViewUrlSuffix : "");
}

DESCRIBE(IApplicationMetadataService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}
DESCRIBE(ApplicationMetadataService, IApplicationMetadataService) {
    MARK(RequiredServicesAttribute());
}

}  // namespace Quorvane::Metadata
