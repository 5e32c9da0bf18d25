#pragma once
#include <cstdint>
#include <string>

#include "engine/core/DateTime.h"

namespace Quorvane::ModuleInfo::TesterGUI {

/// What the module registry knows about a module in the version of this build.
struct CoreModuleDataWithStatus {
    std::string moduleId;
    std::string currentStream;  ///< not shown
    std::string currentVersion;
    engine::DateTime currentVersionReleaseDate;
    std::string latestNewerPublicVersion;  ///< not shown
    engine::DateTime latestNewerPublicVersionReleaseDate;
    int32_t newerPublicVersionsCount = 0;
    int32_t status = 0;  ///< 0: no known major issues; 1, 2: warnings; 3: an error
    std::string statusDetails;
};

}  // namespace Quorvane::ModuleInfo::TesterGUI
