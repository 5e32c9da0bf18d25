/*
 * Runs the consent views one after another, in configured order, and gathers their answers.
 * AskForConsentAsync creates each matching view, tells it the age status, waits for it and lets
 * TakeResult sort the outcome into a Question; the answers are applied together at the end. An age
 * answer reaches only the views that come after it, so the order of the list matters. A view that
 * fails does not stop the others. OpenConsentManagementAsync is a separate path that opens the
 * legal view alone.
 */
#include <algorithm>

#include "engine/text/Format.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/consent/ConsentService.h"
#include "sdk/privacy_analytics/consent/IConsentView.h"

using namespace engine;

namespace Quorvane::Privacy {

using ViewInfo = ConsentService::ConsentViewInfo;

static constexpr const char *Asking = "AskForConsentAsync", *Managing = "OpenConsentManagementAsync";
static constexpr const char* ShowFailed = "Exception while showing consent view.";

/// As the log shows it.
static std::string ToText(const ConsentViewResult& result) {
    // The same order as in TakeResult: an error outweighs any consents that came with it.
    if (!result.Error.empty()) return Format("an error: '{0}'.", result.Error);
    if (!result.Consents) return "invalid empty result.";
    std::string text;
    for (const Consent& consent : *result.Consents)
        text += Format("\ntype={0} service={1} status={2} contextFlags={3}", consent.Type,
                       consent.ServiceIdentifier.empty() ? "none" : consent.ServiceIdentifier, consent.Status,
                       consent.ContextFlags);
    return text;
}

/// What one question for consent has brought so far.
struct ConsentService::Question {
    // Starts as the age consent the service already has; an age view that answers replaces it for
    // the views that follow.
    Consent age;
    std::vector<Consent> consents;
    // Only kinds whose view gave a valid answer; a failed one is missing here and stands in the
    // errors instead.
    ConsentType answered = ConsentType::None;
    Map<ConsentType, std::string> errors;
};

static void TellAge(IConsentView& view, const ViewInfo& info, const Consent& age) {
    // Unknown and Unavailable say nothing about the age, so the view then keeps its own default.
    const bool isKnown = age.Status == ConsentStatus::Granted || age.Status == ConsentStatus::Denied;
    // The view that asks for the age is not told an earlier answer.
    if (!isKnown || Contains(info.consentType, ConsentType::AgeCompliance)) return;
    // Denied age compliance means a minor.
    const bool isUnderChildProtection = age.Status == ConsentStatus::Denied;
    Log::InfoFormat("{0} {1}::{2} type={3} userUnderChildProtection={4} ageComplianceStatus={5} contextFlags={6}",
                    "ConsentService", Asking, "SetUserUnderChildProtection", info.consentType, isUnderChildProtection,
                    age.Status, age.ContextFlags);
    view.SetUserUnderChildProtection(isUnderChildProtection);
}

/// Nothing when the view throws.
static Task<std::optional<ConsentViewResult>> Show(std::shared_ptr<IConsentView> view, const Type* type) {
    try {
        // The coroutine has its own share of the view, which keeps it alive during the wait.
        co_return co_await view->Show();
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} {1}::{2} {3} view={4} exception={5}", "ConsentService", Asking, "Show", ShowFailed,
                         type->name, error.what());
    }
    co_return std::nullopt;
}

Task<ConsentViewResult> ConsentService::AskForConsentAsync(ConsentType consentType) {
    // All or nothing: if legal and age consent are asked for but only legal has a view, age
    // remains as unsupported and the question is refused before a view is shown.
    if (const ConsentType unsupported = consentType & ~supportedConsentTypes; unsupported != ConsentType::None) {
        Log::ErrorFormat(
            "{0} {1} unable to ask for consent of type '{2}'. Supported consent types are '{3}'. Configure consent "
            "views for missing types in '{4}'.",
            ClassName, Asking, unsupported, supportedConsentTypes, NodeName);
        co_return Refuse("Unable to ask for consent. Unsupported consent type.");
    }
    // Looked at again after each wait, as the service may be gone by then.
    const Ref self = this;
    const std::vector<ViewInfo> views = consentViewInfos;  // a shutdown clears them
    Question question{.age = ageComplianceConsent};
    for (const ViewInfo& info : views) {
        if ((info.consentType & consentType) == ConsentType::None) continue;
        Log::InfoFormat("{0} {1} for type {2} using view {3}.", ClassName, Asking, info.consentType,
                        info.consentViewType->name);
        const std::shared_ptr<IConsentView> view = info.consentViewType->Create<IConsentView>();
        // The view must support each kind its entry names. Otherwise the whole question ends here,
        // and answers from earlier views are not applied.
        if (!Contains(view->SupportedConsentTypes(), info.consentType)) {
            Log::ErrorFormat(
                "{0} {1} '{2}' does not support consent types '{3}'. Asking for consent type '{4}' failed. Fix "
                "configuration in '{5}'.",
                ClassName, Asking, info.consentViewType->name, consentType & ~view->SupportedConsentTypes(),
                consentType, NodeName);
            co_return Refuse("Configuration error. Invalid consent type for view.");
        }
        // Has to precede Show, since a view may answer at once from what it knows about the age.
        TellAge(*view, info, question.age);
        const std::optional<ConsentViewResult> result = co_await Show(view, info.consentViewType);
        // From here on members are used, so without the service only an empty result can be
        // returned.
        if (!self) co_return ConsentViewResult();
        TakeResult(info, result, question);
    }
    // Applied even when some views failed: what the others answered still counts.
    ApplyConsentChange(question.consents, question.answered);
    if (question.errors.IsEmpty()) co_return question.consents;
    // The caller gets the valid consents together with the errors, one for each failed kind.
    co_return ConsentViewResult(question.consents, "Error while showing consents in at least one consent view.",
                                question.errors);
}

// For errors that end the whole question; the callers have logged the details before.
ConsentViewResult ConsentService::Refuse(const std::string& error) {
    AskForConsentFailed.Raise(error);
    return ConsentViewResult(error);
}

void ConsentService::TakeResult(const ViewInfo& view, const std::optional<ConsentViewResult>& result,
                                Question& question) {
    // Records the error under the view's kind and raises the event, after which the loop in
    // AskForConsentAsync goes on with the next view.
    const auto fail = [&](const std::string& error) {
        question.errors[view.consentType] = error;
        AskForConsentFailed.Raise(error);
    };
    // Nothing means that the view threw, which Show has already logged.
    if (!result) return fail(ShowFailed);
    Log::Info([&] {
        return Format("{0} {1} for type {2} using view {3}. Result is {4}", ClassName, Asking, view.consentType,
                      view.consentViewType->name, ToText(*result));
    });
    if (!result->Error.empty()) {
        // A view that reports its own error counts as asked; one that threw or returned no
        // consents does not.
        askedConsentTypes |= view.consentType;
        return fail(result->Error);
    }
    if (!result->Consents) {
        constexpr const char* error = "Consent view returned invalid result: consents are missing.";
        Log::ErrorFormat("{0} {1}::{2} {3} view={4}", ClassName, Asking, "Show", error, view.consentViewType->name);
        return fail(error);
    }
    if (Contains(view.consentType, ConsentType::AgeCompliance)) {
        const auto age = std::ranges::find(*result->Consents, ConsentType::AgeCompliance, &Consent::Type);
        // Only the first age entry counts. If the age view returned none, the age becomes unknown,
        // even if it was known before, and later views are not told anything.
        question.age = age == result->Consents->end() ? Consent() : *age;
    }
    // The whole kind counts as answered, even if the list of consents is empty.
    question.answered |= view.consentType;
    question.consents.insert(question.consents.end(), result->Consents->begin(), result->Consents->end());
}

Task<ConsentViewResult> ConsentService::OpenConsentManagementAsync() {
    // The entry must be for legal consent exactly; one that combines it with other kinds is not
    // found.
    const auto info = std::ranges::find(consentViewInfos, ConsentType::Legal, &ViewInfo::consentType);
    if (info == consentViewInfos.end()) {
        constexpr const char* error = "Unable to open consent management: legal consent view is not configured.";
        Log::ErrorFormat("{0} {1} {2} supportedConsentTypes={3}", ClassName, Managing, error, supportedConsentTypes);
        co_return ConsentViewResult(error);
    }
    const Ref self = this;
    // Copied before the wait: a shutdown clears the list, and info would then point to nothing.
    const std::string viewName = info->consentViewType->name;
    Log::InfoFormat("{0} {1} opening Legal consent management using view {2}.", ClassName, Managing, viewName);
    const std::shared_ptr<IConsentView> view = info->consentViewType->Create<IConsentView>();
    const ConsentViewResult result = co_await view->ShowLegalConsentManagement();
    Log::Info(
        [&] { return Format("{0} {1} Legal consent management result is {2}", ClassName, Managing, ToText(result)); });
    // An error from the view is logged and returned as it came, with nothing applied.
    if (!result.Error.empty()) {
        Log::ErrorFormat("{0} {1} Legal consent management failed. view={2} error={3}", ClassName, Managing, viewName,
                         result.Error);
    } else if (!result.Consents) {
        constexpr const char* error = "Legal consent management returned invalid result: consents are missing.";
        Log::ErrorFormat("{0} {1}::{2} {3} view={4}", ClassName, Managing, "ShowLegalConsentManagement", error,
                         viewName);
        co_return ConsentViewResult(error);
    } else if (self) {
        // Without the service nothing is applied, but the caller still gets the result.
        self->ApplyConsentChange(*result.Consents, ConsentType::Legal);
    }
    co_return result;
}

}  // namespace Quorvane::Privacy
