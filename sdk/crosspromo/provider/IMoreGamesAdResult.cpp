/*
 * Describes the more-games result as an interface and ties it to the ad unit name
 * "CrossPromoMoreGames".
 */
#include "sdk/crosspromo/provider/IMoreGamesAdResult.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdUnitNameAttribute.h"

namespace Quorvane::CrossPromo::AdvertisementsProvider {

DESCRIBE(IMoreGamesAdResult, Advertisements::IAdResult) {
    IS_INTERFACE;
    MARK(Advertisements::AdUnitNameAttribute{"CrossPromoMoreGames"});
}

}  // namespace Quorvane::CrossPromo::AdvertisementsProvider
