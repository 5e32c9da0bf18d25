#pragma once
#include <optional>
#include <vector>

#include "engine/core/Task.h"
#include "sdk/foundation/core/CoreModuleInfo.h"
#include "sdk/tester_menu/panels/CoreModuleDataWithStatus.h"

namespace Quorvane::ModuleInfo::TesterGUI {

/// Asks the module registry for news about the modules of this build.
class VersionChecker {
public:
    static constexpr const char* ServerUrl = "https://modules.example.org";
    static constexpr const char* APIRoute = "/api/v2/modules/version-report";

    using Entries = std::vector<CoreModuleDataWithStatus>;

    /// Nothing when the registry gave no usable answer; an error when it could not be reached.
    static engine::Task<std::optional<Entries>> CheckModules(std::vector<Data::CoreModuleData> modules);
};

}  // namespace Quorvane::ModuleInfo::TesterGUI
