/*
 * Lists the fields of the click target structs by name for the engine's descriptions, so a field
 * added to a struct has to be added to its list here too.
 */
#include "sdk/crosspromo/waterfall/CrossPromoClickTarget.h"

#include "engine/core/Describe.h"

namespace Quorvane::CrossPromo {

DESCRIBE(CrossPromoAppStoreClickTarget) {
    FIELDS(url, useDefaultPage, appleId, productPageId, ignoreWhitelist);
}
DESCRIBE(CrossPromoWebTarget) {
    FIELDS(url, ignoreWhitelist);
}
DESCRIBE(CrossPromoAndroidTarget) {
    FIELDS(url, useDefaultPage, bundleId, utmSource, ignoreWhitelist);
}
DESCRIBE(CrossPromoClickTarget) {
    FIELDS(appStore, web, googlePlay, amazonStore, samsungStore);
}

}  // namespace Quorvane::CrossPromo
