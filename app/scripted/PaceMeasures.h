#pragma once

constexpr int measuredLevels = 3;  ///< so many are measured, from the first on

/// How long a trip from the start to the pay takes on each level, by upgrades of the speed alone.
bool MeasureDeliveries(int runs);
/// How many of so many match races on each level are won by the quick and by the slow.
bool MeasureReactions(int runs);
