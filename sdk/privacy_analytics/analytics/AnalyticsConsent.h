#pragma once
#include "sdk/privacy_analytics/consent/IConsentService.h"

namespace Quorvane::Firebase {

/// Analytics and crash reports, as the consent platform names them.
constexpr const char* AnalyticsConsentId = "42vRvlulK96R-F";

/// Whether the player allows them; nothing without a decision.
inline std::optional<bool> FindAnalyticsConsent(const Privacy::IConsentService& consents) {
    const Privacy::ConsentStatus status = consents.GetConsentStatus(AnalyticsConsentId);
    if (status == Privacy::ConsentStatus::Granted) return true;
    return status == Privacy::ConsentStatus::Denied ? std::optional(false) : std::nullopt;
}

}  // namespace Quorvane::Firebase
