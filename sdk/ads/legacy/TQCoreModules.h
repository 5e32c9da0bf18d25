#pragma once
#include "sdk/foundation/core/CoreModuleInfo.h"

namespace Halvorn::DozirIzurav {

/// The SDK's modules, as older games ask for them.
struct TQCoreModules {
    /// Versions by id.
    static const engine::Map<std::string, std::string>& Modules() {
        return Quorvane::ModuleInfo::CoreModuleInfo::Versions();
    }
};

}  // namespace Halvorn::DozirIzurav
