#pragma once
#include <memory>

#include "engine/core/Task.h"
#include "sdk/ads/selectors/IPatternPlayer.h"
#include "sdk/ads/selectors/MissedImpressionReport.h"
#include "sdk/ads/selectors/PatternEntry.h"

namespace Quorvane::Advertisements::Selectors {

/// The rules by which one ad unit selects its providers. Before they are loaded it gives defaults and no players.
class IPatternParameterProvider {
public:
    using Player = std::shared_ptr<IPatternPlayer<PatternEntry>>;

    engine::Event<> ParametersChanged;  ///< on every change that a display should show

    virtual ~IPatternParameterProvider() = default;

    virtual bool EcpmOn() const = 0;          ///< providers are chosen by what they pay
    virtual bool PayerPatternOn() const = 0;  ///< who has bought something gets a pattern of their own
    virtual std::string PayerPatternString() const = 0;
    virtual std::string DefaultPatternString() const = 0;
    virtual double EcpmThreshold() const = 0;  ///< USD for a thousand impressions
    virtual std::string AdUnit() const = 0;    ///< "Banner", "Interstitial" or "Rewarded"
    virtual bool DidUserBuySomething() const = 0;
    virtual bool PersistData() const = 0;         ///< across sessions
    virtual bool UseOpenRtbInNoFill() const = 0;  ///< bidding stands in for the mediation
    virtual float OpenRtbBidFloor() const = 0;    ///< USD
    virtual Player PayerPatternPlayer() const = 0;
    virtual Player DefaultPatternPlayer() const = 0;
    /// The one that the selector reads and moves on.
    virtual Player CurrentPlayer() const = 0;
    virtual void SetCurrentPlayer(Player player) = 0;
    virtual int TimeoutMs() const = 0;  ///< for a banner to get ready

    /// Call it after every successful show.
    virtual void OnSuccessfulImpression() = 0;
    /// Once; later calls are done at once.
    virtual engine::Task<> EnsureConfigLoaded(engine::CancelToken token) = 0;
    virtual void ReportSelectedProvider(const MissedImpressionReport& report) = 0;
};

}  // namespace Quorvane::Advertisements::Selectors
