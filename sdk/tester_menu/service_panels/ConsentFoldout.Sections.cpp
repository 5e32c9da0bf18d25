/*
 * Draws the two sections of the consent panel, the list of consents and the diagnostics, as rows
 * of text. A refresh clears its section and writes it again from what the consent service, the
 * configuration and the stored localization say at that moment, rather than changing single rows.
 * RefreshExpandedSections is the common way in after a change and passes over closed sections.
 * Both sections share the formatting helpers, so the same fact reads alike in each.
 */
#include "sdk/tester_menu/service_panels/ConsentFoldout.h"
#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/consent/ConsentService.h"
#include "sdk/privacy_analytics/consent/UsercentricsConfigNode.h"

using namespace engine;

namespace Quorvane::Privacy::TesterGUIFoldouts {

using TesterGUI::IElementFactory;
using Usercentrics::Configuration::UsercentricsConfigNode;

/// With the identifiers of the platform's rule sets; null when the platform isn't configured.
static std::shared_ptr<UsercentricsConfigNode> GetUsercentricsRulesets() {
    const auto config = Core::Config();
    // Callers take null as not configured and show a dash or n/a, so a missing key must not get as
    // far as fetching the node.
    if (!config->ContainsPropertyTreeKey(UsercentricsConfigNode::ConfigKey)) return nullptr;
    return config->GetConfigNode<UsercentricsConfigNode>(UsercentricsConfigNode::ConfigKey);
}

static void AddHeader(IElementFactory& section, const char* title) {
    const auto header = section.AddLabel(title);
    header->style.fontStyle = FontStyle::Bold;
    header->style.margin.top = 4;
}

static void AddSpacer(IElementFactory& section) {
    const auto spacer = std::make_shared<panels::Element>();
    spacer->style.height = 6;
    section.Add(spacer);
}

// An empty value becomes a dash, so its row stays visible instead of ending after the colon.
static std::string FormatValue(const std::string& value) {
    return value.empty() ? "—" : value;
}

static std::string FormatConsentStatus(const Consent& consent) {
    return Format("{0} (contextFlags: {1})", consent.Status, consent.ContextFlags);
}

/// What the configuration suggests: the platform itself is not asked.
static std::string FormatActiveUsercentricsRuleset(ConsentStatus ageCompliance) {
    const auto rulesets = GetUsercentricsRulesets();
    if (!rulesets) return "—";
    // Denied age compliance selects the age-restricted rule set and Granted the general one. Any
    // other status falls through to the default below.
    if (ageCompliance == ConsentStatus::Denied)
        return Format("Age restricted ({0})", FormatValue(rulesets->ageRestrictedRuleSetId));
    if (ageCompliance == ConsentStatus::Granted)
        return Format("General ({0})", FormatValue(rulesets->generalRuleSetId));
    // Without a default identifier the age-restricted one stands in. With an empty ruleSetId and
    // an ageRestrictedRuleSetId of kids, the row reads "Default / pending age (kids)".
    const bool hasDefault = !rulesets->ruleSetId.empty();
    return Format("Default / pending age ({0})",
                  FormatValue(hasDefault ? rulesets->ruleSetId : rulesets->ageRestrictedRuleSetId));
}

// An unset optional means that the answer is still awaited, and an error text wins over any place.
// Country DE with region BY gives "DE / BY" with the region asked for, and "DE" without it or when
// the region is empty.
std::string ConsentFoldout::FormatUsercentricsLocation(bool withRegion) const {
    if (!usercentricsLocalization) return "loading...";
    const auto& [country, region, error] = *usercentricsLocalization;
    if (!error.empty()) return "error (" + error + ")";
    return withRegion && !region.empty() ? country + " / " + region : FormatValue(country);
}

std::vector<Consent> ConsentFoldout::LegalConsents() const {
    std::vector<Consent> consents = consentService->GetConsents(ConsentType::Legal);
    // The order of the rows stays the same between refreshes, and consents with equal identifiers
    // keep the order in which the service returned them.
    std::ranges::stable_sort(consents, {}, &Consent::ServiceIdentifier);
    return consents;
}

// Not const because the first lookup may load the list of names. An identifier abc that has no
// name gives "NOT PROVIDED (abc) => " and then the status.
std::string ConsentFoldout::FormatLegalConsent(const Consent& consent) {
    const std::string& id = consent.ServiceIdentifier;
    const std::string* name = serviceNames.Find(id);
    return Format("{0} ({1}) => {2}", name ? *name : "NOT PROVIDED", id.empty() ? "<no-id>" : id,
                  FormatConsentStatus(consent));
}

// A closed section can be skipped because its toggle handler draws it when it opens. The null
// checks cover the time before the panel is filled and sections that are gone.
void ConsentFoldout::RefreshExpandedSections() {
    if (consentsFoldout && consentsFoldout->IsExpanded()) RefreshConsentsList();
    if (diagnosticsFoldout && diagnosticsFoldout->IsExpanded()) RefreshDiagnostics();
}

void ConsentFoldout::RefreshConsentsList() {
    if (!consentsFoldout) return;
    IElementFactory& section = *consentsFoldout;
    // Without this, each refresh would add its rows below the old ones.
    section.Clear();
    const Consent age = consentService->GetFirstConsent(ConsentType::AgeCompliance);
    const auto advertisingIdentifier = consentService->GetConsents(ConsentType::AdvertisingIdentifier);
    const std::vector<Consent> legal = LegalConsents();

    AddHeader(section, "Summary");
    section.AddLabel(Format("Legal consents: {0}", legal.size()));
    section.AddLabel("Age Compliance: " + FormatConsentStatus(age));
    // Only the first advertising consent is shown; front() needs the check for an empty list
    // before it.
    section.AddLabel("Advertising Identifier: " +
                     (advertisingIdentifier.empty() ? "—" : FormatConsentStatus(advertisingIdentifier.front())));
    section.AddLabel("Usercentrics country: " + FormatUsercentricsLocation(false));
    section.AddLabel("Usercentrics active ruleset: " + FormatActiveUsercentricsRuleset(age.Status));
    AddSpacer(section);

    AddHeader(section, "Legal: Service Name (Template ID)");
    for (const Consent& consent : legal) section.AddLabel(FormatLegalConsent(consent));
    if (legal.empty()) section.AddLabel("— (no legal consents returned)");
    // The label isn't checked for null: FillContent creates it before it sets consentsFoldout, so
    // getting past the check at the top means that it exists. Keep that order.
    lastRefreshLabel->text = Format("Last refresh: {0:HH:mm:ss}", Clock::LocalNow());
}

static void AddConfiguredViews(IElementFactory& section, const ConsentService* service) {
    AddSpacer(section);
    AddHeader(section, "Configured views (consentViewInfos)");
    // Without a service the list is simply empty, so both cases end in the same n/a row.
    const auto views = service ? service->ConsentViewInfos() : std::vector<ConsentService::ConsentViewInfo>();
    for (const auto& view : views)
        section.AddLabel(Format("- {0} => {1}", view.consentType, view.consentViewType->fullName));
    if (views.empty()) section.AddLabel("— n/a");
}

static void AddConfiguration(IElementFactory& section, const ConsentService* service) {
    AddSpacer(section);
    AddHeader(section, "Config (consentTypeViewConfigurations)");
    const auto node = service ? service->ConfigNode() : nullptr;
    // The null check has to stand first, as the second test reads through the node.
    if (!node || node->consentTypeViewConfigurations.empty()) {
        section.AddLabel("— n/a");
        return;
    }
    for (const auto& entry : node->consentTypeViewConfigurations)
        section.AddLabel(Format("- {0} | autoAsk={1} | view='{2}'", entry.consentType, entry.askForConsentAutomatically,
                                entry.consentViewTypeName.empty() ? "<empty>" : entry.consentViewTypeName));
}

void ConsentFoldout::RefreshDiagnostics() {
    if (!diagnosticsFoldout) return;
    IElementFactory& section = *diagnosticsFoldout;
    section.Clear();
    // Null when the service is of another class. The rows that need ConsentService then show n/a,
    // while those that use the interface still work.
    const auto* service = dynamic_cast<const ConsentService*>(consentService.Get());  // another one shows less

    AddHeader(section, "Service");
    // Names the class of the object at run time, not the interface it is held by.
    section.AddLabel("Implementation: " + Types::Of(typeid(*consentService)).fullName);
    section.AddLabel("supportedConsentTypes: " + (service ? NameOf(service->SupportedConsentTypes()) : "n/a"));
    AddSpacer(section);

    AddHeader(section, "Asked flags");
    for (const ConsentType kind : {ConsentType::AgeCompliance, ConsentType::Legal, ConsentType::AdvertisingIdentifier})
        section.AddLabel(Format("DidAskForConsent({0}): {1}", kind, consentService->DidAskForConsent(kind)));
    // The row is there only while a failure is on record; asking for legal consent again clears
    // it.
    if (!lastAskFailed.empty()) section.AddLabel("Last AskForConsentFailed: " + lastAskFailed);
    AddUsercentrics(section);
    AddConfiguredViews(section, service);
    AddConfiguration(section, service);
}

// Reads the age status afresh, so the suggested rule set matches the service at the time of
// drawing. Without a configuration it ends early with one n/a row, and the caller goes on with the
// parts that follow.
void ConsentFoldout::AddUsercentrics(IElementFactory& section) const {
    AddSpacer(section);
    AddHeader(section, "Usercentrics");
    const ConsentStatus age = consentService->GetFirstConsent(ConsentType::AgeCompliance).Status;
    section.AddLabel("Location: " + FormatUsercentricsLocation(true));
    section.AddLabel("Active ruleset (best effort): " + FormatActiveUsercentricsRuleset(age));
    const auto rulesets = GetUsercentricsRulesets();
    if (!rulesets) {
        section.AddLabel("Configured rulesets: — n/a");
        return;
    }
    section.AddLabel("Default / legacy: " + FormatValue(rulesets->ruleSetId));
    section.AddLabel("General: " + FormatValue(rulesets->generalRuleSetId));
    section.AddLabel("Age restricted: " + FormatValue(rulesets->ageRestrictedRuleSetId));
    section.AddLabel("Alternative: " + FormatValue(rulesets->alternativeRuleSetId));
}

}  // namespace Quorvane::Privacy::TesterGUIFoldouts
