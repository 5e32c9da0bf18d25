#pragma once
#include <limits>

#include "sdk/ads/selectors/PatternSelectorBase.h"
#include "sdk/ads/selectors/SelectionContext.h"
#include "sdk/foundation/core/TimeTracker.h"

namespace Quorvane::Advertisements::Selectors {

class PrepareTasks;

/// Lets a pattern, or what the ads pay, say where the next ad comes from, and finds another source when that one has
/// none. The pattern moves on with every successful show.
class PatternSelector : public PatternSelectorBase {
public:
    static constexpr const char* TrackingParam = "af_sub3";
    static constexpr int PrepareUntilCancelledTimeoutMs = std::numeric_limits<int>::max();

    PatternSelector() = default;
    explicit PatternSelector(std::shared_ptr<IPatternParameterProvider> parameters)
        : PatternSelectorBase(std::move(parameters)) {}

    /// The one chosen may not be ready.
    engine::Task<Provider> SelectProvider(AdUnitProviders providers, std::string placement, bool immediate,
                                          engine::CancelToken cancellationToken) override;
    void OnFinished(const IAdResult& result) override;

    /// Full-screen units wait for the mediation as long as it takes, banners for a limited time.
    bool UsesExtendedPrepareTimeoutSelection() const;

private:
    using Context = std::shared_ptr<SelectionContext>;
    /// Null as long as a preparation has to be waited for.
    using Decision = Provider (PatternSelector::*)(SelectionContext& context, const PrepareTasks& tasks) const;

    engine::Task<Provider> SelectProviderInternal(Context context);
    void TagCrossPromo(const Provider& chosen, SelectionReason reason);
    void NoteOutcome(SelectionContext& context, const Provider& candidate, const Provider& chosen) const;
    void ReportMissedImpression();

    engine::Task<Provider> ChooseCandidate(Context context);
    /// By the current step of the default pattern or of the one for players who have bought something.
    Provider GetFromPattern(SelectionContext& context, bool isPayer) const;
    Provider GetFallbackForMissingPatternEntry(SelectionContext& context, const std::string& text) const;

    // Waits.
    engine::Task<Provider> ResolveEcpm(Context context);
    engine::Task<Provider> WaitByPriority(Context context, Decision decide);
    Provider GetPriorityEcpmProvider(SelectionContext& context, const PrepareTasks& tasks) const;
    Provider GetPriorityProvider(SelectionContext& context, const PrepareTasks& tasks) const;
    engine::Task<Provider> EnsureProviderReadyOrUseFallback(Context context, Provider candidate);
    bool PaysEnough(const Provider& provider) const;
    void SetBidFloor(const SelectionContext& context) const;

    // Fallback.
    engine::Task<Provider> GetFallbackProvider(Context context, Provider candidate);
    engine::Task<> WaitForFirstReady(Context context, Provider candidate, AdUnitProviders providers);
    Provider GetFromReadyNow(const SelectionContext& context, const Provider& candidate) const;
    SelectionReason FallbackReason() const {
        return firstNonCpFired ? SelectionReason::NoFill : SelectionReason::PreFill;
    }

    void LogChoice(const std::string& message, const Provider& provider) const;
    static std::string DescribeReadiness(const SelectionContext& context);
    static bool IsReady(const Provider& provider) { return provider && provider->IsReady(); }

    Utility::TimeTracker timeTracker;  ///< since the latest selection began
    bool firstNonCpFired = false;      ///< an ad of another source than the maker's own has been shown
    std::optional<MissedImpressionReport> missedMediationReport;  ///< sent once the ad in its place has been shown
    Provider lastSelectedProvider;
};

}  // namespace Quorvane::Advertisements::Selectors
