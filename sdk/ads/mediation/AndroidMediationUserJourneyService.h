#pragma once
#include "sdk/ads/mediation/MediationUserJourneyService.h"

namespace Quorvane::Advertisements::UserJourney::Mediation::Android {

/// Passes the identifier on to the vendor's own SDK on the phone.
class AndroidMediationUserJourneyService : public MediationUserJourneyService {
public:
    void StartUserJourney(const std::string& appKey) override;
    void ChangeUserId(const std::string& newUserId) override;
};

}  // namespace Quorvane::Advertisements::UserJourney::Mediation::Android
