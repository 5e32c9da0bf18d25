#include "sdk/crosspromo/core/CrossPromoService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Quorvane::CrossPromo {

DESCRIBE(CrossPromoService, ICoreService) {
    MARK(RequiredServicesAttribute{"Quorvane.Assets.IAssetsService"});
    MARK(InitializeAfterServicesAttribute{"Quorvane.Privacy.IConsentService",
                                          "Quorvane.AdvertisingId.IAdvertisingIdService",
                                          "Quorvane.Metadata.IApplicationMetadataService"});
}

}  // namespace Quorvane::CrossPromo
