#include "sdk/privacy_analytics/web_configurator/ConfigDiffCache.h"

#include "sdk/foundation/web/FileUtility.h"

using Quorvane::Utility::FileUtility;
using Quorvane::Utility::TargetDirectory;

namespace Quorvane::WebConfigurator {

std::optional<std::string> ConfigDiffCache::GetCachedConfigDiff() {
    return FileUtility::ReadTextFile(DiffCacheFilePath, TargetDirectory::PersistentDataPath);
}

void ConfigDiffCache::SaveConfigDiffCache(const std::string& diff) {
    FileUtility::WriteTextFile(DiffCacheFilePath, diff, TargetDirectory::PersistentDataPath);
}

void ConfigDiffCache::ClearCache() {
    FileUtility::DeleteFile(DiffCacheFilePath, TargetDirectory::PersistentDataPath);
}

}  // namespace Quorvane::WebConfigurator
