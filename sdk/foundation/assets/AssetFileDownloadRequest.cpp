/*
 * Downloads a file into the cache, names it by its content type and records its version in a side
 * file. StartDownload hooks this object to the inner download and keeps it alive. Success goes
 * through Store, which can still turn it into a failure; failures remove the cached file. Either
 * way Finalize settles the flags first and End then tells the caller and lets the object go, so
 * nothing may follow End.
 */
#include "sdk/foundation/assets/AssetFileDownloadRequest.h"

#include "sdk/foundation/assets/Cache.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;
using Quorvane::Utility::FileUtility;

namespace Quorvane::Assets {

using Status = AssetsRequestStatusCode;

AssetFileDownloadRequest::AssetFileDownloadRequest(const std::string& url, std::string relativeSavePath,
                                                   uint32_t version, int timeout)
    : download(std::make_shared<Web::FileDownloadRequest>(url, relativeSavePath, Cache::CacheTargetDirectory, timeout)),
      relativeSavePath(std::move(relativeSavePath)),
      version(version) {
    download->DispatchEventsInMainThread = true;
    download->OverwriteIfExists = true;
}

std::string AssetFileDownloadRequest::DestinationPath() const {
    return FileUtility::GetGlobalPathToFile(relativeSavePath, Cache::CacheTargetDirectory);
}

void AssetFileDownloadRequest::StartDownload(ProgressChanged progressChangedTo, Ended onSucceeded, Ended onFailed) {
    // A finished or started request just logs: the callbacks passed now are dropped uncalled, and
    // those of the first start stay in place.
    if (isDone) return Log::Error("The download process has already been finalized.");
    if (downloadStarted) return Log::Error("The download process has already been started");
    downloadStarted = true;
    succeeded = std::move(onSucceeded);
    failed = std::move(onFailed);
    if (progressChangedTo) download->DownloadProgressChangedTo.Subscribe(std::move(progressChangedTo));
    // Needs a shared_ptr that already owns this object, so make it with std::make_shared.
    const auto self = std::static_pointer_cast<AssetFileDownloadRequest>(shared_from_this());
    download->Succeded.Subscribe(self, &AssetFileDownloadRequest::OnSucceeded);
    download->Failed.Subscribe(self, &AssetFileDownloadRequest::OnFailed);
    // Comes before the start, so that an end reported at once cannot reach Release in End ahead of
    // it.
    Keep();
    download->StartDownload();
}

// Compares the whole header text; for any other type the file keeps the name it was downloaded
// under.
static std::string ExtensionOf(const std::string& contentType) {
    if (contentType == "video/mp4") return ".mp4";
    if (contentType == "text/html") return ".html";
    if (contentType == "image/png") return ".png";
    if (contentType == "image/gif") return ".gif";
    if (contentType == "image/jpg" || contentType == "image/jpeg") return ".jpg";
    return "";
}

void AssetFileDownloadRequest::OnSucceeded() {
    if (Store()) {
        Finalize(true, Status::Success);
        return End(succeeded);
    }
    Cache::DeleteFile(relativeSavePath, true);
    Finalize(false, Status::ResourceSaveFailed);
    End(failed);
}

/// The side file comes last: until then the cache has the old version, whatever happens.
bool AssetFileDownloadRequest::Store() {
    constexpr const char* corrupted =
        "Could not create meta file for asset '{0}' in version '{1}'. The file might be corrupted.";
    const std::string contentType = download->GetResponseHeader("Content-Type");
    const std::string extension = ExtensionOf(contentType);
    // For "icons/a" sent as "image/png", `stored` is "icons/a.png". `previous` is asked for before
    // CreateFileMeta replaces the side file.
    const std::string previous = Cache::GetStoredPath(relativeSavePath), stored = relativeSavePath + extension;
    try {
        if (!extension.empty() && !FileUtility::ReplaceFile(relativeSavePath, stored, Cache::CacheTargetDirectory)) {
            Log::ErrorFormat(corrupted, relativeSavePath, version);
            return false;
        }
        Cache::CreateFileMeta(relativeSavePath, version, contentType, extension);
        // With equal names the new file already lies where the old one was, and deleting it would
        // lose the download.
        if (previous != stored) FileUtility::DeleteFile(previous, Cache::CacheTargetDirectory);
    } catch (const std::exception& error) {
        const auto* fileError = dynamic_cast<const FileError*>(&error);
        const bool isFull = fileError && fileError->kind == FileError::Kind::Full;
        Log::ErrorFormat(
            isFull ? "Could not create meta file for asset '{0}' in version '{1}', because disk is full." : corrupted,
            relativeSavePath, version);
        if (stored != relativeSavePath)  // back to where the clean-up looks
            FileUtility::ReplaceFile(stored, relativeSavePath, Cache::CacheTargetDirectory);
        return false;
    }
    // Changed on success alone: after a failure OnSucceeded still cleans up under the name without
    // extension. From here DestinationPath includes the extension.
    relativeSavePath = downloadedFileLocation = stored;
    return true;
}

void AssetFileDownloadRequest::OnFailed() {
    Cache::DeleteFile(relativeSavePath, true);
    Finalize(false, Status::AnalyzeFileDownloaderStatusCode(download->StatusCode));
    End(failed);
}

void AssetFileDownloadRequest::Finalize(bool success, int withStatusCode) {
    isSuccessful = success;
    isDone = true;
    statusCode = withStatusCode;
}

// The callback gets this object, so Release has to wait until it returns. Clearing both callbacks
// drops what they captured, such as the loader's shared request.
void AssetFileDownloadRequest::End(const Ended& ended) {
    if (ended) ended(*this);
    succeeded = failed = nullptr;
    Release();
}

}  // namespace Quorvane::Assets
