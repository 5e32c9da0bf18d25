/*
 * Decides the age consent from the place and, where needed, the phone's age signal. Show gets the
 * country and region, looks for a regulation that fits, and grants at once if there is none or the
 * phone requires no verification. Otherwise CheckAge asks the phone, and ToConsent turns the reply
 * into a consent by the rules of that regulation. The running check is shared by all views, so a
 * second Show during it gets an error.
 */
#include "sdk/privacy_analytics/consent/UserAgeRangeConsentView.h"

#include <algorithm>

#include "engine/core/Describe.h"
#include "engine/text/Locale.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/consent/AnswerOf.h"
#include "sdk/privacy_analytics/consent/UsercentricsLocalization.h"

using namespace engine;

namespace Quorvane::Privacy::UserAgeRange {

using Configuration::NonStrictAgeResultTreatment, Configuration::UserAgeRangeConfigNode,
    Configuration::UserAgeRangeRegulation;

static constexpr const char* ClassName = "UserAgeRangeConsentView";

void UserAgeRangeConsentView::SetUserUnderChildProtection(bool isUnderChildProtection) {
    Log::InfoFormat("{0} {1} User is under child protection: {2}", ClassName, "SetUserUnderChildProtection",
                    isUnderChildProtection);
}

static std::optional<UserAgeRangeRegulation> FindRegulation(const std::string& country, const std::string& region) {
    if (country.empty()) return {};
    // Put in order on a copy: patches name regulations by their place in the list.
    auto node = *Core::Config()->GetConfigNode<UserAgeRangeConfigNode>(UserAgeRangeConfigNode::ConfigKey);
    // Cleans and orders the codes, on which the search below depends: it compares exactly with the
    // upper-case values from Show and takes the first match.
    node.Validate();
    const auto found = std::ranges::find_if(node.regulations, [&](const UserAgeRangeRegulation& regulation) {
        // An empty region fits the whole country. With the default list, US and USCA match
        // nothing, as the only US entry is for USTX, and Show then grants.
        return regulation.countryCode == country && (regulation.regionCode.empty() || regulation.regionCode == region);
    });
    return found == node.regulations.end() ? std::nullopt : std::optional(*found);
}

static Consent ToConsent(const UserAgeRangeRegulation& regulation, UserAgeRangeStatus age) {
    constexpr ConsentType kind = ConsentType::AgeCompliance;
    if (age == UserAgeRangeStatus::Granted) return {kind, ConsentStatus::Granted};
    if (age == UserAgeRangeStatus::Denied) return {kind, ConsentStatus::Denied};
    // Only Declined gets this far. Under the default list it becomes Granted for USTX, but Denied
    // for BR, with a flag that tells it from a user known to be too young.
    if (regulation.nonStrictAgeResultTreatment == NonStrictAgeResultTreatment::TreatAsGeneralAudience)
        return {kind, ConsentStatus::Granted};
    return {kind, ConsentStatus::Denied, ConsentContextFlags::NoStrictAgeSignal};
}

Task<ConsentViewResult> UserAgeRangeConsentView::Show() {
    if (!ageCheck.IsDone()) {
        Log::Error("UserAgeRange is unable to confirm user age, this instance is already checking it.");
        co_return ConsentViewResult("Unable to check user age: another method is already checking it.");
    }
    const auto place = co_await Usercentrics::UsercentricsLocalization::GetCountryAndRegion();
    if (!place.error.empty()) {
        Log::InfoFormat("{0} {1} Consent not granted. Error while getting localization: {2}", ClassName, "Show",
                        place.error);
        // The result carries an error and no consents, so a failed lookup is not recorded as a
        // refusal.
        co_return ConsentViewResult(place.error);
    }
    const std::string country = Upper(place.countryCode, Locale::Invariant());
    const std::string region = Upper(place.regionCode, Locale::Invariant());
    const std::optional<UserAgeRangeRegulation> regulation = FindRegulation(country, region);
    if (!regulation) {
        Log::InfoFormat("{0} {1} Consent granted. Outside configured age regulations. country={2}, region={3}",
                        ClassName, "Show", country, region);
        co_return Consent(ConsentType::AgeCompliance, ConsentStatus::Granted);
    }
    // The native proxy is made here, on first use, so places without a regulation never need one.
    // Making it throws if no class derives the wrapper.
    if (!nativeProxy->IsAgeVerificationRequired()) {
        Log::InfoFormat(
            "{0} {1} Consent granted. Age verification is not required. country={2}, region={3}, requiredAge={4}",
            ClassName, "Show", country, region, regulation->requiredAge);
        co_return Consent(ConsentType::AgeCompliance, ConsentStatus::Granted);
    }
    const Consent consent = co_await CheckAge(*regulation);
    Log::InfoFormat("{0} {1} Status of Consent in regulated country => {2}, country={3}, region={4}, requiredAge={5}",
                    ClassName, "Show", consent.Status, country, region, regulation->requiredAge);
    co_return consent;
}

// The phone may reply after this method has returned, so the inner callback holds its own copy of
// the regulation. The outer lambda may capture by reference because AnswerOf runs it at once. If
// the call to the phone throws, the task fails and the error surfaces at the co_await in Show.
Task<Consent> UserAgeRangeConsentView::CheckAge(UserAgeRangeRegulation regulation) {
    ageCheck = AnswerOf<Consent>([&](auto answer) {
        nativeProxy->CheckAgeRangeResult(regulation.requiredAge, [=](const UserAgeRangeResult& result) {
            answer(ToConsent(regulation, result.Status()));
        });
    });
    return ageCheck;
}

DESCRIBE(UserAgeRangeConsentView, IConsentView) {}
DESCRIBE(UserAgeRangeNativeProxyWrapper) {
    IS_INTERFACE;
}

}  // namespace Quorvane::Privacy::UserAgeRange
