#pragma once
#include <string>

namespace Quorvane::ModuleInfo::TesterGUI {

/// NotFound for 404; the number when it has no name.
std::string HttpStatusName(int status);

}  // namespace Quorvane::ModuleInfo::TesterGUI
