#pragma once
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/consent/Consent.h"

namespace Quorvane::Privacy {

/// What the player allows the app to do with data.
class IConsentService : public ICoreService {
public:
    engine::Event<ConsentType> ConsentChanged;
    engine::Event<ConsentType, std::string, ConsentStatus> ConsentStatusChanged;  ///< kind, service identifier, answer
    engine::Event<std::string> AskForConsentFailed;

    virtual std::vector<Consent> GetConsents(ConsentType consentType) const = 0;
    virtual ConsentStatus GetConsentStatus(const std::string& serviceIdentifier) const = 0;
    /// Whether all of these kinds were asked for in this run.
    virtual bool DidAskForConsent(ConsentType consentType) const = 0;

    virtual engine::Task<ConsentViewResult> AskForConsentAsync(ConsentType consentType) = 0;
    /// Opens the page on which the player changes the choice. Nobody has to wait for the result.
    virtual engine::Task<ConsentViewResult> OpenConsentManagementAsync() = 0;
};

}  // namespace Quorvane::Privacy
