/*
 * Registers the classes of Neighbours.h under the interfaces they serve, so that the SDK can find
 * them.
 */
#include "Neighbours.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Scripted {

DESCRIBE(Source, IWaterfallsSource, IMoreGamesWaterfallSource) {}
DESCRIBE(Filter, IAdFilter) {}
// Neither the names nor the order of these three follows the priorities, so calls in the order 3,
// 2, 1 show that Priority() decides.
DESCRIBE_AS("LastClicks", Clicks<1>, IClickTarget) {}
DESCRIBE_AS("FirstClicks", Clicks<3>, IClickTarget) {}
DESCRIBE_AS("OtherClicks", Clicks<2>, IClickTarget) {}
DESCRIBE_AS("LastImpressions", Impressions<1>, IImpressionTarget) {}
DESCRIBE_AS("FirstImpressions", Impressions<2>, IImpressionTarget) {}
DESCRIBE(AdvertisingIds, AdvertisingId::IAdvertisingIdService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(PhoneTrackingEvents, TrackingEvents) {}

}  // namespace Scripted
