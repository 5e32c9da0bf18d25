#pragma once
#include <mutex>

#include "sdk/crosspromo/core/AdData.h"

namespace Quorvane::CrossPromo {

/// The ads of one placement in the server's order. It only grows, and is gone through again and again.
class AdQueue {
public:
    explicit AdQueue(std::string placementId) : placementId(std::move(placementId)) {}

    const std::string& PlacementId() const { return placementId; }
    int Size() const;
    void Add(std::shared_ptr<AdData> ad);

    /// Loads what the next ads lack.
    void StartDownloadingAssets(int adsDownloadedInAdvance);
    void QueueNextAdForDownload() { QueueAdsForDownload(1); }

    /// Both look from the current ad on, move past those that are not ready and start their downloads.
    /// What is required must also have an address.
    bool IsNextAdAvailable(bool requireHostContent, bool requireAssetContent);
    /// Null without any.
    std::shared_ptr<AdData> GetNextReadyQueueElement(bool requireHostContent, bool requireAssetContent);

    /// The current ad has been seen: it shows its next creative the next time.
    void Advance();

private:
    /// Which files of an ad must have an address.
    struct Needs {
        bool host, asset;
    };
    enum class State {
        Ready,
        Missing,  ///< its files have not come yet
        Unfit     ///< it lacks what is needed, or may not be offered on this phone
    };
    void QueueAdsForDownload(int count);
    State Test(int32_t index, Needs needs) const;
    bool FindAnyReadyAd(Needs needs);
    std::shared_ptr<AdData> TakeArrivedAd(Needs needs);
    std::shared_ptr<AdData> StepToReadyAd(Needs needs);

    const std::string placementId;
    mutable std::recursive_mutex queueLock;  // taking an ad starts downloads
    std::vector<std::shared_ptr<AdData>> queue;
    int32_t currentAdIndex = 0;             // may lie behind the end
    std::vector<int32_t> notReadyElements;  // looked at first
    bool isAnyAdReady = false;
};

}  // namespace Quorvane::CrossPromo
