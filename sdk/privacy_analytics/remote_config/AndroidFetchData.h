#pragma once
#include <string>
#include <vector>

#include "engine/device/Java.h"

namespace Quorvane::Firebase::Android {

/// What the phone hands over after a fetch or when values have changed.
struct AndroidFetchData {
    bool Fetched = false;  ///< the values are new
    std::vector<std::pair<std::string, std::string>> ChangedEntries;
    std::vector<std::string> RemovedKeys, ChangedKeys;

    /// Throws JavaError.
    static AndroidFetchData Parse(const engine::JavaRef& resultObject);
};

}  // namespace Quorvane::Firebase::Android
