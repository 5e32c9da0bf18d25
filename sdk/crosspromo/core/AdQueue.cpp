/*
 * Walks a placement's ads in a ring, hands out the next one whose files are present and keeps
 * downloads going for those behind it. GetNextReadyQueueElement first takes an ad that was passed
 * by earlier and has since become ready, then steps on from the current index. Advance is called
 * once an ad has been seen and moves the ring on. All of them share the index and the list of
 * passed-by ads under one recursive lock.
 */
#include "sdk/crosspromo/core/AdQueue.h"

#include <algorithm>

#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

static constexpr int DownloadPriority = 2;

int AdQueue::Size() const {
    std::lock_guard guard(queueLock);
    return int(queue.size());
}

void AdQueue::Add(std::shared_ptr<AdData> ad) {
    std::lock_guard guard(queueLock);
    queue.push_back(std::move(ad));
}

void AdQueue::StartDownloadingAssets(int adsDownloadedInAdvance) {
    Log::InfoFormat("[CP] Starting assets prewarm for placement {0}", placementId);
    QueueAdsForDownload(adsDownloadedInAdvance);
}

/// Asks for the files that an ad lacks. False when one of them has failed and another ad should have its turn. The page
/// comes first: all ads of a queue may share it, and without it no other file is of use.
static bool QueueDownloads(AssetsDownloadManager& downloads, const std::shared_ptr<AdData>& ad) {
    const auto ask = [&](const std::shared_ptr<Asset>& asset, bool isContent) {
        return downloads.QueueAssetDownload(asset->RemoteUri, isContent, ad, DownloadPriority);
    };
    // Called only for ads that are not ready. An ad without contents counts as ready, so there is
    // a creative here, and a file that is not ready has an asset with an address.
    const Content& content = *ad->CurrentContent();
    return (ad->HostAssetReady() || ask(content.HtmlAsset(), false)) &&
           (ad->ContentAssetReady() || ask(content.VideoAsset(), true));
}

void AdQueue::QueueAdsForDownload(int count) {
    const auto* service = Core::GetService<CrossPromoService>();
    if (!service) return;
    std::lock_guard guard(queueLock);
    for (size_t i = 0; i < queue.size() && count > 0; ++i) {
        // The modulo also copes with an index at the end: with three ads and index 3 the search
        // begins at 0.
        const std::shared_ptr<AdData>& ad = queue[(i + currentAdIndex) % queue.size()];
        const bool isReady = ad->ContentAssetReady() && ad->HostAssetReady();
        // Only an ad whose downloads were accepted uses up the count. Ready ads, those that may
        // not be shown and those waiting after a failure are passed over, so the next ones get
        // their turn.
        if (!isReady && service->CanShowAd(*ad) && QueueDownloads(service->AssetsDownloadManager(), ad)) --count;
    }
}

// Needs the lock and an index inside the queue. Missing files are reported last, so an ad that can
// never serve this request is not noted as one to wait for.
AdQueue::State AdQueue::Test(int32_t index, Needs needs) const {
    const AdData& ad = *queue[index];
    const Content* content = ad.CurrentContent();
    const auto hasAddress = [](const std::shared_ptr<Asset>& asset) { return asset && !asset->RemoteUri.empty(); };
    if (needs.host && !(content && hasAddress(content->HtmlAsset()))) return State::Unfit;
    if (needs.asset && !(content && hasAddress(content->VideoAsset()))) return State::Unfit;
    const auto* service = Core::GetService<CrossPromoService>();
    if (!service || !service->CanShowAd(ad)) return State::Unfit;
    return ad.ContentAssetReady() && ad.HostAssetReady() ? State::Ready : State::Missing;
}

bool AdQueue::IsNextAdAvailable(bool requireHostContent, bool requireAssetContent) {
    return GetNextReadyQueueElement(requireHostContent, requireAssetContent) != nullptr;
}

std::shared_ptr<AdData> AdQueue::GetNextReadyQueueElement(bool requireHostContent, bool requireAssetContent) {
    const Needs needs{requireHostContent, requireAssetContent};
    std::lock_guard guard(queueLock);
    std::shared_ptr<AdData> ad;
    if (FindAnyReadyAd(needs)) {
        // Advance does not wrap the index, and StepToReadyAd uses it directly.
        if (currentAdIndex >= int32_t(queue.size())) currentAdIndex = 0;
        ad = TakeArrivedAd(needs);
        if (!ad) ad = StepToReadyAd(needs);
    }
    if (!ad) QueueNextAdForDownload();  // what was to come may have failed
    return ad;
}

/// Until the first ad is there, asking must not move the queue.
bool AdQueue::FindAnyReadyAd(Needs needs) {
    // Once set, the flag stays set, so this search through the whole queue ends with the first
    // success, whatever was needed then.
    for (size_t i = 0; i < queue.size() && !isAnyAdReady; ++i) isAnyAdReady = Test(int32_t(i), needs) == State::Ready;
    return isAnyAdReady;
}

/// One that was passed by because its files were missing then.
std::shared_ptr<AdData> AdQueue::TakeArrivedAd(Needs needs) {
    const auto arrived =
        std::ranges::find_if(notReadyElements, [&](int32_t index) { return Test(index, needs) == State::Ready; });
    if (arrived == notReadyElements.end()) return nullptr;
    // Copied before the erase, which makes the iterator invalid.
    const int32_t index = *arrived;
    notReadyElements.erase(arrived);
    Log::InfoFormat("[CP] Next ad is ready at {0} of {1}", index + 1, queue.size());
    return queue[index];
}

// Say ad 1 of three is current and lacks files, while ad 2 is ready. Index 1 goes into
// notReadyElements, the current index becomes 2 and ad 2 is returned. When the files of ad 1
// arrive, TakeArrivedAd offers it before the ring goes on. After one full round without success
// the result is null.
std::shared_ptr<AdData> AdQueue::StepToReadyAd(Needs needs) {
    const auto count = int32_t(queue.size());
    for (int32_t steps = 0; steps < count; ++steps) {
        const int32_t index = currentAdIndex;
        const bool isPassedBy = std::ranges::count(notReadyElements, index) > 0;
        // TakeArrivedAd has just tested the passed-by ads and found none ready. Skipping them also
        // keeps an index from being listed twice.
        const State state = isPassedBy ? State::Missing : Test(index, needs);
        if (state == State::Ready) return queue[index];
        currentAdIndex = (index + 1) % count;
        if (isPassedBy) continue;
        if (state == State::Missing) notReadyElements.push_back(index);
        QueueNextAdForDownload();
    }
    return nullptr;
}

void AdQueue::Advance() {
    std::lock_guard guard(queueLock);
    // Rotates before the step, while the index still points to the ad that was seen.
    if (currentAdIndex < int32_t(queue.size())) queue[currentAdIndex]->RotateContent();
    ++currentAdIndex;
    QueueNextAdForDownload();
}

}  // namespace Quorvane::CrossPromo
