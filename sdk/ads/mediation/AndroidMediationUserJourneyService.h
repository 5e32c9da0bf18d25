#pragma once
#include "sdk/ads/mediation/IUserJourneyService.h"
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::Advertisements::UserJourney::Mediation::Android {

/// Keeps the user's identifier; nobody starts the journey yet.
class AndroidMediationUserJourneyService : public CoreService<IUserJourneyService> {
public:
    std::string UserId() const override { return userId; }
    void ChangeUserId(const std::string& newUserId) override { userId = newUserId; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    std::string userId;
};

}  // namespace Quorvane::Advertisements::UserJourney::Mediation::Android
