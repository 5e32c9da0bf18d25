#include "game/core/ui/SettingsPanel.h"

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/net/Url.h"
#include "sdk/foundation/assets/IApplicationMetadataService.h"
#include "sdk/foundation/core/Core.h"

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
    isPrivacyPolicyReady = true;
    ppUrl = metadata->GetPrivacyPolicyUrl();
    tosUrl = metadata->GetTermsOfServiceUrl();
}

void SettingsPanel::OpenWebPage(const std::string& url) {
    const auto parts = engine::Url::Parse(url);
    if (parts && (parts->scheme == "https" || parts->scheme == "http"))
        engine::Device::OpenUrl(url);
    else
        engine::Log::Warning("Not a web page: " + url);
}
