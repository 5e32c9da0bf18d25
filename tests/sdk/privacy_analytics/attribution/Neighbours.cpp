/*
 * Registers the four scripted services with the engine and marks each with an empty list of
 * required services, so none of them asks for another one.
 */
#include "Neighbours.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Scripted {

DESCRIBE(Consents, Privacy::IConsentService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(AdvertisingIds, AdvertisingId::IAdvertisingIdService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(Messages, Firebase::IFirebaseMessagingService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(Games, GameServices::IGameServicesService) {
    MARK(RequiredServicesAttribute());
}

}  // namespace Scripted
