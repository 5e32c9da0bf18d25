#include "sdk/ads/mediation/AndroidMediationUserJourneyService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Quorvane::Advertisements::UserJourney {

DESCRIBE(IUserJourneyService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
}

namespace Mediation::Android {
DESCRIBE(AndroidMediationUserJourneyService, IUserJourneyService) {
    MARK(RequiredServicesAttribute{"Quorvane.Attribution.IAttributionService"});
}
}  // namespace Mediation::Android

}  // namespace Quorvane::Advertisements::UserJourney
