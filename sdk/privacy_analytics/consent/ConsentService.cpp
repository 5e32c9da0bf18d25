#include "sdk/privacy_analytics/consent/ConsentService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using namespace engine;
using Quorvane::Serialization::Json::Json;

namespace Quorvane::Privacy {

/// The platform's answer.
namespace Usercentrics {
struct ServiceConsent {
    std::string templateId;
    bool status = false;
};
struct PlatformAnswer {
    std::vector<ServiceConsent> consents;
};
DESCRIBE(ServiceConsent) { FIELDS(templateId, status); }
DESCRIBE(PlatformAnswer) { FIELDS(consents); }
}  // namespace Usercentrics

static JavaRef Platform() {
    return Java::Class("com.quorvane.privacy.usercentrics.CoreUsercentrics").Call("getInstance").AsRef();
}

static JavaListener Listener(const Completion<std::string>& answer) {
    JavaListener listener("com.quorvane.privacy.usercentrics.engineproxy.EngineProxyListener");
    listener.On("ResponseReceived", [answer](std::string json) { answer.Set(std::move(json)); });
    return listener;
}

std::vector<Consent> ConsentService::GetConsents(ConsentType consentType) const {
    std::vector<Consent> found;
    for (const auto& [identifier, consent] : consents)
        if ((consent.Type & consentType) != ConsentType::None) found.push_back(consent);
    return found;
}

ConsentStatus ConsentService::GetConsentStatus(const std::string& serviceIdentifier) const {
    const Consent* consent = consents.Find(serviceIdentifier);
    return consent ? consent->Status : ConsentStatus::Unknown;
}

Task<ConsentViewResult> ConsentService::AskForConsentAsync(ConsentType) {
    constexpr int popup = 4;
    const Completion<std::string> answer;
    Platform().Call("showFirstLayerIfNeeded", Listener(answer), true, popup, false);
    return Take(answer.GetTask());
}

Task<ConsentViewResult> ConsentService::OpenConsentManagementAsync() {
    const Completion<std::string> answer;
    Platform().Call("showSecondLayer", Listener(answer), true);
    return Take(answer.GetTask());
}

Task<ConsentViewResult> ConsentService::Take(Task<std::string> answer) {
    const Ref self = this;
    const std::string json = co_await answer;
    ConsentViewResult result;
    if (!self) co_return result;
    for (const auto& service : Json::DeserializeFromString<Usercentrics::PlatformAnswer>(json).consents)
        result.Consents.push_back({ConsentType::Legal, service.templateId,
                                   service.status ? ConsentStatus::Granted : ConsentStatus::Denied});
    asked = asked | ConsentType::Legal;
    for (const Consent& consent : result.Consents) consents[consent.ServiceIdentifier] = consent;
    for (const Consent& consent : result.Consents)
        ConsentStatusChanged.Raise(consent.Type, consent.ServiceIdentifier, consent.Status);
    ConsentChanged.Raise(ConsentType::Legal);
    co_return result;
}

DESCRIBE(IConsentService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}
DESCRIBE(ConsentService, IConsentService) { MARK(RequiredServicesAttribute()); }
FLAGS(ConsentType, None, Legal, AdvertisingIdentifier, AgeCompliance, All);
ENUM(ConsentStatus, Unknown, Granted, Denied, Unavailable);

}  // namespace Quorvane::Privacy
