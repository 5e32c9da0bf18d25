#include <algorithm>

#include "sdk/foundation/assets/AssetsResourcesLoader.h"
#include "sdk/foundation/assets/AssetsService.h"
#include "sdk/foundation/assets/AssetsUtility.h"
#include "sdk/foundation/assets/Cache.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;
using Quorvane::Utility::FileUtility;
using Quorvane::Utility::TargetDirectory;

/// Resources that the settings name.
namespace Quorvane::Assets {

using Config::AssetsResource;
using Config::AssetsResourceVariant;
using Status = AssetsRequestStatusCode;

AssetsService::Found AssetsService::Find(const std::string& resourceIdentifier,
                                         const Variant& variantIdentifier) const {
    const auto resource = std::ranges::find(config->resources, resourceIdentifier, &AssetsResource::identifier);
    if (resource == config->resources.end())
        throw std::invalid_argument("Could not find resource named \"" + resourceIdentifier + "\" in Assets config.");
    const AssetsResourceVariant& variant = FindVariant(*resource, variantIdentifier);
    std::string name = "\"" + resourceIdentifier + "\"";
    if (!variant.identifier.empty()) name += " variant \"" + variant.identifier + "\"";
    return {*resource, variant, AssetsUtility::GetVariantCachePath(*resource, variant), std::move(name)};
}

const AssetsResourceVariant& AssetsService::FindVariant(const AssetsResource& resource,
                                                        const Variant& identifier) const {
    if (identifier) {
        const auto named = std::ranges::find(resource.variants, *identifier, &AssetsResourceVariant::identifier);
        if (named != resource.variants.end()) return *named;
        throw std::invalid_argument("Variant with identifier \"" + *identifier + "\" does not exist in \"" +
                                    resource.identifier + "\" resource.");
    }
    if (!resource.HasVariants()) return resource.defaultVariant;
    for (const AssetsResourceVariant& variant : resource.variants)
        if (std::ranges::find(defaultVariants, variant.identifier) != defaultVariants.end()) return variant;
    throw std::invalid_argument("Resource with identifier \"" + resource.identifier +
                                "\" contains at least one variant. None from default variants were found. Use "
                                "GetVariant with variantName instead.");
}

std::string AssetsService::UrlOf(const AssetsResourceVariant& variant) const {
    const std::string& custom = variant.customServerConfig.url;
    return AssetsUtility::CombineUri(custom.empty() ? config->serverConfig.url : custom, variant.serverRelativePath);
}

static bool IsPackagedCopyUpToDate(const AssetsResourceVariant& variant) {
    return !variant.streamingAssetsPath.empty() && variant.versionInStreamingAssets >= variant.requiredVersion;
}

static bool IsUpToDate(const AssetsResourceVariant& variant, const std::string& cachePath) {
    return IsPackagedCopyUpToDate(variant) || Cache::IsCachedVersionUpToDate(cachePath, variant.requiredVersion);
}

/// Where an earlier version of the app has left a recent copy; empty when it has left none.
std::string AssetsService::FindInOlderPath(const AssetsResourceVariant& variant, const std::string& cachePath) {
    if (variant.serverRelativePath.find_first_not_of('/') == std::string::npos) return "";
    std::string olderPath = AssetsUtility::GetFilePathInCache(variant.serverRelativePath);
    const bool isNeeded = olderPath != cachePath && Cache::IsCachedVersionUpToDate(olderPath, variant.requiredVersion);
    return isNeeded ? olderPath : "";
}

/// Whether such a copy lies at its new path now.
bool AssetsService::MoveFromOlderPath(const Found& found) const {
    const std::string olderPath = FindInOlderPath(found.variant, found.cachePath);
    if (olderPath.empty()) return false;
    Log::InfoFormat("Moving resource {0} to the new path...", found.name);
    Cache::MoveFile(olderPath, found.cachePath);
    return Cache::IsCachedVersionUpToDate(found.cachePath, found.variant.requiredVersion);
}

bool AssetsService::IsDownloadingResource(const std::string& resource, const Variant& variant) {
    return downloads.contains(Find(resource, variant).cachePath);
}

std::shared_ptr<IAssetRequest> AssetsService::GetCurrentDownloadRequest(const std::string& resource,
                                                                        const Variant& variant) {
    const auto running = downloads.find(Find(resource, variant).cachePath);
    return running == downloads.end() ? nullptr : running->second;
}

void AssetsService::CancelDownload(const std::string& resource, const Variant& variant) {
    const auto request = GetCurrentDownloadRequest(resource, variant);
    if (!request)
        return Log::WarningFormat("There is no asset download request being active for the resource: {0}{1}.", resource,
                                  variant ? " with variant " + *variant : "");
    if (request->State() == AssetRequestState::Downloading) request->CancelDownload();
}

bool AssetsService::IsResourceUpToDate(const std::string& resource, const Variant& variant) {
    const Found found = Find(resource, variant);
    return IsUpToDate(found.variant, found.cachePath);
}

void AssetsService::DeleteCachedResource(const std::string& resource, const Variant& variant) {
    Cache::DeleteFile(Find(resource, variant).cachePath, true);
}

std::string AssetsService::GetCachedResourcePath(const std::string& resource, const Variant& variant) {
    return FileUtility::GetGlobalPathToFile(Cache::GetStoredPath(Find(resource, variant).cachePath),
                                            Cache::CacheTargetDirectory);
}

std::shared_ptr<ITextureRequest> AssetsService::LoadTexture(const std::string& resource, const Variant& variant,
                                                            TextureHandler ended, TextureHandler progressUpdated) {
    const auto request = std::make_shared<TextureRequest>();
    if (ended) request->Finished().Subscribe(std::move(ended));
    if (progressUpdated) request->ProgressUpdated().Subscribe(std::move(progressUpdated));
    LoadResource(request, Find(resource, variant));
    return request;
}

std::shared_ptr<IBundleRequest> AssetsService::LoadBundle(const std::string& resource, const Variant& variant,
                                                          BundleHandler ended, BundleHandler progressUpdated) {
    const auto request = std::make_shared<BundleRequest>();
    if (ended) request->Finished().Subscribe(std::move(ended));
    if (progressUpdated) request->ProgressUpdated().Subscribe(std::move(progressUpdated));

    const Found found = Find(resource, variant);
    const std::string& bundleName = found.variant.resourceName;
    AssetBundle* loaded = bundleName.empty() ? nullptr : AssetBundle::FindLoaded(bundleName);
    if (!loaded) {
        LoadResource(request, found);
        return request;
    }
    Log::InfoFormat("Loading asset bundle \"{0}\" from memory...", bundleName);
    request->SetBundle(loaded);
    request->Finish(true);
    return request;
}

void AssetsService::LoadResource(const std::shared_ptr<AssetRequest>& request, const Found& found) {
    const AssetsResourceVariant& variant = found.variant;
    if (IsPackagedCopyUpToDate(variant)) {
        if (variant.versionInStreamingAssets > variant.requiredVersion)
            Log::WarningFormat(
                "Resource {0} version in streaming assets is higher than required. It can cause "
                "unexpected error in future updates.",
                found.name);
        Log::InfoFormat("Loading resource {0} from streaming assets...", found.name);
        return AssetsResourcesLoader::LoadResourceFromFile(request, variant.streamingAssetsPath,
                                                           TargetDirectory::StreamingAssets);
    }
    if (!MoveFromOlderPath(found) && !Cache::IsCachedVersionUpToDate(found.cachePath, variant.requiredVersion))
        return DownloadAndLoad(request, found);
    Log::InfoFormat("Loading resource {0} from local cache...", found.name);
    AssetsResourcesLoader::LoadResourceFromFile(request, Cache::GetStoredPath(found.cachePath),
                                                Cache::CacheTargetDirectory);
}

void AssetsService::DownloadAndLoad(const std::shared_ptr<AssetRequest>& request, const Found& found) {
    if (downloads.contains(found.cachePath)) {
        request->SetStatusCode(Status::AlreadyDownloading);
        request->SetState(AssetRequestState::Idle);
        request->SetError(
            "Another request is already downloading the resource variant. Check if any request is "
            "downloading the variant before starting the download. ");
        return request->Finish(false);
    }
    const std::string url = UrlOf(found.variant);
    Log::InfoFormat("Downloading resource {0} from remote server...", found.name);
    downloads[found.cachePath] = request;
    AssetsResourcesLoader::DownloadResourceFromRemoteAndLoad(
        request, {url, found.cachePath, found.variant.requiredVersion, config->timeout},
        [self = Ref(this), path = found.cachePath] {
            if (self) self->downloads.erase(path);
        });
}

void AssetsService::DownloadResource(const std::string& resource, const Variant& variant,
                                     ProgressChanged progressChangedTo, DownloadEnded succeeded, DownloadEnded failed) {
    const Found found = Find(resource, variant);
    const uint32_t version = found.variant.requiredVersion;
    const std::string url = UrlOf(found.variant);
    const auto answer = [&](bool success, int statusCode, const DownloadEnded& ended) {
        const auto unstarted = std::make_shared<AssetFileDownloadRequest>(url, Cache::GetStoredPath(found.cachePath),
                                                                          version, config->timeout);
        unstarted->Finalize(success, statusCode);
        if (progressChangedTo) progressChangedTo(1);
        if (ended) ended(*unstarted);
    };
    if (IsUpToDate(found.variant, found.cachePath) || MoveFromOlderPath(found))
        answer(true, Status::Success, succeeded);
    else if (downloads.contains(found.cachePath))
        answer(false, Status::AlreadyDownloading, failed);
    else
        Download(found, std::move(progressChangedTo), std::move(succeeded), std::move(failed));
}

void AssetsService::Download(const Found& found, ProgressChanged progressChangedTo, DownloadEnded succeeded,
                             DownloadEnded failed) {
    const auto file = std::make_shared<AssetFileDownloadRequest>(UrlOf(found.variant), found.cachePath,
                                                                 found.variant.requiredVersion, config->timeout);
    const auto request = std::make_shared<AssetRequest>();
    request->SetState(AssetRequestState::Downloading);
    request->FileDownloadRequest = file;
    downloads[found.cachePath] = request;

    const auto end = [self = Ref(this), request, path = found.cachePath](IAssetFileDownloadRequest& ended) {
        request->SetStatusCode(ended.StatusCode());
        request->SetError(ended.Error());
        request->Finish(ended.IsSuccessful());
        if (self) self->downloads.erase(path);
    };
    Log::InfoFormat("Downloading resource {0} from remote server...", found.name);
    file->StartDownload(
        [request, progressChangedTo](float progress) {
            request->SetProgress(progress);
            if (progressChangedTo) progressChangedTo(progress);
        },
        [end, succeeded](IAssetFileDownloadRequest& ended) {
            end(ended);
            if (succeeded) succeeded(ended);
        },
        [end, failed](IAssetFileDownloadRequest& ended) {
            end(ended);
            if (failed) failed(ended);
        });
}

}  // namespace Quorvane::Assets
