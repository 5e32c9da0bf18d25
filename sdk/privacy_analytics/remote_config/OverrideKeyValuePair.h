#pragma once
#include <string>

namespace Quorvane::Firebase::Configuration {

/// A value that testers put over the remote one.
struct OverrideKeyValuePair {
    std::string key, value;
    bool enabled = true;

    bool Enabled() const { return enabled && !key.empty(); }
    std::string ToText() const { return (key + ": ").append(value).append(Enabled() ? "" : " (Disabled)"); }
};

}  // namespace Quorvane::Firebase::Configuration
