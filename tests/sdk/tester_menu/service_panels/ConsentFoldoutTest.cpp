#include "sdk/tester_menu/service_panels/ConsentFoldout.h"

#include <gmock/gmock.h>

#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/consent/ConsentService.h"
#include "sdk/privacy_analytics/consent/IConsentView.h"
#include "sdk/privacy_analytics/consent/UsercentricsConfigNode.h"
#include "sdk/privacy_analytics/consent/UsercentricsNativeProxyWrapper.h"
#include "sdk/tester_menu/service_panels/UsercentricsFoldout.h"
#include "tests/sdk/tester_menu/FilledPanel.h"
#include "tests/support/OwnNeighbours.h"

using namespace engine;
using namespace Quorvane::Privacy;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using enum ConsentType;
using enum ConsentStatus;

namespace ConsentPanelTest {

/// Set up like the real service, with the test's answers.
class Consents : public ConsentService {
public:
    // Shared by all instances, so a test can change the answers without having the service object
    // at hand.
    static inline Static<std::vector<Consent>> given;
    static inline Static<std::string> error;  ///< not empty: questions fail

    std::vector<Consent> GetConsents(ConsentType kind) const override {
        std::vector<Consent> found;
        std::ranges::copy_if(given, std::back_inserter(found), [&](auto& consent) { return consent.Type == kind; });
        return found;
    }
    // The co_return makes this a coroutine, so the exception is handed to its promise and reaches
    // the panel through the task, as a failure of a real service would.
    Task<ConsentViewResult> AskForConsentAsync(ConsentType) override {
        if (!error.empty()) throw std::runtime_error(error);
        co_return ConsentViewResult();
    }
    // Takes the same path as asking for legal consent, so a text in error makes this fail as well.
    Task<ConsentViewResult> OpenConsentManagementAsync() override { return AskForConsentAsync(Legal); }
};
DESCRIBE(Consents, IConsentService) {
    MARK(Quorvane::RequiredServicesAttribute());
}

// Named by the configuration as "ConsentPanelTest.LegalPage", and expected under that name in the
// diagnostics. The surrounding namespace is therefore part of the tests and can't be renamed or
// made anonymous on its own. Its supported type is what the panel reports as
// supportedConsentTypes.
class LegalPage : public IConsentView {
    ConsentType SupportedConsentTypes() const override { return Legal; }
    void SetUserUnderChildProtection(bool) override {}
    Task<ConsentViewResult> Show() override { return {}; }
};
DESCRIBE(LegalPage, IConsentView) {}

class ConsentPlatform : public Usercentrics::UsercentricsNativeProxyWrapper {
public:
    using Place = Usercentrics::UsercentricsLocalizationResult;
    static inline Static<std::function<void(const Place&)>> answer;

    void ShowFirstLayerIfNeeded(std::function<void(const ConsentViewResult&)>) override {}
    void ShowSecondLayer(std::function<void(const ConsentViewResult&)>) override {}
    void ReinitializeConsent(const std::string&) override {}
    bool UsingAlternativeRuleSet() override { return false; }
    void ResetRuleSet() override {}
    // Only stores the callback, so the country stays at "loading..." until a test calls answer.
    // That call needs a panel that has already asked; an empty std::function would throw.
    void CheckCountryAndRegion(std::function<void(const Place&)> callback) override { answer = std::move(callback); }
};
DESCRIBE(ConsentPlatform, Usercentrics::UsercentricsNativeProxyWrapper) {}

}  // namespace ConsentPanelTest

using ConsentPanelTest::Consents, ConsentPanelTest::ConsentPlatform;

namespace {

struct ConsentPanel : testing::Test {
    using Panel = FilledPanel<TesterGUIFoldouts::ConsentFoldout>;

    // The rulesets are pasted into the usercentrics object as they are, so they must be JSON
    // members without the outer braces.
    explicit ConsentPanel(const std::string& rulesets = R"("ruleSetId":"all","ageRestrictedRuleSetId":"minors")") {
        BringOwnNeighbours("");
        // Tries the odd lines a names file may hold: a comment, Windows line ends, a missing id, a
        // missing name, a line without a separator, and blanks around the parts. The later "maps"
        // line replaces the earlier one and is trimmed, so the panel shows "Maps (maps)"; "ads"
        // never gets a name and is shown as NOT PROVIDED.
        Resources::Provide("TesterGUIFoldouts/consent_service.txt",
                           "# id|name\r\nmaps | Old name\r\n|no id\nads|\nads\n\n maps|Maps \n");
        // Type 1 is Legal and has a view; type 2 is AdvertisingIdentifier and has none. Both
        // appear in the diagnostics under the configuration, but just the first under the
        // configured views.
        Resources::Provide("Core/config.json", R"({"consent":{"consentTypeViewConfigurations":[
            {"consentType":1,"consentViewTypeName":"ConsentPanelTest.LegalPage"},{"consentType":2}]},
            "usercentrics":{)" + rulesets + "}}");
    }

    // Returns headings and values alike, in the order of the labels. The section is used without a
    // check, so its title must exist.
    static std::vector<std::string> Lines(const Panel& panel, const char* section) {
        std::vector<std::string> lines;
        for (const auto& label : panel.Find<panels::Foldout>(section)->content->FindAll<panels::Label>())
            lines.push_back(label->text);
        return lines;
    }
};

struct WithoutRulesets : ConsentPanel {
    // Leaves the usercentrics object empty, which the diagnostics show as a dash in place of the
    // ruleset.
    WithoutRulesets() : ConsentPanel("") {}
};

}  // namespace

TEST_F(ConsentPanel, ListsAndCopiesAllAnswers) {
    // Three legal answers and one about age, so the legal count is 3. They are given as maps, ads
    // and an empty id but listed the other way round. The denied age consent is what selects the
    // ruleset "minors".
    Consents::given = {Consent(Legal, "maps", Granted), Consent(Legal, "ads", Denied), Consent(Legal, "", Unavailable),
                       Consent(AgeCompliance, Denied, ConsentContextFlags::NoStrictAgeSignal)};
    const Panel panel;
    // Copying before the list was opened must leave the clipboard empty and show a hint instead.
    panel.Press("Copy Legal list");
    EXPECT_EQ(Device::Clipboard(), "");
    EXPECT_TRUE(panel.Find<panels::Label>("Expand 'Consents' first to copy the Legal list."));

    panel.Press("Open / refresh consents list");
    EXPECT_THAT(Lines(panel, "Consents"),
                ElementsAre("Summary", "Legal consents: 3", "Age Compliance: Denied (contextFlags: NoStrictAgeSignal)",
                            "Advertising Identifier: —", "Usercentrics country: loading...",
                            "Usercentrics active ruleset: Age restricted (minors)", "Legal: Service Name (Template ID)",
                            "NOT PROVIDED (<no-id>) => Unavailable (contextFlags: None)",
                            "NOT PROVIDED (ads) => Denied (contextFlags: None)",
                            "Maps (maps) => Granted (contextFlags: None)"));
    panel.Press("Copy Legal list");
    // Checked in parts, since what follows the @ isn't fixed by the test.
    EXPECT_THAT(Device::Clipboard(), HasSubstr("Legal consents (3) @ "));
    EXPECT_THAT(Device::Clipboard(),
                HasSubstr("(maps) => Granted (contextFlags: None)\n\nNOT PROVIDED ids:\n- <no-id>\n- ads\n"));

    Consents::given = {};
    // No button is pressed after the answers are emptied: the event alone must refresh the open
    // list.
    Core::GetService<IConsentService>()->ConsentStatusChanged.Raise(Legal, "maps", Unknown);
    EXPECT_THAT(Lines(panel, "Consents"), testing::Contains("— (no legal consents returned)"));
}

TEST_F(ConsentPanel, TellsHowTheServiceIsSetUp) {
    const Panel panel;
    // No age consent is given in this test, so the ruleset stays at "Default / pending age (all)"
    // even though one for minors is configured.
    ConsentPlatform::answer({"DE", "DEBY"});
    RunFrames(2);
    panel.Find<panels::Foldout>("Diagnostics")->SetValue(true);
    EXPECT_THAT(
        Lines(panel, "Diagnostics"),
        ElementsAre("Service", "Implementation: ConsentPanelTest.Consents", "supportedConsentTypes: Legal",
                    "Asked flags", "DidAskForConsent(AgeCompliance): False", "DidAskForConsent(Legal): False",
                    "DidAskForConsent(AdvertisingIdentifier): False", "Usercentrics", "Location: DE / DEBY",
                    "Active ruleset (best effort): Default / pending age (all)", "Default / legacy: all", "General: —",
                    "Age restricted: minors", "Alternative: —", "Configured views (consentViewInfos)",
                    "- Legal => ConsentPanelTest.LegalPage", "Config (consentTypeViewConfigurations)",
                    "- Legal | autoAsk=False | view='ConsentPanelTest.LegalPage'",
                    "- AdvertisingIdentifier | autoAsk=False | view='<empty>'"));
}

TEST_F(WithoutRulesets, ShowsFailures) {
    const Panel panel;
    ConsentPlatform::answer(ConsentPlatform::Place("no line"));
    RunFrames(2);
    panel.Find<panels::Foldout>("Diagnostics")->SetValue(true);
    // Collects the labels anew on each call, because the section changes as the test goes on.
    const auto diagnostics = [&] {
        std::string all;
        for (const std::string& line : Lines(panel, "Diagnostics")) all += line + "\n";
        return all;
    };
    EXPECT_THAT(diagnostics(), HasSubstr("Location: error (no line)\nActive ruleset (best effort): Default / pending "
                                         "age (—)"));
    Consents::error = "no page";
    panel.Press("Ask for consent (Legal)");
    EXPECT_TRUE(Journal::Has("[ConsentFoldout] AskForConsentAsync(Legal) failed: no page"));
    EXPECT_THAT(diagnostics(), HasSubstr("Last AskForConsentFailed: no page"));
    // From here on requests succeed. Opening the consent management leaves the remembered failure
    // in place; it takes a successful request for consent to remove it.
    Consents::error = "";
    panel.Press("Open consent management");
    EXPECT_THAT(diagnostics(), HasSubstr("Last AskForConsentFailed: no page"));
    panel.Press("Ask for consent (Legal)");
    EXPECT_THAT(diagnostics(), Not(HasSubstr("Last AskForConsentFailed")));
}

TEST_F(ConsentPanel, ForcesABannerInTheChosenLayout) {
    using namespace Usercentrics::Configuration;
    const FilledPanel<Usercentrics::TesterGUIFoldouts::UsercentricsFoldout> panel;
    const auto layouts = panel.Find<panels::Dropdown>("Popup layout");
    EXPECT_EQ(layouts->Value(), "Default");
    // One choice has two effects, the layout and the forced display, and both are read back from
    // the configuration node rather than from the panel.
    layouts->SetValue("Fullscreen");
    const auto node = Core::Config()->GetConfigNode<UsercentricsConfigNode>(UsercentricsConfigNode::ConfigKey);
    EXPECT_TRUE(node->forcePopupDisplay);
    EXPECT_EQ(node->popupLayout, UsercentricsPopupLayout::Fullscreen);
}
