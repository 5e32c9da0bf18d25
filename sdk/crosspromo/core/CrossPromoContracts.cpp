/*
 * Describes five interfaces to the engine's type system, without fields. Filters and targets are
 * then found at run time by their interface, so the service keeps no list of implementing classes.
 */
#include "engine/core/Describe.h"
#include "sdk/crosspromo/core/IAdFilter.h"
#include "sdk/crosspromo/tracking/IClickTarget.h"
#include "sdk/crosspromo/tracking/IImpressionTarget.h"
#include "sdk/crosspromo/waterfall/IMoreGamesWaterfallSource.h"
#include "sdk/crosspromo/waterfall/IWaterfallsSource.h"

/// What the service looks for by name.
namespace Quorvane::CrossPromo {

DESCRIBE(IAdFilter) {
    IS_INTERFACE;
}
DESCRIBE(IClickTarget) {
    IS_INTERFACE;
}
DESCRIBE(IImpressionTarget) {
    IS_INTERFACE;
}
DESCRIBE(IMoreGamesWaterfallSource) {
    IS_INTERFACE;
}
DESCRIBE(IWaterfallsSource) {
    IS_INTERFACE;
}

}  // namespace Quorvane::CrossPromo
