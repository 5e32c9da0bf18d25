/*
 * Gives callers one interface for two cases: a download that runs through an inner web request,
 * and one that has failed before it could start. The first answers from its own flags, which
 * Finalize sets, and asks the inner request for the error and the address. The second is done from
 * the beginning and ignores a start or a cancel.
 */
#pragma once
#include "sdk/foundation/assets/AssetsRequestStatusCode.h"
#include "sdk/foundation/assets/IAssetFileDownloadRequest.h"
#include "sdk/foundation/web/FileDownloadRequest.h"

namespace Quorvane::Assets {

/// Downloads a file into the cache and writes its side file.
class AssetFileDownloadRequest : public IAssetFileDownloadRequest, public Web::KeptRequest {
public:
    AssetFileDownloadRequest(const std::string& url, std::string relativeSavePath, uint32_t version, int timeout);

    bool IsDone() const override { return isDone; }
    bool IsSuccessful() const override { return isSuccessful; }
    int StatusCode() const override { return statusCode; }
    void SetStatusCode(int now) override { statusCode = now; }
    std::string Error() const override { return download->Error; }
    std::string DestinationPath() const override;
    std::string DownloadedFileLocation() const override { return downloadedFileLocation; }
    std::string FileUrl() const override { return download->FileUrl; }

    void StartDownload(ProgressChanged progressChangedTo, Ended succeeded, Ended failed) override;
    // Changes no flag here: IsDone stays false until the inner download reports its end or
    // Finalize is called.
    void CancelDownload() override { download->CancelDownload(); }

    /// Also for a request that never had to start.
    void Finalize(bool success, int withStatusCode);

private:
    void OnSucceeded();
    bool Store();
    void OnFailed();
    void End(const Ended& ended);

    // Declared before `relativeSavePath`, because members are built in this order and the
    // constructor passes the path on before moving it away.
    const std::shared_ptr<Web::FileDownloadRequest> download;
    std::string relativeSavePath;
    const uint32_t version;
    bool isDone = false, isSuccessful = false;
    // Starts as Success, so it tells nothing until IsDone is true.
    int statusCode = AssetsRequestStatusCode::Success;
    // Stays empty unless Store succeeds.
    std::string downloadedFileLocation;
    // Never reset: one object serves one download.
    bool downloadStarted = false;
    Ended succeeded, failed;
};

/// Stands for a download that could not even be prepared.
class FailedProcessingAssetFileDownloadRequest : public IAssetFileDownloadRequest {
public:
    explicit FailedProcessingAssetFileDownloadRequest(std::string url) : url(std::move(url)) {}

    bool IsDone() const override { return true; }
    bool IsSuccessful() const override { return false; }
    int StatusCode() const override { return statusCode; }
    void SetStatusCode(int now) override { statusCode = now; }
    std::string Error() const override { return "Request failed during processing."; }
    std::string DestinationPath() const override { return ""; }
    std::string DownloadedFileLocation() const override { return ""; }
    std::string FileUrl() const override { return url; }

    // Calls neither callback, so a caller that waits for one must look at IsDone first.
    void StartDownload(ProgressChanged, Ended, Ended) override {}
    void CancelDownload() override {}

private:
    const std::string url;
    // Equals Success until SetStatusCode gives the reason; IsSuccessful is false regardless.
    int statusCode = 0;
};

}  // namespace Quorvane::Assets
