#pragma once
#include <functional>
#include <memory>
#include <string_view>

#include "sdk/privacy_analytics/business_logic/LifetimeRevenue.h"
#include "sdk/privacy_analytics/business_logic/ThresholdCalculatorConfiguration.h"

namespace Quorvane::BusinessLogic {

/// Tells when a sum passes its thresholds, once for each.
class ThresholdCalculator {
public:
    using SharedConfiguration = std::shared_ptr<Configuration::ThresholdCalculatorConfiguration>;

    /// What the sum has passed by now is never told.
    ThresholdCalculator(std::shared_ptr<const LifetimeRevenue> lifetimeRevenue, SharedConfiguration configuration);

    void CalculateActualThreshold();
    /// While events are off, thresholds are passed silently.
    void CalculateThreshold(const std::function<void(float threshold)>& onThresholdReached);

    /// The highest one that was passed.
    float ActualThreshold() const;
    bool EventsEnabled() const { return configuration->eventsEnabled; }
    void SetEventsEnabled(bool on) { configuration->eventsEnabled = on; }
    void UpdateConfiguration(SharedConfiguration now);

    /// As a part of an event's name: "0_1".
    static std::string NameOf(float threshold, std::string_view format = "");

private:
    bool IsPassed(size_t index) const;

    SharedConfiguration configuration;
    std::shared_ptr<const LifetimeRevenue> lifetimeRevenue;
    size_t actualThresholdIndex = 0;
};

}  // namespace Quorvane::BusinessLogic
