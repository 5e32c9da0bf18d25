#pragma once
#include <string>

#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Advertisements::UserJourney {

/// Lets the mediation's vendor watch the ads that one user sees.
class IUserJourneyService : public ICoreService {
public:
    virtual std::string UserId() const = 0;
    virtual void ChangeUserId(const std::string& userId) = 0;
};

}  // namespace Quorvane::Advertisements::UserJourney
