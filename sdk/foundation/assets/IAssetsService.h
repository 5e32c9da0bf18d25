#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "sdk/foundation/assets/IAssetFileDownloadRequest.h"
#include "sdk/foundation/assets/IAssetRequest.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Assets {

/// Downloads, keeps and loads resources: those that the settings name, each in one or more variants, and temporary ones
/// by their web address. Names that the settings lack, and those that lead out of the cache, throw
/// `std::invalid_argument`. Main thread only.
class IAssetsService : public ICoreService {
public:
    /// Nothing: the first variant of the resource that is a default one.
    using Variant = std::optional<std::string>;
    using ProgressChanged = IAssetFileDownloadRequest::ProgressChanged;
    using DownloadEnded = IAssetFileDownloadRequest::Ended;
    using TextureHandler = std::function<void(ITextureRequest&)>;
    using BundleHandler = std::function<void(IBundleRequest&)>;

    virtual void AddDefaultVariant(const std::string& variantIdentifier) = 0;
    virtual std::vector<std::string>& GetDefaultVariants() = 0;

    virtual bool IsDownloadingResource(const std::string& resource, const Variant& variant = {}) = 0;
    virtual std::shared_ptr<IAssetRequest> GetCurrentDownloadRequest(const std::string& resource,
                                                                     const Variant& variant = {}) = 0;
    virtual void CancelDownload(const std::string& resource, const Variant& variant = {}) = 0;
    /// Whether it can be loaded without the network.
    virtual bool IsResourceUpToDate(const std::string& resource, const Variant& variant = {}) = 0;
    virtual void DeleteCachedResource(const std::string& resource, const Variant& variant = {}) = 0;
    /// Into the cache only.
    virtual void DownloadResource(const std::string& resource, const Variant& variant = {},
                                  ProgressChanged progressChangedTo = {}, DownloadEnded succeeded = {},
                                  DownloadEnded failed = {}) = 0;
    /// Absolute, whether or not the file exists.
    virtual std::string GetCachedResourcePath(const std::string& resource, const Variant& variant = {}) = 0;

    virtual void DownloadTemporaryResource(const std::string& url, uint32_t resourceVersion,
                                           ProgressChanged progressChangedTo = {}, DownloadEnded succeeded = {},
                                           DownloadEnded failed = {}) = 0;
    virtual bool IsTemporaryResourceUpToDate(const std::string& url, uint32_t resourceVersion) = 0;
    virtual void DeleteTemporaryResource(const std::string& url) = 0;
    /// Absolute; nothing when the cache has no such file.
    virtual std::optional<std::string> GetCachedTemporaryResourcePath(const std::string& url) = 0;

    virtual std::shared_ptr<ITextureRequest> LoadTexture(const std::string& resource, const Variant& variant = {},
                                                         TextureHandler ended = {},
                                                         TextureHandler progressUpdated = {}) = 0;
    virtual std::shared_ptr<ITextureRequest> LoadTemporaryTexture(const std::string& url, uint32_t resourceVersion,
                                                                  TextureHandler ended = {},
                                                                  TextureHandler progressUpdated = {},
                                                                  const TextureLoadArgs& loadArgs = {}) = 0;
    virtual std::shared_ptr<IBundleRequest> LoadBundle(const std::string& resource, const Variant& variant = {},
                                                       BundleHandler ended = {},
                                                       BundleHandler progressUpdated = {}) = 0;
    virtual std::shared_ptr<IBundleRequest> LoadTemporaryBundle(const std::string& url, uint32_t resourceVersion,
                                                                BundleHandler ended = {},
                                                                BundleHandler progressUpdated = {}) = 0;

    // The same under the names that callers of bundles use.
    bool IsBundleUpToDate(const std::string& resource, const Variant& variant = {}) {
        return IsResourceUpToDate(resource, variant);
    }
    void DeleteCachedBundle(const std::string& resource, const Variant& variant = {}) {
        DeleteCachedResource(resource, variant);
    }
    void DownloadBundle(const std::string& resource, const Variant& variant = {},
                        ProgressChanged progressChangedTo = {}, DownloadEnded succeeded = {},
                        DownloadEnded failed = {}) {
        DownloadResource(resource, variant, std::move(progressChangedTo), std::move(succeeded), std::move(failed));
    }
};

}  // namespace Quorvane::Assets
