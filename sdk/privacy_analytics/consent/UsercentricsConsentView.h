#pragma once
#include "sdk/privacy_analytics/consent/IConsentView.h"
#include "sdk/privacy_analytics/consent/LazyNativeProxy.h"
#include "sdk/privacy_analytics/consent/UsercentricsNativeProxyWrapper.h"

namespace Quorvane::Privacy::Usercentrics {

/// Shows the pages of the consent platform, which keeps the user's choice for each data-processing service.
class UsercentricsConsentView : public IConsentView {
public:
    ConsentType SupportedConsentTypes() const override { return ConsentType::Legal; }
    void SetUserUnderChildProtection(bool isUnderChildProtection) override;
    engine::Task<ConsentViewResult> Show() override;
    engine::Task<ConsentViewResult> ShowLegalConsentManagement() override;

    /// Starts the platform anew with other rules.
    void ReinitializeConsent(const std::string& ruleSetId);
    bool UsingAlternativeRuleSet();
    void ResetRuleSet();

private:
    LazyNativeProxy<UsercentricsNativeProxyWrapper> nativeProxy;
    engine::Task<ConsentViewResult> shownPage;
};

}  // namespace Quorvane::Privacy::Usercentrics
