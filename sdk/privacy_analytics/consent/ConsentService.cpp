/*
 * Turns the configured list of consent views into a table with one row for each view class, starts
 * the automatic questions and keeps the answers in memory. Initialization fills the table before
 * it asks, and stops short of both when the configuration section is absent. Answers come in
 * through ApplyConsentChange, which stores them and raises the events. The query methods read what
 * it stored, except that the advertising identifier's status is worked out anew on each call from
 * the configuration, the age answer and another service.
 */
#include "sdk/privacy_analytics/consent/ConsentService.h"

#include <algorithm>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "sdk/privacy_analytics/consent/IConsentView.h"

using namespace engine;

namespace Quorvane::Privacy {

using Configuration::ConsentConfigNode;
using Configuration::ConsentTypeViewConfiguration;

/// The order of asking: the age decides how the other views ask.
static constexpr std::array ConsentPriority{ConsentType::AgeCompliance, ConsentType::Legal,
                                            ConsentType::AdvertisingIdentifier};

// Gives the place in ConsentPriority of the first kind that the view covers, so a view for several
// kinds ranks by its most urgent one. Legal with AgeCompliance (1|4 = 5) gives 0, Legal with
// AdvertisingIdentifier (1|2 = 3) gives 1. A view without kinds gives 3, the length of the array,
// and so sorts last.
static size_t PriorityOf(const ConsentService::ConsentViewInfo& view) {
    const auto first =
        std::ranges::find_if(ConsentPriority, [&](ConsentType kind) { return Contains(view.consentType, kind); });
    return first - ConsentPriority.begin();
}

void ConsentService::OnInitialize() {
    configNode = Core::Config()->GetConfigNode<ConsentConfigNode>(ConsentConfigNode::ConfigKey);
    if (!Core::Config()->ContainsPropertyTreeKey(ConsentConfigNode::ConfigKey))
        return Log::ErrorFormat("'{0}' is not set up. This is required for {1} to work.", NodeName, ClassName);
    CreateViewsInfos();
    AskForConsentAutomatically();
}

void ConsentService::OnDeinitialize() {
    // CreateViewsInfos merges into the rows it finds, so the table must be empty before the next
    // start. The stored answers and configNode stay: GetConsentStatus still returns earlier
    // answers, while DidAskForConsent starts again from false.
    consentViewInfos.clear();
    supportedConsentTypes = askedConsentTypes = ConsentType::None;
}

void ConsentService::CreateViewsInfos() {
    for (const ConsentTypeViewConfiguration& entry : configNode->consentTypeViewConfigurations) {
        if (entry.consentViewTypeName.empty()) {
            Log::InfoFormat("{0} {1} consent type '{2}' has no configured view and will not be supported by '{3}'.",
                            ClassName, "CreateViewsInfos", entry.consentType, "AskForConsentAsync");
            continue;
        }
        const Type* type = Utility::ReflectionUtility::GetTypeIncludingFormerNames(entry.consentViewTypeName);
        // The null test must come first, as the other two read the type. An entry that fails here
        // is skipped alone; the rest of the list is still used.
        if (!type || type->isAbstract || !type->Is<IConsentView>()) {
            Log::ErrorFormat("{0} consent view type '{1}' not found. Check '{2}'.", ClassName,
                             entry.consentViewTypeName, NodeName);
            continue;
        }
        // Several entries may name the same class, and they share one row. Legal (1) and
        // AdvertisingIdentifier (2) with the same class give a single row with mask 3.
        auto view = std::ranges::find(consentViewInfos, type, &ConsentViewInfo::consentViewType);
        // Inserting may move the rows in memory, so the iterator is taken anew from insert and
        // points to the new row.
        if (view == consentViewInfos.end()) view = consentViewInfos.insert(view, {type, ConsentType::None});
        view->consentType |= entry.consentType;
        supportedConsentTypes |= entry.consentType;
    }
    // Rows of equal priority keep the order of the configuration, which a plain sort would not
    // promise.
    std::ranges::stable_sort(consentViewInfos, {}, PriorityOf);

    Log::Info([&] {
        std::string views;
        for (const ConsentViewInfo& view : consentViewInfos)
            views.append(views.empty() ? "" : ", ").append(NameOf(view.consentType) + ":" + view.consentViewType->name);
        return Format("{0} {1} supportedConsentTypes={2} views={3}", ClassName, "CreateViewsInfos",
                      supportedConsentTypes, views.empty() ? "none" : views);
    });
}

void ConsentService::AskForConsentAutomatically() {
    constexpr const char* operation = "AskForConsentAutomatically";
    Log::InfoFormat("{0} {1}", ClassName, operation);
    // Kept apart from the mask, because entries marked as automatic but without a view leave the
    // mask at None. The log can then tell that case from one where nothing is marked.
    bool isAnyAutomatic = false;
    ConsentType kinds = ConsentType::None;
    for (const ConsentTypeViewConfiguration& entry : configNode->consentTypeViewConfigurations) {
        if (!entry.askForConsentAutomatically) continue;
        isAnyAutomatic = true;
        if (entry.consentViewTypeName.empty())
            Log::InfoFormat("{0} {1} skipping automatic ask for type '{2}' because consent view is not configured.",
                            ClassName, operation, entry.consentType);
        else
            kinds |= entry.consentType;
    }
    if (!isAnyAutomatic)
        return Log::InfoFormat("{0} {1} no consent types are configured for automatic ask.", ClassName, operation);
    Log::InfoFormat("{0} {1} automatic ask types '{2}'.", ClassName, operation, kinds);
    // All automatic kinds go into one request. The returned task is dropped, so initialization
    // does not wait for the user.
    if (kinds != ConsentType::None) (void)AskForConsentAsync(kinds);
}

// The two kinds with a single consent give exactly one element, even before an answer: for
// AgeCompliance its status is then Unknown. Legal may give an empty list. A mask such as Legal
// with AgeCompliance (5) equals no case label and ends in the warning, as does None.
std::vector<Consent> ConsentService::GetConsents(ConsentType consentType) const {
    std::vector<Consent> found;
    switch (consentType) {
        case ConsentType::AdvertisingIdentifier:
            return {{consentType, AdvertisingIdentifierStatus()}};
        case ConsentType::AgeCompliance:
            return {ageComplianceConsent};
        case ConsentType::Legal:
            // The map can hold each kind but AgeCompliance, as long as the consent has a service
            // identifier, so the kind must be checked here.
            for (const auto& [identifier, consent] : consents)
                if (consent.Type == consentType) found.push_back(consent);
            return found;
        default:
            Log::WarningFormat("{0} {1} invalid '{2}'. {1} method does not support '{2}' parameter in form of bitmask.",
                               ClassName, "GetConsents", "consentType");
            return {};
    }
}

/// The phone keeps this answer, and it may change at any time.
ConsentStatus ConsentService::AdvertisingIdentifierStatus() const {
    // Before the first start configNode is null, which counts as having no view.
    const bool hasView =
        configNode && std::ranges::any_of(configNode->consentTypeViewConfigurations, [](const auto& entry) {
            return entry.consentType == ConsentType::AdvertisingIdentifier && !entry.consentViewTypeName.empty();
        });
    if (!hasView) return ConsentStatus::Unavailable;
    // A refused age check outranks whatever the phone says. An age that is still Unknown does not
    // block, so the result can change once the age answer arrives.
    if (ageComplianceConsent.Status == ConsentStatus::Denied) return ConsentStatus::Denied;
    const auto* service = Core::GetService<AdvertisingId::IAdvertisingIdService>();
    return service ? service->GetCachedConsentStatus() : ConsentStatus::Unavailable;
}

ConsentStatus ConsentService::GetConsentStatus(const std::string& serviceIdentifier) const {
    const Consent* consent = consents.Find(serviceIdentifier);
    return consent ? consent->Status : ConsentStatus::Unknown;
}

bool ConsentService::DidAskForConsent(ConsentType consentType) const {
    // Contains is true for None with any mask, hence the separate test. For a mask all kinds must
    // have been asked: with only Legal (1) asked, a query for 5 gives 1 & 5 = 1, which is not 5,
    // so false.
    return consentType != ConsentType::None && Contains(askedConsentTypes, consentType);
}

// Stores the answers one by one, raising ConsentStatusChanged on the way, and raises
// ConsentChanged only after the last is stored. A handler of the first event may therefore still
// see old values for later entries of the list; a handler of the second sees them all.
void ConsentService::ApplyConsentChange(const std::vector<Consent>& changed, ConsentType answered) {
    std::vector<ConsentType> kinds;
    for (const Consent& consent : changed) {
        if (std::ranges::find(kinds, consent.Type) == kinds.end()) kinds.push_back(consent.Type);
        askedConsentTypes |= consent.Type;
        if (consent.Type == ConsentType::AgeCompliance) {
            // There is one slot for the age, so the last such entry wins. It raises no
            // ConsentStatusChanged, only ConsentChanged at the end.
            ageComplianceConsent = consent;
            Log::InfoFormat("{0} {1} updated AgeCompliance consent. status={2} contextFlags={3}", ClassName,
                            "ApplyConsentChange", consent.Status, consent.ContextFlags);
            continue;
        }
        // A consent without a service identifier has no key to be stored under, yet its listeners
        // are still told.
        if (!consent.ServiceIdentifier.empty()) consents[consent.ServiceIdentifier] = consent;
        ConsentStatusChanged.Raise(consent.Type, consent.ServiceIdentifier, consent.Status);
    }
    askedConsentTypes |= answered;
    // Splits the mask into single kinds and adds those that brought no consent. With one Legal
    // consent and an answered mask of 5, the list starts as Legal, gains AgeCompliance, and each
    // is raised once.
    for (const ConsentType kind : ConsentPriority)
        if (Contains(answered, kind) && std::ranges::find(kinds, kind) == kinds.end()) kinds.push_back(kind);
    for (const ConsentType kind : kinds) ConsentChanged.Raise(kind);
}

DESCRIBE(IConsentView) {
    IS_INTERFACE;
}
DESCRIBE(IConsentService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}
DESCRIBE(ConsentService, IConsentService) {
    MARK(RequiredServicesAttribute());
}

}  // namespace Quorvane::Privacy
