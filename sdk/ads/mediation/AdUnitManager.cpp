/*
 * Keeps the list of ads for one ad kind, loads them together and turns their outcomes into the
 * provider's Ready or PrepareFailed state. The list is built on first use; LoadAll starts the
 * requests, and the ads answer through HandleAdLoaded or HandleAdLoadFailed, which call
 * OnLoadFinished once the load strategy is satisfied. The revenue stored on each ad ranks it, so
 * it is recorded before the outcome is reported. Interstitial and rewarded ads also follow a price
 * mechanism, steered by failCounter and failLimitReached, that asks again after successes and
 * failures.
 */
#include "sdk/ads/mediation/AdUnitManager.h"

#include "engine/device/Device.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/mediation/MediationInitializer.h"
#include "sdk/ads/mediation/MediationWrappers.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"

using namespace engine;

namespace Quorvane::Advertisements::Mediation {

// IsRewarded and HasBidFloor compare against these exact words, and analytics event names are
// built from them. A type that is neither rewarded nor interstitial counts as a banner, which
// turns the price mechanism off.
static const char* AdTypeOf(const Type& adResultType) {
    if (adResultType.Is<IRewardedAdResult>()) return "REWARDED";
    return adResultType.Is<IInterstitialAdResult>() ? "INTERSTITIAL" : "BANNER";
}

// ConfiguredIncrease and ConfiguredRetries read adType and config, so those two members must stay
// declared before the numbers that are initialised from them.
AdUnitManager::AdUnitManager(IMediationProviderInternal* provider, const Type& adResultType,
                             AdUnitManagerConfiguration settings, std::vector<std::string> adUnitIds)
    : provider(provider),
      adResultType(adResultType),
      adType(AdTypeOf(adResultType)),
      logPrefix(Format("[Mediation:{0}]", AdvertisementsExtensions::GetAdUnitName(adResultType))),
      config(settings),
      adUnIds(std::move(adUnitIds)),
      increaseBidFloorByPercent(ConfiguredIncrease()),
      numberOfRetries(ConfiguredRetries()),
      presumedRevenue(config.fixedRevenue) {
    // Without the service the configured settings stay in force. The answer may come after the
    // manager is gone, hence the Ref that is tested before use.
    if (auto* remote = Core::GetService<Firebase::IFirebaseRemoteConfigService>())
        remote->FetchRemoteConfig(
            [self = Ref(this)](const RemoteValues& values) {
                if (self) self->FetchRemoteConfiguration(values);
            },
            [] {});
}

const std::vector<AdUnitManager::AdPointer>& AdUnitManager::Ads() {
    // An empty list means not made yet or destroyed, so even a mere count through Ads() creates
    // the ads again after DestroyAll.
    if (ads.empty())
        for (const std::string& id : adUnIds) AddAd(id);
    return ads;
}

const AdUnitManager::AdPointer& AdUnitManager::AddAd(const std::string& adUnitId, MediatedAdOptions options) {
    // The new ad goes to the end, not loaded. The returned reference points into the vector and
    // holds only until the list next grows or shrinks.
    const AdPointer& ad = ads.emplace_back(WrapperCreator::GetWrapper(adResultType, adUnitId, options));
    ad->OnAdLoaded.Subscribe(this, &Self::HandleAdLoaded);
    ad->OnAdLoadFailed.Subscribe(this, &Self::HandleAdLoadFailed);
    return ad;
}

void AdUnitManager::DestroyAll() {
    // The member is emptied before the first DestroyAd, so a call back into the manager never
    // meets a half destroyed list.
    for (const AdPointer& ad : std::exchange(ads, {})) ad->DestroyAd();
}

void AdUnitManager::Destroy(const AdPointer& ad) {
    const auto place = std::ranges::find(ads, ad);
    if (place == ads.end()) return;
    // The argument may refer to an element of ads, and AddAd can reallocate the vector; this copy
    // keeps the old ad alive and findable. For the same reason the position is searched again
    // afterwards.
    const AdPointer destroyed = *place;
    AddAd(destroyed->AdUnitId());
    *std::ranges::find(ads, destroyed) = ads.back();
    // Drops the duplicate left at the end: destroying B in [A, B] goes through [A, B, B'] and [A,
    // B', B'] to [A, B'], so the order of identifiers is kept.
    ads.pop_back();
    destroyed->DestroyAd();
}

void AdUnitManager::HideOthers() {
    // With no selected ad every banner is hidden; ads that aren't banners fail the cast and are
    // skipped.
    for (const AdPointer& ad : ads)
        if (auto* banner = ad == selectedAd ? nullptr : dynamic_cast<IMediationBanner*>(ad.get())) banner->HideAd();
}

size_t AdUnitManager::ReadyCount() {
    return size_t(std::ranges::count_if(Ads(), &IMediationAd::IsReady));
}
size_t AdUnitManager::LoadingCount() {
    return size_t(std::ranges::count_if(Ads(), &IMediationAd::IsLoading));
}

AdUnitManager::AdPointer AdUnitManager::HighestRevenueAd() {
    AdPointer highest;
    // On equal revenue the last ready ad wins here, while LowestRevenueAd keeps the first, so with
    // two or more ready ads the two methods pick different ones even when all earn the same.
    for (const AdPointer& ad : Ads())
        if (ad->IsReady() && (!highest || ad->Revenue() >= highest->Revenue())) highest = ad;
    return highest;
}

AdUnitManager::AdPointer AdUnitManager::LowestRevenueAd() {
    AdPointer lowest;
    for (const AdPointer& ad : Ads())
        if (ad->IsReady() && (!lowest || ad->Revenue() < lowest->Revenue())) lowest = ad;
    return lowest;
}

double AdUnitManager::ExpectedRevenue() {
    const AdPointer highest = HighestRevenueAd();
    return highest ? highest->Revenue() : 0;
}

void AdUnitManager::DumpAdInfo(const char* message) {
    Log::Info([&] {
        std::string text = Format("{0} {1} AD INFO STATUS DUMP (multiline): {2}", logPrefix,
                                  AdvertisementsExtensions::GetAdUnitName(adResultType), message);
        // Reads ads directly rather than through Ads(), so a dump never creates ads.
        for (size_t i = 0; i < ads.size(); ++i)
            text += Format("\n[{0}] Ready: {1} '{2}' {3}  {4} {5}", i, ads[i]->IsReady(), ads[i]->AdUnitId(),
                           ads[i]->IsLoading() ? "LOADING " : "not loading",
                           ads[i]->Revenue() > 0 ? Format("Revenue:{0}", ads[i]->Revenue()) : "",
                           ads[i]->WasShown() ? "WAS SHOWN" : "");
        return text;
    });
}

void AdUnitManager::LoadAll() {
    Log::InfoFormat("{0} LoadAll", logPrefix);
    // Only the first identifier is tested for being empty. In the editor loading goes on after the
    // error; elsewhere the provider is told of the failure at once.
    if (Ads().empty() || Ads().front()->AdUnitId().empty()) {
        Log::ErrorFormat("{0} No AdUnit IDs defined. {1} is not going to work outside Editor", logPrefix,
                         AdvertisementsExtensions::GetAdUnitName(adResultType));
        if (!Device::facts.inEditor) return provider->SetStateInternal(AdState::PrepareFailed);
    }
    if (!MediationInitializer::IsMediationInitialized()) {
        Log::InfoFormat("{0} Postponing loading ads until initialization completes", logPrefix);
        // LoadAll starts over from the top when initialization completes, provided the manager
        // still exists.
        return MediationInitializer::EnsureMediationIsInitialized([self = Ref(this)] {
            if (self) self->LoadAll();
        });
    }
    if (isLoadAllInProgress) return Log::InfoFormat("{0} LoadAll aborting, in progress already [Warning]", logPrefix);

    Log::InfoFormat("{0} Starting LoadAll, resetting time tracker", logPrefix);
    DumpAdInfo("LoadAll");
    tt = {};
    // Walks a copy, because replacing an ad or an answer that arrives during the loop may change
    // the list itself.
    for (const AdPointer& ad : std::vector(Ads())) {
        if (ad->IsReady() && !config.reloadAdsDespiteReady) continue;
        // An ad's bid floor is fixed when it is made, so a failed ad with a price can't simply be
        // loaded again for less; another has to take its place.
        if (ad->IsFailed() && ad->BidFloor() > 0)
            Replace(ad, 0);  // at any price
        else
            ad->Load();
    }
}

void AdUnitManager::HandleAdLoaded(const MediatedAdInfo& info) {
    Log::InfoFormat("HandleAdLoaded  {0} Ad Ready! '{1}' after {2} strategy is {3} Revenue: {4} Precision: {5}",
                    logPrefix, info.adUnitId, tt.ElapsedMs(), config.loadStrategy, info.revenue, info.precision);
    // Must come first: the choice of the best and the weakest ad below depends on the stored
    // revenue.
    TakeRevenue(info);
    DumpAdInfo("HandleAdLoaded");
    // ReadyWhenFirst reports at every load; the other strategy waits until no ad is loading. The
    // ad that has just answered no longer counts as loading.
    if (config.loadStrategy == AdLoadStrategy::ReadyWhenFirst) {
        OnLoadFinished();
    } else if (LoadingCount() == 0) {
        Log::InfoFormat("{0} unsubscribing as there are no more ads loaded {1}", logPrefix, tt.ElapsedMs());
        OnLoadFinished();
    }
    // A next request at a new price waits until all loads have settled, and is not made from here
    // once the limit of failures is reached.
    if (!HasBidFloor() || LoadingCount() > 0 || failLimitReached) return;
    failCounter = 0;
    LoadAfter();
}

void AdUnitManager::TakeRevenue(const MediatedAdInfo& info) {
    const auto ad = std::ranges::find(ads, info.adUnitId, &IMediationAd::AdUnitId);
    // An unknown revenue or identifier leaves the ad's earlier figure alone.
    if (!info.revenue || ad == ads.end()) return;
    if (*info.revenue > 0) {
        if (presumedAdUnitId == info.adUnitId) presumedAdUnitId.clear();
        return (*ad)->SetRevenue(*info.revenue);
    }
    // A reported revenue of zero is replaced by the presumed one, 0.001 by default, so the ad can
    // still be ranked. The identifier is remembered until a real figure arrives for it.
    presumedAdUnitId = info.adUnitId;
    (*ad)->SetRevenue(presumedRevenue);
    if (auto* analytics = Core::GetService<Firebase::IFirebaseService>())
        analytics->LogEvent("ad_fixed_revenue_" + Lower(adType, Locale::Invariant()));
}

void AdUnitManager::HandleAdLoadFailed(const MediatedAdError& error) {
    const size_t loading = LoadingCount();
    if (HasBidFloor()) {
        // The counter is compared before it grows: with one retry the first failure compares 0
        // with 1 and passes, the second compares 1 with 1 and sets the limit.
        if (failCounter++ >= numberOfRetries) failLimitReached = true;
        // One wait for each ad that is missing, however often the game prepares.
        if (waitsToLoadAgain < ads.size() - ReadyCount()) (void)LoadAgainLater();
    }
    // One failure doesn't spoil the outcome while another ad is ready. When waiting for all, with
    // one ad ready, one failed and one still loading, nothing is reported yet; the last answer
    // decides.
    if (IsReady()) {
        if (config.loadStrategy == AdLoadStrategy::ReadyWhenFirst) return OnLoadFinished();
        if (loading > 0) {
            Log::InfoFormat("{0} Ad '{1}' load failed code:{2} error:{3} after {4} other {5} ads still loading",
                            logPrefix, error.adUnitId, error.code, error.message, tt.ElapsedMs(), loading);
            return DumpAdInfo("HandleAdLoadFailed");
        }
        Log::InfoFormat("{0} Add {1}' load failed code:{2} error:{3} ' after {4} but we already have a ready adg",
                        logPrefix, error.adUnitId, error.code, error.message, tt.ElapsedMs());
        return OnLoadFinished();
    }
    if (loading > 0)
        return Log::InfoFormat("{0} Add load failed '{1}' after {2}, but we have more {3} ads loading", logPrefix,
                               error.adUnitId, tt.ElapsedMs(), LoadingCount());
    Log::InfoFormat("{0}  All ads failed loading after {1}, no more ads loading, setting PrepareFailed", logPrefix,
                    tt.ElapsedMs());
    DumpAdInfo("no ads loading");
    // No ad is ready at this point, so this ends in PrepareFailed.
    OnLoadFinished();
}

void AdUnitManager::OnLoadFinished() {
    const size_t ready = ReadyCount();
    Log::InfoFormat(
        "{0} All ads finished loading, IsReady = {1} ready ad count {2} ({3} ready, {4} loading ) selected "
        "ad = {5} after {6}",
        logPrefix, ready > 0, ads.size(), ready, LoadingCount(), selectedAd ? selectedAd->AdUnitId() : "null",
        tt.ElapsedMs());
    isLoadAllInProgress = false;
    DumpAdInfo("OnLoadFinished");
    const AdState outcome = ready > 0 ? AdState::Ready : AdState::PrepareFailed;
    // This runs again for later loads and failures, so the state is set only when it differs.
    if (provider->State() != outcome) provider->SetStateInternal(outcome);
}

}  // namespace Quorvane::Advertisements::Mediation
