#pragma once
#include <string>

namespace Quorvane::Web {

/// How a file download has ended.
struct FileDownloaderStatusCode {
    static constexpr int Success = 0, UnknownError = 1, Timeout = 2, FileSaveFailed = 100, NoSpaceOnDisk = 101,
                         FileAlreadyExist = 102, BadWebRequest = 400, WebRequestCanceled = 401, ServerError = 500;

    /// Empty for any other value.
    static std::string GetMessage(int statusCode);
    static int AnalyzeHttpStatusCode(int httpStatus);
};

}  // namespace Quorvane::Web
