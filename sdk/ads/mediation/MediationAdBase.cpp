/*
 * Wraps one ad of the outside mediation and turns its events into flags, stored info and events of
 * its own. Each handler updates the state before it raises the event, since listeners ask the ad
 * about itself while they handle it. Load starts a cycle by clearing the flags of the previous
 * one, and the answers settle them. SetDynamicSegment stands apart: it picks a player segment from
 * the configured thresholds.
 */
#include "sdk/ads/mediation/MediationAdBase.h"

#include "engine/device/Device.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Advertisements::Mediation {

// The outside ad is built from the member adUnitId, as the parameter has been moved from by then;
// adUnitId must therefore stay declared before ad.
MediationAdBase::MediationAdBase(AdFormat format, const Type& adResultType, std::string id, MediatedAdOptions options)
    : node(Core::Config()->GetConfigNode<MediationConfigNode>(MediationConfigNode::ConfigKey)),
      adUnitId(std::move(id)),
      logPrefix(Format("[MediationAd:{0}]", AdvertisementsExtensions::GetAdUnitName(adResultType))),
      bidFloor(options.bidFloor),
      ad(format, adUnitId, options) {
    // HandleAdLoaded is virtual, so a subclass's override is what runs when the ad has loaded.
    ad.Loaded.Subscribe(this, &MediationAdBase::HandleAdLoaded);
    ad.LoadFailed.Subscribe(this, &MediationAdBase::HandleAdLoadFailed);
    ad.Displayed.Subscribe(this, &MediationAdBase::HandleAdDisplayed);
    ad.DisplayFailed.Subscribe(this, &MediationAdBase::HandleAdDisplayFailed);
    ad.Clicked.Subscribe(this, &MediationAdBase::HandleAdClicked);
    ad.Closed.Subscribe(this, &MediationAdBase::HandleAdClosed);
    ad.InfoChanged.Subscribe(this, &MediationAdBase::HandleAdInfoChanged);
}

void MediationAdBase::Load() {
    if (isLoading) {
        Log::InfoFormat("{0} id: '{1}' ad is already loading, ignoring Load ({2})", logPrefix, adUnitId,
                        sinceCreation.ElapsedMs());
    } else {
        Log::InfoFormat("{0} id: '{1}' Start loading ad ({2})", logPrefix, adUnitId, sinceCreation.ElapsedMs());
        // The flags change before ad.Load(), so an answer that comes within that call is not
        // overwritten. wasLoaded keeps its value until the answer.
        isFailed = wasShown = false;
        isLoading = true;
    }
    ad.Load();  // answers a second call by a failure that is ignored
}

void MediationAdBase::LogShow(const std::string& placement) const {
    Log::InfoFormat("{0} id: {1} Show placement {2} (after {3})", logPrefix, adUnitId, placement,
                    sinceCreation.ElapsedMs());
}

void MediationAdBase::HandleAdLoaded(const MediatedAdInfo& info) {
    Log::InfoFormat("{0} id: {1} Ad Loaded placement:{2} (after {3})", logPrefix, adUnitId, info.placement,
                    sinceCreation.ElapsedMs());
    currentAdInfo = info;
    // Cleared before the event: AdUnitManager counts the loading ads in its handler and must not
    // count this one.
    isLoading = isFailed = false;
    wasLoaded = true;
    OnAdLoaded.Raise(info);
}

void MediationAdBase::HandleAdLoadFailed(const MediatedAdError& error) {
    // The first request is still running, so the flags stay and no listener hears of it. Otherwise
    // the manager would count a failure that never happened.
    if (error.message.find("already called") != std::string::npos)
        return Log::InfoFormat("{0} id: {1} Ad was already loading  (after {2})", logPrefix, adUnitId,
                               sinceCreation.ElapsedMs());
    Log::InfoFormat("{0} id: {1} AdLoadFailed (2): {2}  (after {3})", logPrefix, adUnitId, error.message,
                    sinceCreation.ElapsedMs());
    isLoading = wasLoaded = false;
    isFailed = true;
    OnAdLoadFailed.Raise(error);
}

void MediationAdBase::HandleAdDisplayed(const MediatedAdInfo& info) {
    Log::Info("[Mediation] Ad Displayed");
    Log::InfoFormat("{0} id: {1} AdDisplayed {2} (after {3})", logPrefix, adUnitId, info.placement,
                    sinceCreation.ElapsedMs());
    currentAdInfo = info;
    wasShown = isShowing = true;
    OnAdDisplayed.Raise(info);
}

void MediationAdBase::HandleAdDisplayFailed(const MediatedAdInfo& info, const MediatedAdError& error) {
    Log::Info("[Mediation] Ad Display failed");
    wasShown = isShowing = false;
    isFailed = true;
    // A listener may drop the last pointer to this ad. After the event no member may be touched,
    // not even for logging, until this reference has been tested.
    const Ref<MediationAdBase> self = this;
    OnAdDisplayFailed.Raise(info, error);
    if (!self) return;
    Log::ErrorFormat("{0} id: {1} AdDisplayFailed {2} after {3}", logPrefix, adUnitId, info.adUnitId,
                     sinceCreation.ElapsedMs());
    if (!node->adUnitManagerConfiguration.reloadAdsOnFailed) return;
    Log::InfoFormat("{0} id: {1} Reloading on fail after {2}", logPrefix, adUnitId, sinceCreation.ElapsedMs());
    // Load clears isFailed again, so listeners see the failure but later callers see an ad that is
    // loading.
    Load();
}

void MediationAdBase::HandleAdClosed(const MediatedAdInfo& info) {
    Log::InfoFormat("{0} Ad Closed {1}", logPrefix, info.adUnitId);
    // wasShown stays set after closing; the next accepted Load clears it.
    isShowing = false;
    OnAdClosed.Raise(info);
}

void MediationAdBase::HandleAdInfoChanged(const MediatedAdInfo& info) {
    Log::InfoFormat("{0} Ad Info changed {1}", logPrefix, info.adUnitId);
    // Changes what ExpectedRevenue returns, but not the revenue by which the manager ranks the ad.
    currentAdInfo = info;
    OnAdInfoChanged.Raise(info);
}

void MediationAdBase::SetDynamicSegment(double ecpm) {
    constexpr const char* operation = "SetDynamicSegment";
    Log::InfoFormat("[{0}:Mediation] :: {1} :: eCPM => {2}", GetType().name, operation, ecpm);
    // Selects which threshold of a segment is compared; every platform but Android uses Apple's.
    const auto threshold = Device::facts.platform == Platform::Android ? &DynamicSegment::androidThreshold
                                                                       : &DynamicSegment::appleThreshold;
    const DynamicSegment* found = nullptr;
    for (const DynamicSegment& segment : node->dynamicSegments) {
        // Takes the last segment before the first threshold above the value, so the list must be
        // in ascending order. With thresholds 0, 5 and 20, an eCPM of 7 passes 0 and 5, stops at
        // 20 and gives the segment of 5; exactly 20 would give the last.
        if (ecpm > segment.*threshold) break;
        found = &segment;
    }
    // The value lies below the first threshold or no segments are configured; the segment set
    // earlier remains.
    if (!found) return;
    AdMediation::SetSegment(found->segmentName);
    Log::InfoFormat("[{0}:Mediation] :: {1} :: set new segment => {2}", GetType().name, operation, found->segmentName);
}

}  // namespace Quorvane::Advertisements::Mediation
