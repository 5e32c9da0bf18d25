#pragma once
#include "sdk/ads/mediation/IMediationAd.h"
#include "sdk/ads/mediation/IMediationProviderInternal.h"
#include "sdk/ads/mediation/MediationConfigNode.h"
#include "sdk/foundation/core/TimeTracker.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"

namespace Quorvane::Advertisements::Mediation {

/// The ads of one kind, one for each identifier: they load together, and the one that earns most is shown.
/// Once all have loaded, the one that earns least is asked for again at a higher price (its bid floor) than the best;
/// after failures the price falls, and the pauses between the requests grow. Banners have no price.
class AdUnitManager : public engine::Object {
public:
    using AdPointer = std::shared_ptr<IMediationAd>;
    using RemoteValues = Firebase::IFirebaseRemoteConfigService::SharedValues;

    static constexpr uint32_t MaxSuccessfulBidFloorReloads = 10;  ///< from one showing to the next

    AdUnitManager(IMediationProviderInternal* provider, const engine::Type& adResultType,
                  AdUnitManagerConfiguration config, std::vector<std::string> adUnitIds);

    /// They are made on the first use.
    const std::vector<AdPointer>& Ads();
    bool IsReady() { return ReadyCount() > 0; }
    /// USD for an impression of the best ready ad.
    double ExpectedRevenue();

    /// The provider's state tells the outcome.
    void LoadAll();
    void Show(const std::string& placement);
    /// New ones are made on the next use.
    void DestroyAll();
    /// A new one takes its place, not loaded yet.
    void Destroy(const AdPointer& ad);
    /// Banners: only the ad of the last show stays on the screen.
    void HideOthers();

    /// Remote values go before the settings; null changes nothing.
    void FetchRemoteConfiguration(const RemoteValues& values);

private:
    using Self = AdUnitManager;

    const AdPointer& AddAd(const std::string& adUnitId, engine::MediatedAdOptions options = {});
    size_t ReadyCount();
    size_t LoadingCount();
    AdPointer HighestRevenueAd();  ///< of the ready ones
    AdPointer LowestRevenueAd();
    void DumpAdInfo(const char* message);

    void HandleAdLoaded(const engine::MediatedAdInfo& info);
    void HandleAdLoadFailed(const engine::MediatedAdError& error);
    void TakeRevenue(const engine::MediatedAdInfo& info);
    void OnLoadFinished();

    bool IsRewarded() const { return adType == "REWARDED"; }
    uint32_t ConfiguredIncrease() const {
        return IsRewarded() ? config.increaseBidFloorByPercentRewarded : config.increaseBidFloorByPercentInterstitial;
    }
    uint32_t ConfiguredRetries() const {
        return IsRewarded() ? config.numberOfRetriesRewarded : config.numberOfRetriesInterstitial;
    }
    bool HasBidFloor() const { return !disabledBidFloorMechanism && adType != "BANNER"; }
    void LoadAfter();  ///< a success
    void LoadAgain();  ///< after failures
    engine::Task<> LoadAgainLater();
    /// USD for a thousand impressions, in percent of what the best ready ad earns; 0 without one.
    double BidFloor(double percent) { return ExpectedRevenue() * percent * 10; }
    void Replace(AdPointer ad, double bidFloor);

    void Bind();
    void Unbind();
    void HandleAdDisplayed(const engine::MediatedAdInfo& info);
    void HandleAdDisplayFailed(const engine::MediatedAdInfo& info, const engine::MediatedAdError& error);
    void HandleAdClicked(const engine::MediatedAdInfo& info);
    void HandleAdClosed(const engine::MediatedAdInfo& info);
    void HandleAdClosedReload(const engine::MediatedAdInfo& info);
    void HandleAdRewarded(const engine::MediatedAdInfo& info, const std::string& reward, int amount);

    void TakeAdUnitIds(const RemoteValues& values);

    const engine::Ref<IMediationProviderInternal> provider;
    const engine::Type& adResultType;
    const std::string adType;  ///< in the names of remote values and analytics events: "REWARDED"
    const std::string logPrefix;
    const AdUnitManagerConfiguration config;

    std::vector<std::string> adUnIds;
    std::vector<AdPointer> ads;
    AdPointer selectedAd;  ///< of the last show
    Utility::TimeTracker tt;

    bool disabledBidFloorMechanism = false;
    uint32_t increaseBidFloorByPercent, numberOfRetries;
    uint32_t failCounter = 0, successfulBidFloorReloads = 0;
    bool failLimitReached = false;
    size_t waitsToLoadAgain = 0;
    bool isLoadAllInProgress = false;  ///< an ad is loading at a price of its own

    double presumedRevenue;  ///< USD, of an ad that doesn't tell what it earns
    std::string presumedAdUnitId;
};

}  // namespace Quorvane::Advertisements::Mediation
