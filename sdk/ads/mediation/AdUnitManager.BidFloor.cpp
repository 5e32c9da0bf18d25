/*
 * Replaces single ads by new ones with another bid floor. LoadAfter gives up the cheapest ad to
 * seek a dearer one; LoadAgainLater waits, then LoadAgain retries a failed one. Both end in
 * Replace, which loads a new ad of the same unit.
 */
#include "sdk/ads/mediation/AdUnitManager.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::Mediation {

void AdUnitManager::LoadAfter() {
    if (successfulBidFloorReloads >= MaxSuccessfulBidFloorReloads)
        return Log::InfoFormat("{0} LoadAfter skipped. Successful bid floor reload limit reached: {1}/{2}.", logPrefix,
                               successfulBidFloorReloads, MaxSuccessfulBidFloorReloads);
    const AdPointer lowest = LowestRevenueAd();
    // The same ad at both ends means there is no cheaper one to give up.
    if (lowest == HighestRevenueAd()) return;
    ++successfulBidFloorReloads;
    Log::InfoFormat("{0} LoadAfter {1}/{2}", logPrefix, successfulBidFloorReloads, MaxSuccessfulBidFloorReloads);
    Replace(lowest, BidFloor(100.0 + increaseBidFloorByPercent));
}

engine::Task<> AdUnitManager::LoadAgainLater() {
    constexpr uint32_t longestDoubling = 6;  // 64 seconds
    const engine::Ref self(this);
    ++waitsToLoadAgain;
    // The wait doubles with each fail: 1 second after the first, 4 after the third, 64 from the
    // seventh on.
    co_await engine::Delay(1000.0 * (1u << std::min(failCounter - 1, longestDoubling)));
    // The manager may be gone after the wait, so this test must precede any use of its members.
    if (!self) co_return;
    --waitsToLoadAgain;
    LoadAgain();
}

void AdUnitManager::LoadAgain() {
    if (ads.size() < 2) return;
    Log::InfoFormat("{0} LoadAgain ", logPrefix);
    AdPointer cheapest;
    for (const AdPointer& ad : ads) {
        const bool isWaiting = ad->IsFailed() && !ad->IsReady();  // the one on the screen isn't ready either
        if (isWaiting && (!cheapest || ad->Revenue() < cheapest->Revenue())) cheapest = ad;
    }
    if (!cheapest) return;
    if (!failLimitReached) return Replace(cheapest, BidFloor(100.0 + increaseBidFloorByPercent));

    // With 3 retries, 5 fails and an increase of 10, the excess is 2, the cut 20 and the
    // percentage 80; it stops at 0.
    const uint32_t excess = failCounter - numberOfRetries;
    const double cut = double(increaseBidFloorByPercent) * excess;
    Log::InfoFormat("{0} LoadAgain with decreased bid floor {1} after {2} fails exceeded limit.", logPrefix, cut,
                    excess);
    Replace(cheapest, BidFloor(std::max(100 - cut, 0.0)));
}

// The pointer is taken by value, as a reference into the list would not survive the erase.
void AdUnitManager::Replace(AdPointer ad, double bidFloor) {
    std::erase(ads, ad);
    ad->DestroyAd();
    isLoadAllInProgress = true;
    AddAd(ad->AdUnitId(), {.bidFloor = bidFloor})->Load();
}

}  // namespace Quorvane::Advertisements::Mediation
