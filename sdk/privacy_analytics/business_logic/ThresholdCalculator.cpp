/*
 * Moves an index along a rising list of thresholds while a shared sum grows. Construction and a
 * new configuration put the index silently where the sum stands now; CalculateThreshold moves it
 * on from there and tells each step.
 */
#include "sdk/privacy_analytics/business_logic/ThresholdCalculator.h"

#include <algorithm>

#include "engine/text/Format.h"

namespace Quorvane::BusinessLogic {

ThresholdCalculator::ThresholdCalculator(std::shared_ptr<const LifetimeRevenue> lifetimeRevenue,
                                         SharedConfiguration configuration)
    : configuration(std::move(configuration)), lifetimeRevenue(std::move(lifetimeRevenue)) {
    CalculateActualThreshold();
}

/// A patch may shorten the list at any time.
bool ThresholdCalculator::IsPassed(size_t index) const {
    const std::vector<float>& thresholds = configuration->thresholds;
    return index < thresholds.size() && lifetimeRevenue->Revenue() >= double(thresholds[index]);
}

void ThresholdCalculator::CalculateActualThreshold() {
    // Place 0 is taken as passed without a look; the search starts at 1 and ends at the first
    // threshold above the sum.
    actualThresholdIndex = 0;
    while (IsPassed(actualThresholdIndex + 1)) ++actualThresholdIndex;
}

void ThresholdCalculator::CalculateThreshold(const std::function<void(float)>& onThresholdReached) {
    while (IsPassed(actualThresholdIndex + 1)) {
        // The index moves before the callback runs, so a nested call would not tell the same
        // threshold again.
        const float threshold = configuration->thresholds[++actualThresholdIndex];
        if (onThresholdReached && EventsEnabled()) onThresholdReached(threshold);
    }
}

float ThresholdCalculator::ActualThreshold() const {
    const std::vector<float>& thresholds = configuration->thresholds;
    // The index may lie beyond a list that has become shorter.
    return actualThresholdIndex < thresholds.size() ? thresholds[actualThresholdIndex] : 0;
}

void ThresholdCalculator::UpdateConfiguration(SharedConfiguration now) {
    configuration = std::move(now);
    CalculateActualThreshold();
}

std::string ThresholdCalculator::NameOf(float threshold, std::string_view format) {
    // The invariant locale gives a point on all phones, so the event names do not differ between
    // languages.
    std::string name = engine::ToText(threshold, format, engine::Locale::Invariant());
    std::ranges::replace(name, '.', '_');
    return name;
}

}  // namespace Quorvane::BusinessLogic
