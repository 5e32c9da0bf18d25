/*
 * Turns download codes into English texts and reduces HTTP statuses to the few codes that a
 * download can report.
 */
#include "sdk/foundation/web/FileDownloaderStatusCode.h"

namespace Quorvane::Web {

// The text depends on the code alone; details of a single failure are in the request's Error.
std::string FileDownloaderStatusCode::GetMessage(int statusCode) {
    switch (statusCode) {
        case Success:
            return "File has been successfully downloaded.";
        case UnknownError:
            return "Unknown file downloading error.";
        case Timeout:
            return "Request timed out.";
        case FileSaveFailed:
            return "Unknown error while saving file on disk.";
        case NoSpaceOnDisk:
            return "Not enough space on disk to save file.";
        case FileAlreadyExist:
            return "Destination target file exists. Set OverwriteIfExists to true, if you want to enable file "
                   "overwrites";
        case BadWebRequest:
            return "Invalid web request.";
        case WebRequestCanceled:
            return "Web request has been cancelled.";
        case ServerError:
            return "Unknown server error.";
        default:
            return "";
    }
}

// The status itself is not kept: 204 gives Success, 503 gives ServerError, and the rest, such as
// 302, 404 or 0, gives BadWebRequest. A server's 401 therefore becomes 400 and can't be confused
// with WebRequestCanceled, which has the value 401.
int FileDownloaderStatusCode::AnalyzeHttpStatusCode(int httpStatus) {
    if (httpStatus >= 200 && httpStatus < 300) return Success;
    return httpStatus >= 500 && httpStatus < 600 ? ServerError : BadWebRequest;
}

}  // namespace Quorvane::Web
