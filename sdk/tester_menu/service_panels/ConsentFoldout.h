#pragma once
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/privacy_analytics/consent/UsercentricsLocalizationResult.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"
#include "sdk/tester_menu/service_panels/ConsentServiceNames.h"

namespace Quorvane::Privacy::TesterGUIFoldouts {

/// All consents that the user has given, and how the consent service is set up.
class ConsentFoldout : public TesterGUI::ITesterGUIFoldout, public engine::Object {
public:
    std::string Name() const override { return "Consent"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;

private:
    using Factory = TesterGUI::IElementFactory;

    void AddButtons(Factory& factory);
    /// A closed section that is drawn anew whenever it opens.
    Factory& AddSection(Factory& factory, const char* title, void (ConsentFoldout::*onToggled)(bool, bool));
    void ConsentsToggled(bool, bool isOpen);
    void DiagnosticsToggled(bool, bool isOpen);

    engine::Task<> WaitFor(engine::Task<ConsentViewResult> answer, const char* operation);
    void OpenConsentsList();
    void CopyLegalList();
    void OnConsentStatusChanged(ConsentType, std::string, ConsentStatus) { RefreshExpandedSections(); }
    void OnAskForConsentFailed(std::string error);
    engine::Task<> LoadUsercentricsLocalizationAsync();

    // Nothing happens to sections that are gone with their menu.
    void RefreshExpandedSections();
    void RefreshConsentsList();
    void RefreshDiagnostics();
    void AddUsercentrics(Factory& section) const;

    std::vector<Consent> LegalConsents() const;  ///< by service identifier
    /// Name, identifier and answer.
    std::string FormatLegalConsent(const Consent& consent);
    std::string FormatUsercentricsLocation(bool withRegion) const;

    engine::Ref<IConsentService> consentService;
    engine::Ref<Factory> consentsFoldout, diagnosticsFoldout;
    std::shared_ptr<engine::panels::Label> lastRefreshLabel;
    ConsentServiceNames serviceNames;
    std::string lastAskFailed;
    bool subscribed = false;

    // Where the consent platform sees the user: asked for once.
    bool usercentricsLocalizationRequested = false;
    std::optional<Usercentrics::UsercentricsLocalizationResult> usercentricsLocalization;  ///< nothing before an answer
};

}  // namespace Quorvane::Privacy::TesterGUIFoldouts
