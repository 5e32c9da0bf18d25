#pragma once
#include "sdk/privacy_analytics/consent/IConsentView.h"

namespace Quorvane::Privacy {

/// Takes over what the user has told the phone about tracking for ads; a minor is never tracked.
class AdvertisingIdentifierConsentView : public IConsentView {
public:
    ConsentType SupportedConsentTypes() const override { return ConsentType::AdvertisingIdentifier; }
    bool SupportsConsentManagement() const { return false; }
    void SetUserUnderChildProtection(bool isUnder) override { underChildProtection = isUnder; }
    engine::Task<ConsentViewResult> Show() override;

private:
    bool underChildProtection = false;
};

}  // namespace Quorvane::Privacy
