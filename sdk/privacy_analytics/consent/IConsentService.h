#pragma once
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/consent/ConsentViewResult.h"

namespace Quorvane::Privacy {

/// What the player allows the app to do with data. Main thread only.
class IConsentService : public ICoreService {
public:
    engine::Event<ConsentType> ConsentChanged;  ///< once for each kind that has received answers
    engine::Event<ConsentType, std::string, ConsentStatus> ConsentStatusChanged;  ///< kind, service identifier, answer
    engine::Event<std::string> AskForConsentFailed;

    /// Of exactly one kind; empty for several.
    virtual std::vector<Consent> GetConsents(ConsentType consentType) const = 0;
    /// For kinds with one consent for all. Nobody has answered: `Unknown`.
    Consent GetFirstConsent(ConsentType consentType) const {
        const std::vector<Consent> consents = GetConsents(consentType);
        return consents.empty() ? Consent() : consents.front();
    }
    /// Of one data-processing service.
    virtual ConsentStatus GetConsentStatus(const std::string& serviceIdentifier) const = 0;
    /// Whether all of these kinds were asked for in this run.
    virtual bool DidAskForConsent(ConsentType consentType) const = 0;

    virtual engine::Task<ConsentViewResult> AskForConsentAsync(ConsentType consentType) = 0;
    /// Opens the page on which the player changes the choice. Nobody has to wait for the result.
    virtual engine::Task<ConsentViewResult> OpenConsentManagementAsync() = 0;
};

}  // namespace Quorvane::Privacy
