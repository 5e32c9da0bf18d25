#pragma once
#include <map>
#include <mutex>

#include "sdk/crosspromo/core/AdData.h"
#include "sdk/foundation/assets/IAssetFileDownloadRequest.h"

namespace Quorvane::CrossPromo {

/// Fetches the files of the ads ahead of their use, each once, and tells every ad that waits for one where it lies.
/// Kept by a `shared_ptr`: files may arrive when the service is gone.
class AssetsDownloadManager : public std::enable_shared_from_this<AssetsDownloadManager> {
public:
    int32_t MaximumActiveDownloads = 3;

    /// `isContent`: what a page shows, else the page itself. A low priority comes first, equal ones by order of asking;
    /// a file asked for again moves ahead. False for one that has just failed: it is too early for another attempt.
    bool QueueAssetDownload(const std::string& remoteUrl, bool isContent, std::shared_ptr<AdData> element,
                            int32_t priority);
    /// Those that run go on; the others start when they are asked for again.
    void StopAllDownloads();

private:
    struct AssetRequest {
        std::string remoteUrl;
        bool isContent = false;
        std::string localUrl;
        bool isBeingDownloaded = false;
        double nextAttempt = 0;  // real time; later than now after a failure
        std::vector<std::shared_ptr<AdData>> elements;
    };

    using File = Assets::IAssetFileDownloadRequest;

    bool Enqueue(const std::shared_ptr<AssetRequest>& request, int32_t priority);
    static void SetLocalUri(const AdData& ad, const AssetRequest& request);
    void StartNextDownload();
    void OnAssetReceived(const File& file);
    void OnAssetFailed(const File& file);

    std::recursive_mutex requestLock;                                  // a cached file arrives while it is asked for
    engine::Map<std::string, std::shared_ptr<AssetRequest>> requests;  // by address
    std::multimap<float, std::shared_ptr<AssetRequest>> queue;         // by priority
    int32_t activeDownloads = 0;
};

}  // namespace Quorvane::CrossPromo
