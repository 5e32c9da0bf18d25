/*
 * Downloads a file into a part file beside its destination and renames it once the transfer has
 * succeeded. StartDownload checks the destination and hands over to Transfer, whose callbacks lead
 * to OnProgress and OnTransferred. From there the request ends in MoveToDestination or, by way of
 * OnBroken, in FailRequest. The result fields are set before the events are raised, so handlers
 * can read them. Events pass through Dispatch, which picks the thread.
 */
#include "sdk/foundation/web/FileDownloadRequest.h"

#include <filesystem>

#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;
using Quorvane::Utility::FileUtility;
using Quorvane::Utility::ThreadUtility;

namespace Quorvane::Web {

using Status = FileDownloaderStatusCode;

// The counter is shared by all requests of the process and atomic, so requests made on different
// threads get different names. The first one for "/a/map.zip" may get "/a/map.zip.1.part". Staying
// in the destination's folder lets the final step be a plain rename.
static std::string NextPartPath(const std::string& destinationPath) {
    static std::atomic<int> last = 0;
    return destinationPath + "." + std::to_string(++last) + ".part";
}

// The part path is built from the member, as the parameter has been moved from by then. This
// relies on DestinationPath being declared before partPath.
FileDownloadRequest::FileDownloadRequest(std::string fileUrl, std::string destinationPath, int timeout)
    : FileUrl(std::move(fileUrl)),
      DestinationPath(std::move(destinationPath)),
      timeout(timeout < 1 ? 60000 : timeout),
      partPath(NextPartPath(DestinationPath)) {}

// Throws std::invalid_argument from the constructor when the path leads out of the target folder.
FileDownloadRequest::FileDownloadRequest(std::string fileUrl, const std::string& destinationPath,
                                         TargetDirectory targetDirectory, int timeout)
    : FileDownloadRequest(std::move(fileUrl), FileUtility::GetGlobalPathToFile(destinationPath, targetDirectory),
                          timeout) {}

// The address is copied here, not moved, because the same call also reads it to find the file
// name.
FileDownloadRequest::FileDownloadRequest(std::string fileUrl, TargetDirectory targetDirectory, int timeout)
    : FileDownloadRequest(fileUrl, FileUtility::GetFileNameFromUrl(fileUrl), targetDirectory, timeout) {}

void FileDownloadRequest::StartDownload() {
    if (!PrepareDestination()) return;
    // The callbacks in Transfer hold weak references, which don't keep the request alive. Keep
    // comes after the check, so a refused destination needs no Release.
    Keep();
    try {
        Transfer();
    } catch (const std::invalid_argument& error) {
        FailRequest(std::string("Unhandled exception during file download.\n") + error.what() + " ",
                    Status::FileSaveFailed);
        Release();
    }
}

/// False after a failure, which is told already.
bool FileDownloadRequest::PrepareDestination() {
    try {
        if (!OverwriteIfExists && Files::Exists(DestinationPath)) {
            FailRequest("Destination target file (" + DestinationPath +
                            ") exists. Set OverwriteIfExists to true, if you want to enable file overwrites.",
                        Status::FileAlreadyExist);
            return false;
        }
        // Made before the transfer, since the part file goes into the same folder.
        Files::CreateFolder(std::filesystem::path(DestinationPath).parent_path().string());
        return true;
    } catch (const FileError& error) {
        if (error.kind == FileError::Kind::Full) {
            Log::ErrorFormat("Can't start download, because disk is full. HResult: {0}, Message: {1} ",
                             FileUtility::GetHResultFromErrorCode(uint32_t(error.Code())), error.what());
            FailRequest("There is no space on the disk.", Status::NoSpaceOnDisk);
        } else if (error.kind == FileError::Kind::Denied) {
            constexpr const char* text = "Can't start download, because cannot create directory: Permission denied.";
            Log::ErrorFormat("{0} Message: {1} ", text, error.what());
            FailRequest(text, Status::UnknownError);
        } else {
            FailRequest(std::string("IOException: ") + error.what(), Status::UnknownError);
        }
        return false;
    }
}

void FileDownloadRequest::Transfer() {
    constexpr int watchEvery = 500;  // ms
    HttpRequest request;
    request.url = FileUrl;
    request.saveTo = partPath;
    request.timeout = 0;  // a large file may take its time
    // Rounds down to whole steps of 500 ms and adds one, so the limit is a little longer than
    // asked and can't be zero: 1200 gives (2 + 1) * 500 = 1500 ms, or 1.5 s, and the default 60000
    // gives 60.5 s.
    request.idleTimeout = (timeout / watchEvery + 1) * watchEvery / 1000.0;
    request.deliverOn = DispatchEventsInMainThread ? HttpRequest::Deliver::Main : HttpRequest::Deliver::Worker;
    // Weak, so a callback that comes after the request is gone does nothing.
    request.onProgress = [weak = Weak(this)](float progress) {
        if (const auto self = weak.lock()) self->OnProgress(progress);
    };
    call = Http::Send(std::move(request), [weak = Weak(this)](const HttpAnswer& answer) {
        if (const auto self = weak.lock()) self->OnTransferred(answer);
    });
}

void FileDownloadRequest::OnProgress(float progress) {
    DownloadProgress = progress;
    // The lambda reads DownloadProgress when it runs, so an event queued for the main thread
    // carries the newest value, not the one that queued it.
    Dispatch([this] {
        DownloadProgressChanged.Raise();
        DownloadProgressChangedTo.Raise(DownloadProgress);
    });
}

void FileDownloadRequest::OnTransferred(const HttpAnswer& answer) {
    Release();  // a handler may start it again
    // A copy, because GetResponseHeader can be asked long after the callback's answer is gone. The
    // request itself outlives Release here, as the lambda in Transfer still holds it.
    response = answer;
    if (response.IsSuccess())
        MoveToDestination();
    else
        OnBroken();
}

void FileDownloadRequest::MoveToDestination() {
    std::error_code error;
    // Replaces an existing file in one step, so a reader of the destination doesn't meet half a
    // file.
    std::filesystem::rename(partPath, DestinationPath, error);
    if (error) {
        DropPart();
        return FailRequest("Unhandled IO exception during file download.\n" + error.message() + " ",
                           Status::FileSaveFailed);
    }
    StatusCode = Status::Success;
    Completed = true;
    Dispatch([this] {
        Succeded.Raise();
        Executed.Raise();
    });
}

void FileDownloadRequest::OnBroken() {
    using enum HttpAnswer::Outcome;
    // Done before the events, so that handlers find no leftover part.
    DropPart();
    switch (response.outcome) {
        case TimedOut:
            return FailRequest("Request timed out.", Status::Timeout);
        case Cancelled:
            return FailRequest("Request has been cancelled.", Status::WebRequestCanceled);
        case SaveFailed:
            if (response.fileError && response.fileError->kind == FileError::Kind::Full) {
                Log::Error("Can't start download, because disk is full");
                return FailRequest("There is no space on the disk to download the file", Status::NoSpaceOnDisk);
            }
            return FailRequest("Unhandled IO exception during file download.\n" + response.error + " ",
                               Status::FileSaveFailed);
        default:
            // An answer of 404 without an error text becomes "HTTP status 404" with the code
            // BadWebRequest.
            FailRequest(response.error.empty() ? "HTTP status " + std::to_string(response.status) : response.error,
                        Status::AnalyzeHttpStatusCode(response.status));
    }
}

void FileDownloadRequest::DropPart() {
    // The overload with an error code doesn't throw, and a part file that was never made is no
    // error to it.
    std::error_code ignored;
    std::filesystem::remove(partPath, ignored);
}

void FileDownloadRequest::FailRequest(const std::string& error, int statusCode) {
    Error = error;
    // A transfer can break although the server answered 200, for which AnalyzeHttpStatusCode gives
    // Success. A failed request must not carry that code.
    StatusCode = statusCode == Status::Success ? Status::UnknownError : statusCode;
    Completed = true;
    Dispatch([this] {
        Failed.Raise();
        Executed.Raise();
    });
}

void FileDownloadRequest::Dispatch(std::function<void()> raise) {
    // On this path the handlers run at once on the calling thread, so a refused destination raises
    // Failed inside StartDownload.
    if (!DispatchEventsInMainThread) return raise();
    // The callers' lambdas capture a bare this, so self keeps the request alive until they have
    // run. It requires that a shared_ptr owns the request.
    ThreadUtility::ExecuteOnMainThread([self = shared_from_this(), raise = std::move(raise)] { raise(); });
}

}  // namespace Quorvane::Web
