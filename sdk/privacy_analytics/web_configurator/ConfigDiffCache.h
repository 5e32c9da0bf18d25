#pragma once
#include <optional>
#include <string>

namespace Quorvane::WebConfigurator {

/// The last diff received, kept between runs.
class ConfigDiffCache {
public:
    static constexpr const char* DiffCacheFilePath = "WebConfiguratorDiffCache";

    static std::optional<std::string> GetCachedConfigDiff();
    static void SaveConfigDiffCache(const std::string& diff);
    static void ClearCache();
};

}  // namespace Quorvane::WebConfigurator
