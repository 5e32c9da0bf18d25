#pragma once
#include "engine/core/Static.h"
#include "sdk/privacy_analytics/consent/IConsentView.h"
#include "sdk/privacy_analytics/consent/LazyNativeProxy.h"
#include "sdk/privacy_analytics/consent/UserAgeRangeConfigNode.h"
#include "sdk/privacy_analytics/consent/UserAgeRangeNativeProxyWrapper.h"

namespace Quorvane::Privacy::UserAgeRange {

/// Finds out whether the user is old enough for the place where the app runs. The phone knows the age.
class UserAgeRangeConsentView : public IConsentView {
public:
    ConsentType SupportedConsentTypes() const override { return ConsentType::AgeCompliance; }
    void SetUserUnderChildProtection(bool isUnderChildProtection) override;
    engine::Task<ConsentViewResult> Show() override;

private:
    engine::Task<Consent> CheckAge(Configuration::UserAgeRangeRegulation regulation);

    static inline engine::Static<engine::Task<Consent>> ageCheck;  // one at a time, whichever view asks
    LazyNativeProxy<UserAgeRangeNativeProxyWrapper> nativeProxy;
};

}  // namespace Quorvane::Privacy::UserAgeRange
