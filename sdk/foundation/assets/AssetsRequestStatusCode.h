#pragma once
#include <string>

namespace Quorvane::Assets {

/// How an asset request has ended.
struct AssetsRequestStatusCode {
    static constexpr int Success = 0, UnknownError = 1, ResourceSaveFailed = 100, NoSpaceOnDisk = 101,
                         ResourceLoadFailed = 200, BadWebRequest = 400, WebRequestCanceled = 401,
                         AlreadyDownloading = 402, ClientClosedRequest = 499, ServerError = 500;

    /// Empty for any other value.
    static std::string GetMessage(int statusCode);
    /// From a status of the file download behind it.
    static int AnalyzeFileDownloaderStatusCode(int code);
};

}  // namespace Quorvane::Assets
