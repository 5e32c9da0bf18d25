/*
 * Settles the outcome of an asset request, either through Finish or through a cancel during the
 * download. Both leave it idle, done and at progress 1.
 */
#include "sdk/foundation/assets/AssetRequest.h"

#include "sdk/foundation/assets/AssetsRequestStatusCode.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Assets {

void AssetRequest::Finish(bool success) {
    isSuccessful = success;
    if (success) {
        Log::Info("Asset request has been completed.");
    } else if (error.empty()) {
        // An empty text replaces the status too, so a failing caller must set its error before
        // Finish to keep its own code.
        statusCode = AssetsRequestStatusCode::UnknownError;
        error = "Unknown texture request error.";
        Log::Error("Asset request finished with an unknown error.");
    } else {
        Log::ErrorFormat("Asset request finished with an error: \"{0}\".", error);
    }
    // Listeners hear of progress 1 while IsDone is still false.
    SetProgress(1);
    state = AssetRequestState::Idle;
    isDone = true;
}

/// The file download reports its end later, which finishes the request once more.
void AssetRequest::CancelDownload() {
    if (state != AssetRequestState::Downloading)
        return Log::Warning("Cannot cancel request which is currently not downloading file.");
    if (const auto download = FileDownloadRequest.lock()) download->CancelDownload();
    isSuccessful = false;
    statusCode = AssetsRequestStatusCode::ClientClosedRequest;
    error = AssetsRequestStatusCode::GetMessage(statusCode);
    state = AssetRequestState::Idle;  // a listener of the progress may cancel, too
    isDone = true;
    SetProgress(1);
}

}  // namespace Quorvane::Assets
