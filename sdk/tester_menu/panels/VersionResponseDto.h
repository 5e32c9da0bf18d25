#pragma once
#include <vector>

#include "sdk/tester_menu/panels/CoreModuleDataWithStatus.h"

namespace Quorvane::ModuleInfo::TesterGUI {

/// The registry's reply to a version report.
struct VersionResponseDto {
    std::vector<CoreModuleDataWithStatus> entries;
};

}  // namespace Quorvane::ModuleInfo::TesterGUI
