/*
 * Shows the ad with the highest revenue and passes its events on to the provider. Show selects the
 * ad, binds the handlers and only then displays it; selectedAd is the ad whose events are bound.
 * The handlers report to the provider, note the revenue of a displayed ad and, if configured, load
 * a closed one again.
 */
#include "sdk/ads/mediation/AdUnitManager.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

using namespace engine;

namespace Quorvane::Advertisements::Mediation {

void AdUnitManager::Show(const std::string& placement) {
    // A show gives loading a fresh start: LoadAgain bases its bid floor on these two, and
    // LoadAgainLater bases its wait on the counter.
    failCounter = 0;
    failLimitReached = false;
    tt = {};
    if (selectedAd) {
        Log::InfoFormat(
            "{0} warning, select ad was not null when Show was called, possible multiple concurrent calls "
            "- pay attention",
            logPrefix);
        // Without this the earlier ad would keep reporting here, and the same ad chosen again
        // would be bound twice.
        Unbind();
    }
    DumpAdInfo("Show");
    selectedAd = HighestRevenueAd();
    if (!selectedAd) {
        Log::InfoFormat("{0} Error trying to show: No ad was selected (none was ready?)", logPrefix);
        // No ad was chosen, so the provider gets empty details, and nothing is bound or shown.
        return provider->OnAdShowFailed({}, {});
    }
    // Set before the ad is shown, so that the result already names the placement when the first
    // event arrives.
    provider->CurrentResult()->Placement = placement;
    Bind();
    if (auto* analytics = Core::GetService<Firebase::IFirebaseService>())
        analytics->LogEvent("ad_bid_revenue_" + Lower(adType, Locale::Invariant()), {{"value", selectedAd->Revenue()}});
    selectedAd->Show(placement);
}

void AdUnitManager::Bind() {
    Log::InfoFormat("{0} Listening to events from selected ad '{1}' after {2}", logPrefix, selectedAd->AdUnitId(),
                    tt.ElapsedMs());
    // Each subscription here needs its counterpart in Unbind. Closing has two handlers: one tells
    // the provider, the other reloads.
    selectedAd->OnAdDisplayed.Subscribe(this, &Self::HandleAdDisplayed);
    selectedAd->OnAdClosed.Subscribe(this, &Self::HandleAdClosed);
    selectedAd->OnAdClicked.Subscribe(this, &Self::HandleAdClicked);
    selectedAd->OnAdDisplayFailed.Subscribe(this, &Self::HandleAdDisplayFailed);
    selectedAd->OnAdClosed.Subscribe(this, &Self::HandleAdClosedReload);
    // Only rewarded ads have this event; for other ads the cast gives null.
    if (auto* rewarded = dynamic_cast<IMediationRewarded*>(selectedAd.get()))
        rewarded->OnAdRewarded.Subscribe(this, &Self::HandleAdRewarded);
}

void AdUnitManager::Unbind() {
    Log::InfoFormat("{0} unbinding from selected ad {1} after {2}", logPrefix, selectedAd->AdUnitId(), tt.ElapsedMs());
    selectedAd->OnAdDisplayed.Unsubscribe(this, &Self::HandleAdDisplayed);
    selectedAd->OnAdClosed.Unsubscribe(this, &Self::HandleAdClosed);
    selectedAd->OnAdClicked.Unsubscribe(this, &Self::HandleAdClicked);
    selectedAd->OnAdDisplayFailed.Unsubscribe(this, &Self::HandleAdDisplayFailed);
    selectedAd->OnAdClosed.Unsubscribe(this, &Self::HandleAdClosedReload);
    if (auto* rewarded = dynamic_cast<IMediationRewarded*>(selectedAd.get()))
        rewarded->OnAdRewarded.Unsubscribe(this, &Self::HandleAdRewarded);
    // Comes last, because the lines above still need the pointer. Callers must make sure that an
    // ad is selected.
    selectedAd = nullptr;
}

void AdUnitManager::HandleAdDisplayed(const MediatedAdInfo& info) {
    // An ad that was displayed opens the way for LoadAfter again, which stops at a fixed number of
    // reloads.
    successfulBidFloorReloads = 0;
    provider->OnAdShown(info);
    if (!info.revenue) return;
    // Only a positive revenue of the presumed unit replaces the estimate; a reported 0 keeps the
    // former one.
    if (presumedAdUnitId == info.adUnitId && *info.revenue > 0) presumedRevenue = *info.revenue;
    Log::InfoFormat("OnAdShown Revenue: {0} ", info.revenue);
}

void AdUnitManager::HandleAdDisplayFailed(const MediatedAdInfo& info, const MediatedAdError& error) {
    provider->OnAdShowFailed(info, error);
}

void AdUnitManager::HandleAdClicked(const MediatedAdInfo& info) {
    // The result is marked before the state changes and the provider is told, so whoever reacts
    // can already read the click.
    provider->CurrentResult()->WasClicked = true;
    provider->SetStateInternal(AdState::Clicked);
    provider->OnAdClicked(info);
}

void AdUnitManager::HandleAdClosed(const MediatedAdInfo& info) {
    provider->OnAdClosed(info);
}

void AdUnitManager::HandleAdClosedReload(const MediatedAdInfo& info) {
    if (!selectedAd)
        return Log::ErrorFormat("{0} Received AdClosed with selected ad == null, info.AdUnitId = {1}.", logPrefix,
                                info.adUnitId);
    // A mismatch is only logged; the search below goes by the id in the event and not by
    // selectedAd.
    if (selectedAd->AdUnitId() != info.adUnitId)
        Log::InfoFormat(
            "{0} MediationAdInfo.AdUnitId= {1} did not match saved adUnitId {2}. This means that we got an "
            "event from a different ad than we though, this may skew revenue reports. Can happen in the "
            "editor.",
            logPrefix, info.adUnitId, selectedAd->AdUnitId());
    // The next ad of the unit may be on the screen already.
    const auto closed = std::ranges::find(ads, info.adUnitId, &IMediationAd::AdUnitId);
    // The closed ad may have left the list, in which case there is nothing to reload.
    if (!config.reloadAdsOnClose || closed == ads.end()) return;
    Log::InfoFormat("{0} Reloading ad on close {1}", logPrefix, info.adUnitId);
    // Copied out of the list, since the iterator would become invalid if loading changed the list.
    const AdPointer ad = *closed;
    ad->Load();
}

void AdUnitManager::HandleAdRewarded(const MediatedAdInfo& info, const std::string& reward, int amount) {
    provider->OnAdRewarded(info, reward, amount);
}

}  // namespace Quorvane::Advertisements::Mediation
