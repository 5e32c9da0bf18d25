/*
 * Turns status codes into texts and the file downloader's codes into those of asset requests. The
 * two sets are matched by name, so neither depends on the other's numbers.
 */
#include "sdk/foundation/assets/AssetsRequestStatusCode.h"

#include "sdk/foundation/web/FileDownloaderStatusCode.h"

namespace Quorvane::Assets {

std::string AssetsRequestStatusCode::GetMessage(int statusCode) {
    switch (statusCode) {
        case Success:
            return "Loading the resource has loaded successfully.";
        case UnknownError:
            return "Unknown assets request error.";
        case ResourceSaveFailed:
            return "Unknown error while saving the resource on disk.";
        case NoSpaceOnDisk:
            return "Not enough space on disk to save the resource.";
        case ResourceLoadFailed:
            return "Unknown error while loading the resource to memory.";
        case BadWebRequest:
            return "Invalid web request. Check settings of the resource variant in the config.";
        case WebRequestCanceled:
            return "Web request has been cancelled.";
        case AlreadyDownloading:
            return "Already downloading the assets resource by another request.";
        case ClientClosedRequest:
            return "Client closed the request.";
        case ServerError:
            return "Unknown server error.";
        // A new code needs its own text above: AssetRequest::Finish takes a failure with an empty
        // error for an unknown one and replaces its status.
        default:
            return "";
    }
}

// Covers just what a file download can report. ClientClosedRequest is set by
// AssetRequest::CancelDownload, and ResourceLoadFailed by the loader once the file is there.
int AssetsRequestStatusCode::AnalyzeFileDownloaderStatusCode(int code) {
    using File = Web::FileDownloaderStatusCode;
    switch (code) {
        case File::Success:
            return Success;
        // Both mean that the file could not be put in place, so callers see 100 for either.
        case File::FileSaveFailed:
        case File::FileAlreadyExist:
            return ResourceSaveFailed;
        case File::NoSpaceOnDisk:
            return NoSpaceOnDisk;
        case File::BadWebRequest:
            return BadWebRequest;
        case File::WebRequestCanceled:
            return WebRequestCanceled;
        case File::ServerError:
            return ServerError;
        // A downloader code without a case ends up here as 1, not as a success.
        default:
            return UnknownError;
    }
}

}  // namespace Quorvane::Assets
