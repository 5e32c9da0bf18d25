#pragma once
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Config {

/// The group that `Exceptions` follows.
class DiagnosticsConfig : public ConfigNode {
public:
    static constexpr const char* ConfigKey = "diagnostics";
    static constexpr const char* DefaultFileName = "Diagnostics Config Node";

    bool throwExceptions = true;

    std::string Key() const override { return ConfigKey; }
};

}  // namespace Quorvane::Config
