#pragma once
#include <functional>
#include <string>

namespace Quorvane::Assets {

/// A file on its way into the cache. Main thread only.
class IAssetFileDownloadRequest {
public:
    using ProgressChanged = std::function<void(float progress)>;
    using Ended = std::function<void(IAssetFileDownloadRequest& request)>;

    virtual ~IAssetFileDownloadRequest() = default;

    virtual bool IsDone() const = 0;
    virtual bool IsSuccessful() const = 0;
    virtual int StatusCode() const = 0;  ///< of AssetsRequestStatusCode
    virtual void SetStatusCode(int statusCode) = 0;
    virtual std::string Error() const = 0;
    virtual std::string DestinationPath() const = 0;         ///< absolute
    virtual std::string DownloadedFileLocation() const = 0;  ///< in the persistent folder; empty until it is there
    virtual std::string FileUrl() const = 0;

    /// One of `succeeded` and `failed` is called. It goes on when nobody holds the request.
    virtual void StartDownload(ProgressChanged progressChangedTo = {}, Ended succeeded = {}, Ended failed = {}) = 0;
    virtual void CancelDownload() = 0;
};

}  // namespace Quorvane::Assets
