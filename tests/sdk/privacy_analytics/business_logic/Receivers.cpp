/*
 * Describes the four receivers to the engine, each under the service interface it implements and
 * each marked with an empty list of required services.
 */
#include "Receivers.h"
#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Receivers {

DESCRIBE(Analytics, Firebase::IFirebaseService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(Campaigns, Attribution::IAttributionService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(Friends, Facebook::IFacebookService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(ShortVideos, TikTokAppEvents::ITikTokAppEventsService) {
    MARK(RequiredServicesAttribute());
}

}  // namespace Receivers
