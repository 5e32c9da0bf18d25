#include "sdk/privacy_analytics/business_logic/BusinessLogicService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Quorvane::BusinessLogic {

DESCRIBE(IBusinessLogicService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(BusinessLogicService, IBusinessLogicService) {
    MARK(InitializeAfterServicesAttribute{
        "Quorvane.Attribution.IAttributionService", "Quorvane.Facebook.IFacebookService",
        "Quorvane.Firebase.IFirebaseRemoteConfigService", "Quorvane.Advertisements.IAdvertisementsService",
        "Quorvane.TikTokAppEvents.ITikTokAppEventsService"});
}

}  // namespace Quorvane::BusinessLogic
