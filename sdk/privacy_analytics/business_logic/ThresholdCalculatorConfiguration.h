#pragma once
#include <vector>

namespace Quorvane::BusinessLogic::Configuration {

/// Sums of revenue that are worth an event.
struct ThresholdCalculatorConfiguration {
    std::vector<float> thresholds;  ///< USD, rising
    bool eventsEnabled = true;

    /// Sorts them and puts 0 in front.
    void Validate();
};

}  // namespace Quorvane::BusinessLogic::Configuration
