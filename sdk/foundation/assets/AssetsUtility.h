#pragma once
#include <optional>
#include <string>

#include "sdk/foundation/assets/AssetMetadata.h"
#include "sdk/foundation/assets/AssetsConfigNode.h"

namespace Quorvane::Assets {

/// Where the files of the cache lie, in the persistent folder. A path made here is the base of a file: the file may
/// have an extension beyond it.
class AssetsUtility {
public:
    static constexpr const char* ResourcesRelativePath = "AssetBundles";
    static constexpr const char* TemporaryFilesRelativePath = "Temp";

    static std::string CombineUri(const std::string& baseUri, const std::string& relativeUri);

    /// Throw `std::invalid_argument` for names that lead out of the cache.
    static std::string GetVariantCachePath(const Config::AssetsResource& resource,
                                           const Config::AssetsResourceVariant& variant);
    static std::string GetFilePathInCache(const std::string& relativePath);

    static std::string GetTemporaryCachePathForUrl(const std::string& url);
    /// The same with the extension, once the file was fetched.
    static std::string GetTemporaryCachePathForUrl(const std::string& url, std::optional<AssetMetadata>& metadata);
};

}  // namespace Quorvane::Assets
