/*
 * Describes the two tracking lists and the fields of their items to the engine.
 */
#include "sdk/crosspromo/core/CrossPromoAnalytics.h"

#include "engine/core/Describe.h"

namespace Quorvane::CrossPromo {

DESCRIBE(CrossPromoAnalytics::CrossPromoAnalyticsItem) {
    FIELDS(uri, method, openInForeground);
}
DESCRIBE(CrossPromoAnalytics) {
    FIELDS(onClick, onImpression);
}

}  // namespace Quorvane::CrossPromo
