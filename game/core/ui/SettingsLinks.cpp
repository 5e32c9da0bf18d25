/*
 * Connects the buttons of the settings links to their targets. Each component subscribes its
 * ButtonClick to the Button on its own object at start; the two document links then open an
 * address through SettingsPanel, and the third asks the consent service to open its screen.
 */
#include "game/core/ui/SettingsLinks.h"

#include "engine/ui/Button.h"
#include "game/core/ui/SettingsPanel.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/metadata/IApplicationMetadataService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

using namespace engine;
using Quorvane::Metadata::IApplicationMetadataService;

namespace {
// Null until the SDK core has started, which callers have to expect.
IApplicationMetadataService* Metadata() {
    return Core::IsInitialized() ? Core::GetService<IApplicationMetadataService>() : nullptr;
}

template <class Link>
void WireOwnButton(Link* link) {
    if (auto* button = link->template Get<Button>()) button->clicked.Subscribe(link, &Link::ButtonClick);
}
}  // namespace

void PrivacyPolicyButton::OnStart() {
    WireOwnButton(this);
}

void PrivacyPolicyButton::ButtonClick() {
    // An address set beforehand wins. Otherwise the SDK is asked at click time and the answer
    // kept; a click that comes too early opens nothing, and the next one asks again.
    if (auto* metadata = Metadata(); metadata && urlToOpen.empty()) urlToOpen = metadata->GetPrivacyPolicyUrl();
    if (!urlToOpen.empty()) SettingsPanel::OpenWebPage(urlToOpen);
}

DESCRIBE(PrivacyPolicyButton, Component) {
    FIELDS(urlToOpen);
    OPERATIONS(ButtonClick);
}

void TermsOfServiceButton::OnStart() {
    WireOwnButton(this);
}

void TermsOfServiceButton::ButtonClick() {
    if (auto* metadata = Metadata(); metadata && urlToOpen.empty()) urlToOpen = metadata->GetTermsOfServiceUrl();
    if (!urlToOpen.empty()) SettingsPanel::OpenWebPage(urlToOpen);
}

DESCRIBE(TermsOfServiceButton, Component) {
    FIELDS(urlToOpen);
    OPERATIONS(ButtonClick);
}

void UsercentricsButton::OnStart() {
    WireOwnButton(this);
}

void UsercentricsButton::ButtonClick() {
    if (auto* consent = Core::GetService<Quorvane::Privacy::IConsentService>())
        (void)consent->OpenConsentManagementAsync();
}

DESCRIBE(UsercentricsButton, Component) {
    OPERATIONS(ButtonClick);
}
