/*
 * Describes the scripted services to the engine, each under the interface it stands for and marked
 * as required, in one place for all tests that include the header.
 */
#include <gtest/gtest.h>

#include "Neighbours.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Scripted {

DESCRIBE(Consents, Privacy::IConsentService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(Attributions, Attribution::IAttributionService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(Ads, Advertisements::IAdvertisementsService) {
    MARK(RequiredServicesAttribute());
}

}  // namespace Scripted
