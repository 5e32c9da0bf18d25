/*
 * Walks through three consent questions in a fixed order and then passes the outcome to the
 * mediation and to the owner's callback. Start subscribes to the consent service and calls GoOn,
 * which skips the questions already settled and stops at the first open one. An answer or a failed
 * request for that question moves awaited on and calls GoOn again. After the last question GoOn
 * unsubscribes, and ChangeConsent sets the flags before it runs whenKnown.
 */
#include "sdk/ads/mediation/MediationConsent.h"

#include "engine/device/Java.h"
#include "engine/outside/AdMediation.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using engine::AdMediation;
using engine::Java;
using Quorvane::Privacy::ConsentStatus;

namespace Quorvane::Advertisements::Mediation {

// awaited is an index into this array, and its length, 3, means that no question is open any more.
static constexpr MediationConsent::ConsentType questions[] = {MediationConsent::ConsentType::AdvertisingIdentifier,
                                                              MediationConsent::ConsentType::AgeCompliance,
                                                              MediationConsent::ConsentType::Legal};
static constexpr const char* className = "MediationInitializer";  // in log lines

MediationConsent::MediationConsent(std::string serviceId, std::function<void()> whenKnown)
    : serviceId(std::move(serviceId)), whenKnown(std::move(whenKnown)) {}

Privacy::Consent MediationConsent::AgeCompliance() {
    auto* service = Core::GetService<Privacy::IConsentService>();
    return service ? service->GetFirstConsent(ConsentType::AgeCompliance) : Consent();
}

void MediationConsent::Start() {
    service = Core::GetService<Privacy::IConsentService>();
    if (!service) return ChangeConsent(false);
    service->ConsentChanged.Subscribe(this, &MediationConsent::ConsentChanged);
    service->AskForConsentFailed.Subscribe(this, &MediationConsent::AskForConsentFailed);
    GoOn();
}

void MediationConsent::GoOn() {
    while (awaited < std::size(questions) && IsKnown(questions[awaited])) ++awaited;
    if (awaited < std::size(questions)) return;
    service->ConsentChanged.Unsubscribe(this, &MediationConsent::ConsentChanged);
    service->AskForConsentFailed.Unsubscribe(this, &MediationConsent::AskForConsentFailed);
    ChangeConsent(service->GetConsentStatus(serviceId) == ConsentStatus::Granted);
}

// The identifier counts only by its status, while the other two are also settled once the player
// was asked, even if the status is still Unknown.
bool MediationConsent::IsKnown(ConsentType kind) const {
    if (kind == ConsentType::AdvertisingIdentifier)
        return service->GetFirstConsent(kind).Status != ConsentStatus::Unknown;
    if (kind == ConsentType::AgeCompliance) return IsAgeKnown();
    return service->GetConsentStatus(serviceId) != ConsentStatus::Unknown || service->DidAskForConsent(kind);
}

bool MediationConsent::IsAgeKnown() const {
    constexpr const char* operation = "CheckAgeComplianceConsent";
    const ConsentStatus status = AgeCompliance().Status;
    const bool didAsk = service->DidAskForConsent(ConsentType::AgeCompliance);
    Log::InfoFormat("{0} :: {1} :: Checking AgeCompliance consent. status={2}, didAsk={3}", className, operation,
                    status, didAsk);
    if (status != ConsentStatus::Unknown || didAsk) return true;
    Log::InfoFormat("{0} :: {1} :: Waiting for AgeCompliance consent before Mediation initialization.", className,
                    operation);
    return false;
}

void MediationConsent::ConsentChanged(ConsentType kind) {
    // Answers to other questions need no action, as GoOn looks at their status when their turn
    // comes. The length is checked first because questions[3] doesn't exist.
    if (awaited == std::size(questions) || kind != questions[awaited]) return;
    ++awaited;
    GoOn();
}

void MediationConsent::AskForConsentFailed(const std::string& error) {
    if (awaited == std::size(questions)) return;
    const ConsentType kind = questions[awaited];
    // The event doesn't say which question failed, so DidAskForConsent decides whether it can be
    // the awaited one.
    if (kind == ConsentType::AdvertisingIdentifier || !service->DidAskForConsent(kind)) return;
    if (kind == ConsentType::AgeCompliance)
        Log::ErrorFormat(
            "{0} :: {1} :: AgeCompliance consent failed, continuing Mediation initialization with "
            "status={2}. error={3}",
            className, "AfterAgeComplianceFailed", AgeCompliance().Status, error);
    ++awaited;
    GoOn();
}

/// That network may use the data without restrictions.
static void ClearFacebookRestrictions() {
    try {
        const auto none =
            Java::Class("java.lang.reflect.Array").Call("newInstance", Java::Class("java.lang.String"), 0);
        Java::Class("com.facebook.ads.AdSettings").Call("setDataProcessingOptions", none, 0, 0);
    } catch (const std::exception& error) {
        // Logged and not passed on, so that the flags are still set and whenKnown still runs.
        Log::ErrorFormat("[MediationProvider] Exception in SetFacebookCcpa {0}", error.what());
    }
}

void MediationConsent::ChangeConsent(bool isGranted) {
    if (isGranted) ClearFacebookRestrictions();
    // The flag is the reverse of the consent: granted gives false; refused, or no consent service,
    // gives true.
    AdMediation::SetCcpa(!isGranted);
    // Called only on a refusal; with another status the mediation hears nothing about it here.
    if (AgeCompliance().Status == ConsentStatus::Denied) AdMediation::SetGdpr(false);
    whenKnown();
}

}  // namespace Quorvane::Advertisements::Mediation
