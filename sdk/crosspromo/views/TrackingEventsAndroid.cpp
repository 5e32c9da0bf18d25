/*
 * Describes TrackingEventsAndroid to the engine as a TrackingEvents without fields of its own.
 */
#include "sdk/crosspromo/views/TrackingEventsAndroid.h"

#include "engine/core/Describe.h"

namespace Quorvane::CrossPromo::Android {

DESCRIBE(TrackingEventsAndroid, TrackingEvents) {}

}  // namespace Quorvane::CrossPromo::Android
