#pragma once
#include <string>
#include <vector>

#include "sdk/foundation/logging/Severity.h"

namespace Quorvane::FilteredLogger::Config {

/// A rule for the lines of one namespace, class or method.
struct CategoryConfig {
    std::string category;  ///< "Quorvane.Assets.AssetsService"
    Severity logTypeFilter = EverySeverity;
    uint32_t minimumPriority = 0;
    bool readOnlyCategory = false;  ///< for editing tools

    static Severity EvaluateSeverityFilter(bool info, bool warning, bool error) {
        return (info ? Severity::Info : Severity::None) | (warning ? Severity::Warning : Severity::None) |
               (error ? Severity::Error : Severity::None);
    }
};

}  // namespace Quorvane::FilteredLogger::Config
