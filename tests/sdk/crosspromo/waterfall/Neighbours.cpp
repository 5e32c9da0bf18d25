/*
 * Describes the three test services to the engine, each marked with a RequiredServicesAttribute
 * that is given no other service.
 */
#include "Neighbours.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Waterfalls {

DESCRIBE(Consents, Privacy::IConsentService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(AdvertisingIds, AdvertisingId::IAdvertisingIdService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(IdleCrossPromoService, ICoreService) {
    MARK(RequiredServicesAttribute());
}

}  // namespace Waterfalls
