/*
 * Fills the consent panel and answers its buttons, its section toggles and the events of the
 * consent service. FillContent binds the service, subscribes to it, adds the controls and starts
 * the localization request. Service events and finished requests then redraw whichever sections
 * are open. Requests are coroutines that can outlast the panel, so they test a reference to it
 * before they touch its fields again.
 */
#include "sdk/tester_menu/service_panels/ConsentFoldout.h"

#include <set>

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/consent/UsercentricsLocalization.h"

using namespace engine;

namespace Quorvane::Privacy::TesterGUIFoldouts {

using Usercentrics::UsercentricsLocalization;
using Usercentrics::UsercentricsLocalizationResult;

static std::string GetExceptionMessage(const std::exception& error) {
    const std::string message = error.what();
    return message.empty() ? "Unknown error." : message;
}

void ConsentFoldout::FillContent(Factory& factory) {
    consentService = Core::GetService<IConsentService>();
    if (!consentService) {
        factory.AddLabel("IConsentService not available.");
        return;
    }
    // The panel can be filled more than once; the flag keeps each event from being handled twice.
    if (!subscribed) {
        consentService->ConsentStatusChanged.Subscribe(this, &ConsentFoldout::OnConsentStatusChanged);
        consentService->AskForConsentFailed.Subscribe(this, &ConsentFoldout::OnAskForConsentFailed);
        subscribed = true;
    }
    AddButtons(factory);
    // Must exist before the sections, because drawing the consents writes the time into it.
    lastRefreshLabel = factory.AddLabel("");
    lastRefreshLabel->style.opacity = 0.8f;

    Factory& consents = AddSection(factory, "Consents", &ConsentFoldout::ConsentsToggled);
    consents.AddLabel("Press 'Open / refresh consents list' to load.");
    consentsFoldout = &consents;
    diagnosticsFoldout = &AddSection(factory, "Diagnostics", &ConsentFoldout::DiagnosticsToggled);
    if (!usercentricsLocalizationRequested) (void)LoadUsercentricsLocalizationAsync();
    RefreshDiagnostics();
}

void ConsentFoldout::AddButtons(Factory& factory) {
    factory.AddButton("Ask for consent (Legal)", [this] {
        // Drops the previous failure, so the diagnostics don't show it beside the outcome of this
        // attempt.
        lastAskFailed.clear();
        (void)WaitFor(consentService->AskForConsentAsync(ConsentType::Legal), "AskForConsentAsync(Legal)");
    });
    factory.AddButton("Open consent management", [this] {
        (void)WaitFor(consentService->OpenConsentManagementAsync(), "OpenConsentManagementAsync");
    });
    factory.AddButton("Open / refresh consents list", [this] { OpenConsentsList(); });
    factory.AddButton("Copy Legal list", [this] { CopyLegalList(); });
}

ConsentFoldout::Factory& ConsentFoldout::AddSection(Factory& factory, const char* title,
                                                    void (ConsentFoldout::*onToggled)(bool, bool)) {
    Factory& section = factory.AddSubFactory(title);
    section.Foldout()->changed.Subscribe(this, onToggled);
    return section;
}

void ConsentFoldout::ConsentsToggled(bool, bool isOpen) {
    if (isOpen) RefreshConsentsList();
}

void ConsentFoldout::DiagnosticsToggled(bool, bool isOpen) {
    if (isOpen) RefreshDiagnostics();
}

// Waits for a request of the service and keeps only its failure. The operation name is used after
// the wait, so the pointer must stay valid until then; the callers pass literals.
Task<> ConsentFoldout::WaitFor(Task<ConsentViewResult> answer, const char* operation) {
    const Ref self = this;
    std::string error;
    try {
        (void)co_await answer;  // the service tells what has changed
    } catch (const std::exception& failure) {
        error = GetExceptionMessage(failure);
    }
    // The panel may have gone during the wait. No member may be used before this check.
    if (!self) co_return;
    if (!error.empty()) {
        lastAskFailed = error;
        Log::ErrorFormat("[ConsentFoldout] {0} failed: {1}", operation, error);
    }
    RefreshExpandedSections();
}

void ConsentFoldout::OpenConsentsList() {
    if (!consentsFoldout) return;
    // An open section is redrawn at once. A closed one is only expanded, and ConsentsToggled draws
    // it.
    if (consentsFoldout->IsExpanded())
        RefreshConsentsList();
    else
        consentsFoldout->SetExpanded(true);
    RefreshDiagnostics();
}

void ConsentFoldout::CopyLegalList() {
    if (!consentsFoldout || !consentsFoldout->IsExpanded()) {
        lastRefreshLabel->text = "Expand 'Consents' first to copy the Legal list.";
        return;
    }
    // Redraws first, so that the list on screen is brought up to date along with the copied one.
    RefreshConsentsList();
    const std::vector<Consent> consents = LegalConsents();
    const DateTime now = Clock::LocalNow();
    std::string list = Format("Legal consents ({0}) @ {1:yyyy-MM-dd HH:mm:ss}\n", consents.size(), now);
    // A set lists each missing identifier once and in order: two unnamed consents with the id x
    // give two lines above but a single "- x" below.
    std::set<std::string> unnamed;
    for (const Consent& consent : consents) {
        list += FormatLegalConsent(consent) + "\n";
        if (!serviceNames.Find(consent.ServiceIdentifier))
            unnamed.insert(consent.ServiceIdentifier.empty() ? "<no-id>" : consent.ServiceIdentifier);
    }
    if (consents.empty()) list += "— (no legal consents returned)\n";
    if (!unnamed.empty()) list += "\nNOT PROVIDED ids:\n";
    for (const std::string& id : unnamed) list += "- " + id + "\n";
    Device::SetClipboard(list);
    lastRefreshLabel->text = Format("Copied Legal list: {0:HH:mm:ss}", now);
}

void ConsentFoldout::OnAskForConsentFailed(std::string error) {
    lastAskFailed = std::move(error);
    RefreshExpandedSections();
}

Task<> ConsentFoldout::LoadUsercentricsLocalizationAsync() {
    const Ref self = this;
    // Set before the wait, so filling the panel again meanwhile starts no second request. It also
    // stays set after a failure, so there is no retry.
    usercentricsLocalizationRequested = true;
    UsercentricsLocalizationResult place;
    try {
        const auto answer = UsercentricsLocalization::GetCountryAndRegion();
        place = co_await answer;
    } catch (const std::exception& failure) {
        // A failure is stored as a result with an error text, which ends the "loading..." state
        // and shows the reason instead.
        place = UsercentricsLocalizationResult(GetExceptionMessage(failure));
        Log::WarningFormat("[ConsentFoldout] Failed to get Usercentrics localization: {0}", place.error);
    }
    if (!self) co_return;
    usercentricsLocalization = place;
    RefreshExpandedSections();
}

DESCRIBE(ConsentFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Privacy::TesterGUIFoldouts
