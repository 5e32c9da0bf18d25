#include "sdk/privacy_analytics/consent/UsercentricsConsentResult.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Json.h"

namespace Quorvane::Privacy::Usercentrics {

UsercentricsConsentResult UsercentricsConsentResult::FromResponseJsonString(std::string_view text) {
    if (text.find('{') == text.npos) throw std::runtime_error("The answer is empty.");
    auto result = Serialization::Json::Json::DeserializeFromString<UsercentricsConsentResult>(text);
    return result.consents ? result : throw std::runtime_error("The answer has no list of consents.");
}

ConsentViewResult UsercentricsConsentResult::ToConsentViewResult() const {
    std::vector<Consent> converted;
    for (const UsercentricsConsent& consent : *consents)
        converted.emplace_back(ConsentType::Legal, consent.templateId,
                               consent.status ? ConsentStatus::Granted : ConsentStatus::Denied);
    return converted;
}

DESCRIBE(UsercentricsConsent) {
    FIELDS(templateId, status);
}
DESCRIBE(UsercentricsConsentResult) {
    FIELDS(consents, shouldCollectConsent);
}

}  // namespace Quorvane::Privacy::Usercentrics
