#include "sdk/foundation/assets/AssetsService.h"
#include "sdk/foundation/assets/AssetsResourcesLoader.h"
#include "sdk/foundation/assets/AssetsUtility.h"
#include "sdk/foundation/assets/Cache.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"

using Quorvane::Utility::FileUtility;

/// Files fetched by their web address.
namespace Quorvane::Assets {

/// The cached file when it is recent enough.
static std::optional<std::string> FindUpToDate(const std::string& url, uint32_t version) {
    bool isUpToDate = false;
    const auto path = Cache::GetCachedFilePathForUrl(url, version, isUpToDate);
    if (!isUpToDate) return {};
    Cache::MarkUsed(*path);
    return path;
}

bool AssetsService::IsTemporaryResourceUpToDate(const std::string& url, uint32_t resourceVersion) {
    bool isUpToDate = false;
    Cache::GetCachedFilePathForUrl(url, resourceVersion, isUpToDate);
    return isUpToDate;
}

void AssetsService::DeleteTemporaryResource(const std::string& url) {
    Cache::DeleteFile(AssetsUtility::GetTemporaryCachePathForUrl(url), true);
}

std::optional<std::string> AssetsService::GetCachedTemporaryResourcePath(const std::string& url) {
    const std::string path = AssetsUtility::GetTemporaryCachePathForUrl(url);
    if (!Cache::ContainsFile(path)) return {};
    const std::string stored = Cache::GetStoredPath(path);
    Cache::MarkUsed(stored);
    return FileUtility::GetGlobalPathToFile(stored, Cache::CacheTargetDirectory);
}

void AssetsService::DownloadTemporaryResource(const std::string& url, uint32_t resourceVersion,
                                              ProgressChanged progressChangedTo, DownloadEnded succeeded,
                                              DownloadEnded failed) {
    if (url.empty()) {
        Log::ErrorFormat("Invalid url `{0}`.", url);
        FailedProcessingAssetFileDownloadRequest unprepared(url);
        if (progressChangedTo) progressChangedTo(1);
        if (failed) failed(unprepared);
        return;
    }
    if (const auto cached = FindUpToDate(url, resourceVersion)) {
        const auto unstarted =
            std::make_shared<AssetFileDownloadRequest>(url, *cached, resourceVersion, config->timeout);
        unstarted->Finalize(true, AssetsRequestStatusCode::Success);
        if (progressChangedTo) progressChangedTo(1);
        if (succeeded) succeeded(*unstarted);
        return;
    }
    Log::InfoFormat("Downloading resource \"{0}\" from remote server...", url);
    std::make_shared<AssetFileDownloadRequest>(url, AssetsUtility::GetTemporaryCachePathForUrl(url), resourceVersion,
                                               config->timeout)
        ->StartDownload(std::move(progressChangedTo), std::move(succeeded), std::move(failed));
}

std::shared_ptr<ITextureRequest> AssetsService::LoadTemporaryTexture(const std::string& url, uint32_t resourceVersion,
                                                                     TextureHandler ended,
                                                                     TextureHandler progressUpdated,
                                                                     const TextureLoadArgs& loadArgs) {
    const auto request = std::make_shared<TextureRequest>(loadArgs);
    if (ended) request->Finished().Subscribe(std::move(ended));
    if (progressUpdated) request->ProgressUpdated().Subscribe(std::move(progressUpdated));
    LoadTemporary(request, url, resourceVersion);
    return request;
}

std::shared_ptr<IBundleRequest> AssetsService::LoadTemporaryBundle(const std::string& url, uint32_t resourceVersion,
                                                                   BundleHandler ended, BundleHandler progressUpdated) {
    const auto request = std::make_shared<BundleRequest>();
    if (ended) request->Finished().Subscribe(std::move(ended));
    if (progressUpdated) request->ProgressUpdated().Subscribe(std::move(progressUpdated));
    LoadTemporary(request, url, resourceVersion);
    return request;
}

void AssetsService::LoadTemporary(const std::shared_ptr<AssetRequest>& request, const std::string& url,
                                  uint32_t version) {
    if (const auto cached = FindUpToDate(url, version)) {
        Log::InfoFormat("Will load resource '{0}' from local cache under path '{1}'.", url, *cached);
        return AssetsResourcesLoader::LoadResourceFromFile(request, *cached, Cache::CacheTargetDirectory);
    }
    Log::InfoFormat("Will download resource '{0}' from remote server.", url);
    AssetsResourcesLoader::DownloadResourceFromRemoteAndLoad(
        request, {url, AssetsUtility::GetTemporaryCachePathForUrl(url), version, config->timeout});
}

}  // namespace Quorvane::Assets
