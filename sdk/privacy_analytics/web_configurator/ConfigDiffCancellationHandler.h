#pragma once
#include <string>

namespace Quorvane::WebConfigurator {

/// Keeps a player out of an experiment that comes too late to be reported with the install.
class ConfigDiffCancellationHandler {
public:
    bool CancelNextExperimentDiff = false;  ///< holds for one diff

    /// Whether the diff is declined. The server is told then.
    bool CancelDiffIfRequested(const std::string& diff);
};

}  // namespace Quorvane::WebConfigurator
