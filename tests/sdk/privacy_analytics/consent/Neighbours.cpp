/*
 * Describes the two scripted services to the engine under the interfaces they implement, each
 * marked with a RequiredServicesAttribute without arguments.
 */
#include "Neighbours.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

using namespace Quorvane;

namespace Scripted {

DESCRIBE(AdvertisingIds, AdvertisingId::IAdvertisingIdService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(Analytics, Firebase::IFirebaseService) {
    MARK(RequiredServicesAttribute());
}

}  // namespace Scripted
