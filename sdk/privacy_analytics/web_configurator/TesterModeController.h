#pragma once
#include <optional>

#include "engine/core/Static.h"

namespace Quorvane::WebConfigurator {

/// Whether this phone asks the configuration server as a tester's.
class TesterModeController {
public:
    static constexpr const char* TesterModePrefKey = "remoteConfigTesterMode";

    static bool IsTesterModeEnabled();
    static void SetTesterModeEnabled(bool on);

private:
    static inline engine::Static<std::optional<bool>> isEnabled;  ///< nothing until it was asked for
};

}  // namespace Quorvane::WebConfigurator
