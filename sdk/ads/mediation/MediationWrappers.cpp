/*
 * Builds the mediation's ad wrappers for banners, interstitials and rewarded ads. Each constructor
 * gives the base its format and result type and subscribes to the engine ad's events that only
 * this format needs. Load events pass through the wrapper, which may set a dynamic segment from
 * the revenue, and then go on to the base. WrapperCreator picks the wrapper by result type.
 */
#include "sdk/ads/mediation/MediationWrappers.h"

#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Advertisements::Mediation {

BannerWrapper::BannerWrapper(std::string adUnitId, MediatedAdOptions options)
    : MediationAdBase(AdFormat::Banner, Types::Of<IBannerAdResult>(), std::move(adUnitId), options) {
    ad.Collapsed.Subscribe(this, &BannerWrapper::HandleAdCollapsed);
    ad.LeftApplication.Subscribe(this, &BannerWrapper::HandleAdLeftApplication);
    ad.Expanded.Subscribe(this, &BannerWrapper::HandleAdExpanded);
}

InterstitialWrapper::InterstitialWrapper(std::string adUnitId, MediatedAdOptions options)
    : MediationAdBase(AdFormat::Interstitial, Types::Of<IInterstitialAdResult>(), std::move(adUnitId), options) {}

void InterstitialWrapper::Load() {
    // The flags are set before ad.Load(), so a callback that comes during the call isn't
    // overwritten afterwards.
    isLoading = true;
    isFailed = false;
    ad.Load();
}

void InterstitialWrapper::HandleAdLoaded(const MediatedAdInfo& info) {
    // The segment is set first, so the base handles the load with the new one already in place. A
    // revenue of 0.012 gives 12, a missing one gives 0.
    if (node->interstitialDynamicSegmentation) SetDynamicSegment(info.revenue.value_or(0) * 1000);
    MediationAdBase::HandleAdLoaded(info);
}

RewardedWrapper::RewardedWrapper(std::string adUnitId, MediatedAdOptions options)
    : MediationAdBase(AdFormat::Rewarded, Types::Of<IRewardedAdResult>(), std::move(adUnitId), options) {
    ad.Rewarded.Subscribe(this, &RewardedWrapper::HandleAdRewarded);
}

void RewardedWrapper::HandleAdLoaded(const MediatedAdInfo& info) {
    // A load without revenue leaves the segment as it was.
    if (node->rewardedDynamicSegmentation && info.revenue) SetDynamicSegment(*info.revenue * 1000);
    MediationAdBase::HandleAdLoaded(info);
}

void RewardedWrapper::HandleAdRewarded(const MediatedAdInfo& info, const std::string& reward, int amount) {
    Log::InfoFormat("{0} REWARD ! amount = {1} x {2} revenue ({3} {4})", logPrefix, amount, info.revenue, adUnitId,
                    sinceCreation.ElapsedMs());
    OnAdRewarded.Raise(info, reward, amount);
}

std::shared_ptr<IMediationAd> WrapperCreator::GetWrapper(const Type& adResultType, const std::string& adUnitId,
                                                         MediatedAdOptions options) {
    // The first match decides, so a type that fitted several kinds would count as rewarded first.
    if (adResultType.Is<IRewardedAdResult>()) return std::make_shared<RewardedWrapper>(adUnitId, options);
    if (adResultType.Is<IInterstitialAdResult>()) return std::make_shared<InterstitialWrapper>(adUnitId, options);
    if (adResultType.Is<IBannerAdResult>()) return std::make_shared<BannerWrapper>(adUnitId, options);
    throw std::invalid_argument("Invalid type provided " + adResultType.name);
}

}  // namespace Quorvane::Advertisements::Mediation
