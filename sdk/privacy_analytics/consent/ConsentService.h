#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

namespace Quorvane::Privacy {

/// Asks through the phone's consent platform for the legal consents; the other kinds have no page yet.
class ConsentService : public CoreService<IConsentService> {
public:
    std::vector<Consent> GetConsents(ConsentType consentType) const override;
    ConsentStatus GetConsentStatus(const std::string& serviceIdentifier) const override;
    bool DidAskForConsent(ConsentType consentType) const override { return (consentType & asked) == consentType; }
    engine::Task<ConsentViewResult> AskForConsentAsync(ConsentType consentType) override;
    engine::Task<ConsentViewResult> OpenConsentManagementAsync() override;

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    engine::Task<ConsentViewResult> Take(engine::Task<std::string> answer);

    ConsentType asked = ConsentType::None;
    engine::Map<std::string, Consent> consents;  // by service identifier
};

}  // namespace Quorvane::Privacy
