#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/net/Http.h"
#include "sdk/foundation/web/FileDownloaderStatusCode.h"
#include "sdk/foundation/web/KeptRequest.h"
#include "sdk/foundation/web/TargetDirectory.h"

namespace Quorvane::Web {

/// Brings a file from a web address to the disk, where it shows only when it is complete.
/// Its events come on a worker thread unless `DispatchEventsInMainThread` is set.
class FileDownloadRequest : public KeptRequest {
    using TargetDirectory = Utility::TargetDirectory;

public:
    static inline engine::Static<bool> DispatchEventsToMainThreadByDefault = false;

    const std::string FileUrl;
    const std::string DestinationPath;  ///< absolute

    bool OverwriteIfExists = false;
    bool DispatchEventsInMainThread = DispatchEventsToMainThreadByDefault;

    float DownloadProgress = 0;  ///< 0..1
    bool Completed = false;
    std::string Error;
    int StatusCode = FileDownloaderStatusCode::Success;

    engine::Event<> DownloadProgressChanged;
    engine::Event<float> DownloadProgressChangedTo;
    engine::Event<> Succeded, Failed;  ///< one of them,
    engine::Event<> Executed;          ///< then this one

    /// `timeout`: milliseconds without a byte that end the download; below 1: a minute.
    FileDownloadRequest(std::string fileUrl, std::string destinationPath, int timeout = 0);
    FileDownloadRequest(std::string fileUrl, const std::string& destinationPath, TargetDirectory targetDirectory,
                        int timeout = 0);
    /// Under the name that the file has in the address.
    FileDownloadRequest(std::string fileUrl, TargetDirectory targetDirectory, int timeout = 0);

    void StartDownload();
    void CancelDownload() { call.Cancel(); }

    /// Of the server's answer; empty when absent.
    std::string GetResponseHeader(std::string_view name) const { return response.headers.Get(name); }

private:
    bool PrepareDestination();
    void Transfer();
    void OnProgress(float progress);
    void OnTransferred(const engine::HttpAnswer& answer);
    void OnBroken();
    void MoveToDestination();
    void DropPart();
    void FailRequest(const std::string& error, int statusCode);
    void Dispatch(std::function<void()> raise);

    const int timeout;
    const std::string partPath;  // of its own: two downloads may have the same destination
    engine::HttpCall call;
    engine::HttpAnswer response;
};

}  // namespace Quorvane::Web
