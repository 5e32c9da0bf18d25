/*
 * Fetches both addresses together on first demand and serves them from static storage afterwards.
 */
#include "game/core/ui/SettingsPanel.h"

#include "game/core/utils/OutsideLink.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/metadata/IApplicationMetadataService.h"

using Quorvane::Metadata::IApplicationMetadataService;

const std::string& SettingsPanel::PrivacyPolicyUrl() {
    ReadUrls();
    return ppUrl;
}

const std::string& SettingsPanel::TermsOfServiceUrl() {
    ReadUrls();
    return tosUrl;
}

void SettingsPanel::ReadUrls() {
    if (isPrivacyPolicyReady) return;
    auto* metadata = Core::GetService<IApplicationMetadataService>();
    if (!metadata || !metadata->IsInitialized()) return;
    // Set only once the service is ready, so earlier calls return empty strings and later ones try
    // again. From here on the addresses aren't read anew.
    isPrivacyPolicyReady = true;
    ppUrl = metadata->GetPrivacyPolicyUrl();
    tosUrl = metadata->GetTermsOfServiceUrl();
}

void SettingsPanel::OpenWebPage(const std::string& url) {
    OutsideLink::OpenWebPage(url);
}
