/*
 * Finds a substitute when the chosen provider has no ad. GetFallbackProvider answers at once for
 * immediate requests; otherwise it may first let mediation and bidding compete, then waits for the
 * first provider to get ready. The chosen candidate is tested again after each wait, and
 * GetFromReadyNow makes the last choice from whatever is ready by then. The context is shared
 * through all steps and carries the reason.
 */
#include <algorithm>

#include "engine/text/Format.h"
#include "sdk/ads/selectors/PatternSelector.h"
#include "sdk/ads/selectors/PrepareTasks.h"

using engine::Task;

/// Another provider in place of one that has no ad.
namespace Quorvane::Advertisements::Selectors {

Task<Provider> PatternSelector::GetFallbackProvider(Context context, Provider candidate) {
    // Set before the first return, so every way out carries it.
    context->Reason = FallbackReason();
    if (context->immediate) co_return GetFromReadyNow(*context, candidate);

    AdUnitProviders others{context->mediation, context->bidding, context->crossPromo};
    if (parameters->UseOpenRtbInNoFill() && context->bidding) {
        // The floor has to be in place before the preparation below starts the bidding.
        SetBidFloor(*context);
        const PrepareTasks tasks(*context, {context->mediation, context->bidding}, parameters->TimeoutMs());
        const bool isMediationReady = co_await tasks.Of(context->mediation);
        if (isMediationReady) co_return context->mediation;
        // Bidding ran alongside and isn't waited for any longer: it counts only if it has already
        // finished without an error.
        const Task<bool> bidding = tasks.Of(context->bidding);
        if (bidding.IsDone() && !bidding.Error() && bidding.Result()) co_return context->bidding;
        // Mediation and bidding have had their turn, so only the cross promotion is left to wait
        // for.
        others = {context->crossPromo};
    }
    if (candidate->IsReady()) co_return candidate;
    co_await WaitForFirstReady(context, candidate, others);
    if (candidate->IsReady()) co_return candidate;
    LogChoice("Still failed with the selected provider, " + DescribeReadiness(*context), candidate);
    co_return GetFromReadyNow(*context, candidate);
}

/// The maker's own ads are there at once as a rule: the mediation gets what is left of its time.
Task<> PatternSelector::WaitForFirstReady(Context context, Provider candidate, AdUnitProviders providers) {
    const PrepareTasks tasks(*context, providers, parameters->TimeoutMs());
    const size_t first = co_await engine::WhenAny(tasks.All());

    const Task<bool> mediation = tasks.Of(context->mediation);
    const bool isCrossPromoFirst = tasks.ProviderAt(first) == context->crossPromo;
    // More waiting makes sense only if the cross promotion was first, wasn't the candidate itself
    // and the mediation is still at work.
    if (!isCrossPromoFirst || candidate == context->crossPromo || mediation.IsDone()) co_return;
    // With a timeout of 5000 and 3200 already gone, 1800 remain.
    const int remainder = parameters->TimeoutMs() - timeTracker.Millis();
    if (remainder <= 0) co_return;
    LogChoice(engine::Format("Cross-Promotion ready first, waiting {0}ms for mediation before falling back", remainder),
              context->mediation);
    // The outcome isn't returned; the caller asks the providers themselves.
    co_await engine::WhenAny(mediation, engine::Delay(remainder, context->token));
}

Provider PatternSelector::GetFromReadyNow(const SelectionContext& context, const Provider& candidate) const {
    // In this mode the candidate has no precedence and the order of the list below decides alone.
    const bool isByPriority = UsesExtendedPrepareTimeoutSelection();
    if (!isByPriority && candidate->IsReady()) return candidate;

    // Bidding stands in the list twice. If it has precedence, the earlier entry puts it before the
    // cross promotion; else that entry is null and it comes last.
    const bool isBiddingBeforeCrossPromo = isByPriority || parameters->UseOpenRtbInNoFill();
    const struct {
        Provider provider;
        const char* name;
    } choices[] = {
        {context.mediation, "mediation"},
        {isBiddingBeforeCrossPromo ? context.bidding : nullptr, "Bidding/OpenRTB"},
        {context.crossPromo, "Cross-Promotion"},
        {context.bidding, "Bidding/OpenRTB"},
    };
    for (const auto& [provider, name] : choices)
        if (IsReady(provider)) {
            LogChoice(engine::Format(isByPriority ? "Priority fallback selected ready {0} provider"
                                                  : "Falling back to ready {0} provider",
                                     name),
                      provider);
            return provider;
        }
    // With nothing ready, the cross promotion is returned although it isn't ready either.
    return context.crossPromo;
}

}  // namespace Quorvane::Advertisements::Selectors
