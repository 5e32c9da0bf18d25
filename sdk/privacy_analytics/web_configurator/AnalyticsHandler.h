#pragma once

namespace Quorvane::WebConfigurator::Analytics {

/// Lets the analytics tell apart the players with different diffs.
class AnalyticsHandler {
public:
    static constexpr const char *ExperimentUserPropertyName = "diffUuid", *GroupUserPropertyName = "groupDiffUuid",
                                *GroupEventName = "groupDiff";

    /// Reports the diff in force.
    static void SetUpConfigDiffAnalytics();
};

}  // namespace Quorvane::WebConfigurator::Analytics
