#pragma once
#include "engine/core/Static.h"
#include "sdk/ads/mediation/IUserJourneyService.h"
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::Advertisements::UserJourney::Mediation {

/// Keeps the identifier under which the mediation's vendor watches one user's ads.
class MediationUserJourneyService : public CoreService<IUserJourneyService> {
public:
    std::string UserId() const override { return userId; }
    void ChangeUserId(const std::string& newUserId) override { userId = newUserId; }
    /// Without an identifier so far it takes that of the attribution. Errors of the phone come out.
    virtual void StartUserJourney(const std::string& appKey);

protected:
    MediationUserJourneyService() = default;
    void OnInitialize() override {}
    void OnDeinitialize() override {}

    // The mediation stays started while the SDK begins anew.
    static inline engine::Static<std::string> userId;
    static inline engine::Static<bool> mediationStarted = false;
};

}  // namespace Quorvane::Advertisements::UserJourney::Mediation
