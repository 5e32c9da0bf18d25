#pragma once
#include <map>

#include "sdk/foundation/assets/AssetFileDownloadRequest.h"
#include "sdk/foundation/assets/AssetRequest.h"
#include "sdk/foundation/assets/AssetsConfigNode.h"
#include "sdk/foundation/assets/IAssetsService.h"
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::Assets {

class AssetsService : public CoreService<IAssetsService> {
public:
    void AddDefaultVariant(const std::string& variantIdentifier) override;
    std::vector<std::string>& GetDefaultVariants() override { return defaultVariants; }

    bool IsDownloadingResource(const std::string& resource, const Variant& variant) override;
    std::shared_ptr<IAssetRequest> GetCurrentDownloadRequest(const std::string& resource,
                                                             const Variant& variant) override;
    void CancelDownload(const std::string& resource, const Variant& variant) override;
    bool IsResourceUpToDate(const std::string& resource, const Variant& variant) override;
    void DeleteCachedResource(const std::string& resource, const Variant& variant) override;
    void DownloadResource(const std::string& resource, const Variant& variant, ProgressChanged progressChangedTo,
                          DownloadEnded succeeded, DownloadEnded failed) override;
    std::string GetCachedResourcePath(const std::string& resource, const Variant& variant) override;

    void DownloadTemporaryResource(const std::string& url, uint32_t resourceVersion, ProgressChanged progressChangedTo,
                                   DownloadEnded succeeded, DownloadEnded failed) override;
    bool IsTemporaryResourceUpToDate(const std::string& url, uint32_t resourceVersion) override;
    void DeleteTemporaryResource(const std::string& url) override;
    std::optional<std::string> GetCachedTemporaryResourcePath(const std::string& url) override;

    std::shared_ptr<ITextureRequest> LoadTexture(const std::string& resource, const Variant& variant,
                                                 TextureHandler ended, TextureHandler progressUpdated) override;
    std::shared_ptr<ITextureRequest> LoadTemporaryTexture(const std::string& url, uint32_t resourceVersion,
                                                          TextureHandler ended, TextureHandler progressUpdated,
                                                          const TextureLoadArgs& loadArgs) override;
    std::shared_ptr<IBundleRequest> LoadBundle(const std::string& resource, const Variant& variant, BundleHandler ended,
                                               BundleHandler progressUpdated) override;
    std::shared_ptr<IBundleRequest> LoadTemporaryBundle(const std::string& url, uint32_t resourceVersion,
                                                        BundleHandler ended, BundleHandler progressUpdated) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    /// A variant as a call names it, with what follows from the settings. Lives for one call.
    struct Found {
        const Config::AssetsResource& resource;
        const Config::AssetsResourceVariant& variant;
        std::string cachePath;
        std::string name;  ///< for log lines
    };
    Found Find(const std::string& resourceIdentifier, const Variant& variantIdentifier) const;
    const Config::AssetsResourceVariant& FindVariant(const Config::AssetsResource& resource,
                                                     const Variant& identifier) const;
    std::string UrlOf(const Config::AssetsResourceVariant& variant) const;

    static std::string FindInOlderPath(const Config::AssetsResourceVariant& variant, const std::string& cachePath);
    bool MoveFromOlderPath(const Found& found) const;
    void LoadResource(const std::shared_ptr<AssetRequest>& request, const Found& found);
    void DownloadAndLoad(const std::shared_ptr<AssetRequest>& request, const Found& found);
    void LoadTemporary(const std::shared_ptr<AssetRequest>& request, const std::string& url, uint32_t version);
    void Download(const Found& found, ProgressChanged progressChangedTo, DownloadEnded succeeded, DownloadEnded failed);

    void ClearCache() const;
    void DeleteUndefinedResources() const;
    void DeleteUnusedFiles() const;

    std::shared_ptr<Config::AssetsConfigNode> config = std::make_shared<Config::AssetsConfigNode>();
    std::vector<std::string> defaultVariants;
    std::map<std::string, std::shared_ptr<AssetRequest>> downloads;  // by cache path: one for each variant
};

}  // namespace Quorvane::Assets
