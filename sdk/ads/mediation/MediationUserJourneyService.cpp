/*
 * Starts the user journey, filling in a missing user identifier from the attribution service, and
 * describes the service's interface.
 */
#include "sdk/ads/mediation/MediationUserJourneyService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"

namespace Quorvane::Advertisements::UserJourney {

void Mediation::MediationUserJourneyService::StartUserJourney(const std::string&) {
    const auto* attribution = Core::GetService<Attribution::IAttributionService>();
    // An identifier set before is kept. Without the attribution service it stays empty and the
    // journey counts as started nonetheless.
    if (userId.empty() && attribution) userId = attribution->UniqueDeviceId();
    mediationStarted = true;
}

DESCRIBE(IUserJourneyService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}

}  // namespace Quorvane::Advertisements::UserJourney
