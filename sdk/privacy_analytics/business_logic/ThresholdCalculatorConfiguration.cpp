/*
 * Brings the thresholds into the rising order, starting at 0, that the calculator counts on, and
 * describes the fields to the engine.
 */
#include "sdk/privacy_analytics/business_logic/ThresholdCalculatorConfiguration.h"

#include <algorithm>

#include "engine/core/Describe.h"

namespace Quorvane::BusinessLogic::Configuration {

void ThresholdCalculatorConfiguration::Validate() {
    std::ranges::sort(thresholds);
    // After sorting the smallest is in front: 10, 5 becomes 0, 5, 10, and a list that already
    // starts with 0 gets no second one.
    if (thresholds.empty() || thresholds.front() != 0) thresholds.insert(thresholds.begin(), 0);
}

DESCRIBE(ThresholdCalculatorConfiguration) {
    FIELDS(thresholds, eventsEnabled);
}

}  // namespace Quorvane::BusinessLogic::Configuration
