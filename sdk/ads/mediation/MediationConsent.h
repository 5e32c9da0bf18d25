#pragma once
#include <functional>

#include "engine/core/Ref.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

namespace Quorvane::Advertisements::Mediation {

/// Waits until the player has been asked about the advertising identifier, the age and the use of data, in this order,
/// and tells the outside mediation what is allowed.
class MediationConsent : public engine::Object {
public:
    using Consent = Privacy::Consent;
    using ConsentType = Privacy::ConsentType;

    /// `serviceId` is the mediation's entry in the consent platform.
    MediationConsent(std::string serviceId, std::function<void()> whenKnown);
    /// At once when everything is known, else with the last answer. Without a consent service nothing is allowed.
    void Start();

    /// Nobody has answered, or there is no consent service: an empty answer.
    static Consent AgeCompliance();

private:
    void GoOn();
    bool IsKnown(ConsentType kind) const;
    bool IsAgeKnown() const;
    void ConsentChanged(ConsentType kind);
    void AskForConsentFailed(const std::string& error);
    void ChangeConsent(bool isGranted);

    const std::string serviceId;
    const std::function<void()> whenKnown;
    engine::Ref<Privacy::IConsentService> service;
    size_t awaited = 0;  ///< among the questions
};

}  // namespace Quorvane::Advertisements::Mediation
