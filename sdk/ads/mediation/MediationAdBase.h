/*
 * Common base of the mediation's ads, joining the outside ad object with the flags and figures
 * that AdUnitManager reads through IMediationAd. Calls go down to the outside ad, and its events
 * come back through the private handlers, which update the state and raise the public events.
 * Subclasses can extend the handling of a finished load.
 */
#pragma once
#include "sdk/ads/core/AdResults.h"
#include "sdk/ads/mediation/IMediationAd.h"
#include "sdk/ads/mediation/MediationConfigNode.h"
#include "sdk/foundation/core/TimeTracker.h"

namespace Quorvane::Advertisements::Mediation {

/// One ad of the outside mediation with all that is known about it.
class MediationAdBase : public IMediationAd, public engine::Object {
public:
    // Asks the outside ad each time, whereas the other states are flags kept here from its events.
    bool IsReady() const override { return ad.IsReady(); }
    const std::string& AdUnitId() const override { return adUnitId; }
    double Revenue() const override { return revenue; }
    // The manager sets this figure, real or presumed, and it is 0 until then. It is separate from
    // ExpectedRevenue, which follows the latest info.
    void SetRevenue(double newRevenue) override { revenue = newRevenue; }
    bool IsLoading() const override { return isLoading; }
    bool WasShown() const override { return wasShown; }
    bool IsFailed() const override { return isFailed; }
    bool WasLoaded() const override { return wasLoaded; }
    double BidFloor() const override { return bidFloor; }
    bool IsShowing() const { return isShowing; }
    /// As the mediation has told it last, USD for an impression; 0 when it doesn't say.
    double ExpectedRevenue() const { return currentAdInfo.revenue.value_or(0); }

    void Load() override;
    void Show(const std::string& placement) override {
        LogShow(placement);
        ad.Show(placement);
    }
    void DestroyAd() override { ad.Destroy(); }

protected:
    MediationAdBase(engine::AdFormat format, const engine::Type& adResultType, std::string adUnitId,
                    engine::MediatedAdOptions options);

    void LogShow(const std::string& placement) const;
    virtual void HandleAdLoaded(const engine::MediatedAdInfo& info);
    /// Puts the player among those whose ads earn that much, USD for a thousand impressions.
    void SetDynamicSegment(double ecpm);

    const std::shared_ptr<const MediationConfigNode> node;
    const std::string adUnitId, logPrefix;
    // Constant for the ad's whole life; another price takes another ad.
    const double bidFloor;
    const Utility::TimeTracker sinceCreation;
    // Declared after adUnitId, from which it is constructed.
    engine::MediatedAd ad;
    // A failure to load and a failure to display both set isFailed; the next accepted Load clears
    // it.
    bool isLoading = false, isFailed = false;

private:
    void HandleAdLoadFailed(const engine::MediatedAdError& error);
    void HandleAdDisplayed(const engine::MediatedAdInfo& info);
    void HandleAdDisplayFailed(const engine::MediatedAdInfo& info, const engine::MediatedAdError& error);
    void HandleAdClicked(const engine::MediatedAdInfo& info) { OnAdClicked.Raise(info); }
    void HandleAdClosed(const engine::MediatedAdInfo& info);
    void HandleAdInfoChanged(const engine::MediatedAdInfo& info);

    engine::MediatedAdInfo currentAdInfo;
    double revenue = 0;
    // wasLoaded outlasts a new Load and falls only when loading fails.
    bool wasLoaded = false, wasShown = false, isShowing = false;
};

}  // namespace Quorvane::Advertisements::Mediation
