/*
 * Downloads creative files, a limited number at once, and writes the local path into the ads that
 * asked for them. QueueAssetDownload keeps one request per address and puts it into a priority
 * queue; StartNextDownload moves one request from there to the assets service. Each result frees
 * its slot, and usually starts the next download. Requests remain known afterwards, so a file that
 * has arrived is handed to later ads at once.
 */
#include "sdk/crosspromo/core/AssetsDownloadManager.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"
#include "sdk/foundation/assets/IAssetsService.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

static constexpr double RetryDelay = 30;  // seconds

bool AssetsDownloadManager::QueueAssetDownload(const std::string& remoteUrl, bool isContent,
                                               std::shared_ptr<AdData> element, int32_t priority) {
    // StartNextDownload takes the same lock again below, so the mutex has to allow that.
    std::lock_guard guard(requestLock);
    auto& known = requests[remoteUrl];
    if (!known) known = std::make_shared<AssetRequest>(AssetRequest{remoteUrl, isContent});
    const std::shared_ptr<AssetRequest> request = known;
    // Ads that share a file join one request: two ads with the same page cause one download, and
    // both get the path. An ad that asks twice is listed once.
    if (std::ranges::count(request->elements, element) == 0) request->elements.push_back(element);
    // Turns false only when Enqueue refuses a recently failed file; QueueDownloads then lets
    // another ad have its turn.
    bool isComing = true;
    if (!request->localUrl.empty())
        SetLocalUri(*element, *request);
    else if (!request->isBeingDownloaded)
        isComing = Enqueue(request, priority);
    StartNextDownload();
    return isComing;
}

bool AssetsDownloadManager::Enqueue(const std::shared_ptr<AssetRequest>& request, int32_t priority) {
    // Asking again for a waiting request lowers its key: from 2 to min(2, 2) * 0.5 = 1, then to
    // 0.5. The node is taken out for this because a key cannot be changed inside the map.
    const auto place = std::ranges::find_if(queue, [&](const auto& entry) { return entry.second == request; });
    if (place != queue.end()) {
        auto entry = queue.extract(place);
        entry.key() = std::min(entry.key(), float(priority)) * 0.5f;
        queue.insert(std::move(entry));
        return true;
    }
    // A file that failed at second 100 is refused until second 130.
    if (engine::Clock::RealTime() < request->nextAttempt) return false;
    queue.emplace(priority, request);
    return true;
}

/// The ad may show another creative by now: the address tells whose file it is.
void AssetsDownloadManager::SetLocalUri(const AdData& ad, const AssetRequest& request) {
    for (const Content& content : ad.contents) {
        // Writing the path is what makes HostAssetReady or ContentAssetReady true for this
        // creative.
        const auto asset = request.isContent ? content.VideoAsset() : content.HtmlAsset();
        if (asset && asset->RemoteUri == request.remoteUrl) asset->LocalUri = request.localUrl;
    }
}

void AssetsDownloadManager::StartNextDownload() {
    std::lock_guard guard(requestLock);
    if (activeDownloads >= MaximumActiveDownloads || queue.empty()) return;
    ++activeDownloads;
    const std::shared_ptr<AssetRequest> request = queue.extract(queue.begin()).mapped();
    // The request has left the queue, so this flag is what keeps QueueAssetDownload from adding it
    // again.
    request->isBeingDownloaded = true;
    auto* assets = Core::GetService<Assets::IAssetsService>();
    if (!assets) return;
    const auto tell = [this](void (AssetsDownloadManager::*heard)(const File&)) {
        // Holds the manager weakly: a result that comes after its end is dropped.
        return [self = weak_from_this(), heard](File& file) {
            if (const auto manager = self.lock()) (*manager.*heard)(file);
        };
    };
    assets->DownloadTemporaryResource(request->remoteUrl, 1, {}, tell(&AssetsDownloadManager::OnAssetReceived),
                                      tell(&AssetsDownloadManager::OnAssetFailed));
}

void AssetsDownloadManager::OnAssetReceived(const File& file) {
    const std::string remoteUrl = file.FileUrl(), localUrl = file.DestinationPath();
    Log::InfoFormat("[CP] Received asset {0} {1}", remoteUrl, localUrl);
    std::lock_guard guard(requestLock);
    if (const auto* found = requests.Find(remoteUrl)) {
        AssetRequest& request = **found;
        request.localUrl = localUrl;
        // Covers also the ads that joined while the download was running.
        for (const auto& ad : request.elements) SetLocalUri(*ad, request);
    } else {
        Log::WarningFormat("[CP] Could not find matching request for url {0}", remoteUrl);
    }
    // The slot must be free before the next start, which would otherwise stop at the limit.
    --activeDownloads;
    StartNextDownload();
}

void AssetsDownloadManager::OnAssetFailed(const File& file) {
    std::lock_guard guard(requestLock);
    // Clearing the flag lets the file be queued again after the delay. Nothing here does so by
    // itself; an ad has to ask for it once more.
    if (const auto* request = requests.Find(file.FileUrl())) {
        (*request)->isBeingDownloaded = false;
        (*request)->nextAttempt = engine::Clock::RealTime() + RetryDelay;
    }
    --activeDownloads;
    // Offline, the next download would likely fail as well. The waiting requests stay queued until
    // something else calls StartNextDownload.
    if (NetworkHandler::Offline) return;
    Log::ErrorFormat("[CP] Could not download asset {0} with error {1} status code {2}", file.FileUrl(), file.Error(),
                     file.StatusCode());
    StartNextDownload();
}

void AssetsDownloadManager::StopAllDownloads() {
    // Drops what is waiting. Downloads already running go on, and their results are still handled.
    std::lock_guard guard(requestLock);
    queue.clear();
}

}  // namespace Quorvane::CrossPromo
