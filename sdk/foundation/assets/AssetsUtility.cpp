#include "sdk/foundation/assets/AssetsUtility.h"

#include <filesystem>

#include "engine/storage/Paths.h"
#include "engine/text/Text.h"
#include "sdk/foundation/assets/Cache.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;
using Quorvane::Utility::FileUtility;

namespace Quorvane::Assets {

static std::string WithoutLeadingSlashes(const std::string& path) {
    return path.substr(std::min(path.find_first_not_of('/'), path.size()));
}

std::string AssetsUtility::CombineUri(const std::string& baseUri, const std::string& relativeUri) {
    if (baseUri.empty()) throw std::invalid_argument("Server url cannot be empty.");
    return baseUri.substr(0, baseUri.find_last_not_of('/') + 1) + "/" + WithoutLeadingSlashes(relativeUri);
}

std::string AssetsUtility::GetVariantCachePath(const Config::AssetsResource& resource,
                                               const Config::AssetsResourceVariant& variant) {
    return GetFilePathInCache(variant.identifier.empty() ? resource.identifier
                                                         : resource.identifier + "/" + variant.identifier);
}

std::string AssetsUtility::GetFilePathInCache(const std::string& relativePath) {
    const auto path = Paths::Inside(ResourcesRelativePath, WithoutLeadingSlashes(relativePath));
    if (path && path != ResourcesRelativePath) return *path;
    throw std::invalid_argument("'" + relativePath + "' names no file in the assets cache");
}

std::string AssetsUtility::GetTemporaryCachePathForUrl(const std::string& url) {
    const std::string name = std::filesystem::path(FileUtility::GetFileNameFromUrl(url)).stem().string();
    return std::string(TemporaryFilesRelativePath) + "/" + name + "_" + std::to_string(std::abs(int64_t(Hash32(url))));
}

std::string AssetsUtility::GetTemporaryCachePathForUrl(const std::string& url, std::optional<AssetMetadata>& metadata) {
    const std::string path = GetTemporaryCachePathForUrl(url);
    metadata = Cache::LoadFileMeta(path + Cache::MetaExtension);
    return metadata ? path + metadata->fileExtension : path;
}

}  // namespace Quorvane::Assets
