/*
 * Decides which provider wins while several are still loading, and how long to wait for them.
 * ResolveEcpm picks a candidate by expected revenue, and EnsureProviderReadyOrUseFallback later
 * replaces a candidate that has no ad. For full-screen units both go through WaitByPriority, which
 * asks a decision function again after each finished preparation; other units wait for a limited
 * time. The parameters must be loaded before either runs.
 */
#include "sdk/ads/selectors/PatternSelector.h"
#include <algorithm>

#include "engine/text/Format.h"
#include "engine/text/Parse.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/ads/selectors/PrepareTasks.h"

using engine::Task;

/// Waiting until the providers can be compared, or until the wanted one is ready.
namespace Quorvane::Advertisements::Selectors {

// The threshold is per thousand impressions, the revenue per single one: a threshold of 2000 asks
// for at least 2. A missing or unready provider doesn't pay enough.
bool PatternSelector::PaysEnough(const Provider& provider) const {
    return IsReady(provider) && provider->ExpectedRevenue() >= parameters->EcpmThreshold() / 1000;
}

/// 0.1 stays 0.1.
static double ExactAmount(float amount) {
    // Widening the float 0.1 directly gives about 0.1000000015 as a double; the detour through
    // text avoids that. If parsing fails, the widened value is used.
    return engine::ParseNumber<double>(engine::ToText(amount, "", engine::Locale::Invariant())).value_or(amount);
}

void PatternSelector::SetBidFloor(const SelectionContext& context) const {
    if (auto* bidding = dynamic_cast<IBiddingProvider*>(context.bidding.get()))
        bidding->SetBidFloor(ExactAmount(parameters->OpenRtbBidFloor()), "USD");
}

Task<Provider> PatternSelector::ResolveEcpm(Context context) {
    if (!context->immediate && UsesExtendedPrepareTimeoutSelection()) {
        const Provider chosen = co_await WaitByPriority(context, &PatternSelector::GetPriorityEcpmProvider);
        co_return chosen;
    }
    SetBidFloor(*context);
    if (!context->immediate) {
        const PrepareTasks tasks(*context, {context->mediation, context->crossPromo, context->bidding},
                                 parameters->TimeoutMs());
        // The preparations run side by side under the same limit, so awaiting them in turn takes
        // about as long as the slowest, not the sum.
        for (const Task<bool>& task : tasks.All()) co_await task;
    }
    for (const Provider& provider : {context->mediation, context->bidding})
        if (PaysEnough(provider)) co_return provider;
    context->Reason = SelectionReason::EcpmFill;
    co_return context->crossPromo;
}

/// Prepares all and decides anew after each outcome. None when no decision comes of all outcomes.
/// The maker's own ads never report a failure: once nobody else is left, they get the rest of the unit's time, so that
/// the others can be asked again.
Task<Provider> PatternSelector::WaitByPriority(Context context, Decision decide) {
    SetBidFloor(*context);
    PrepareTasks tasks(*context, {context->mediation, context->bidding, context->crossPromo},
                       PrepareUntilCancelledTimeoutMs);
    while (true) {
        if (const Provider chosen = (this->*decide)(*context, tasks)) co_return chosen;
        const auto running = tasks.Running();
        if (running.empty()) co_return nullptr;
        if (running.size() > 1 || tasks.IsDone(context->crossPromo)) {
            co_await engine::WhenAny(running);
        } else {
            // Only the cross-promotion is still running here. Time counts from the start of the
            // selection, config loading included: with a limit of 10000 ms and 4000 gone, 6000
            // remain.
            const int remainder = std::max(parameters->TimeoutMs() - timeTracker.Millis(), 0);
            co_await engine::WhenAny(running.front(), engine::Delay(remainder, context->token));
            // Giving up makes it count as done, so the next round can settle for a cheaper ad or
            // end with nothing running.
            if (!running.front().IsDone()) tasks.GiveUp(context->crossPromo);
        }
    }
}

Provider PatternSelector::GetPriorityEcpmProvider(SelectionContext& context, const PrepareTasks& tasks) const {
    // A provider is passed over only once its preparation is done. With a threshold of 2000,
    // mediation done at 1 and bidding ready at 3, bidding wins; were mediation still loading, null
    // would keep bidding waiting.
    const auto isRejected = [&](const Provider& provider) { return tasks.IsDone(provider) && !PaysEnough(provider); };
    if (PaysEnough(context.mediation)) return context.mediation;
    if (!isRejected(context.mediation)) return nullptr;
    if (PaysEnough(context.bidding)) return context.bidding;
    if (!isRejected(context.bidding)) return nullptr;
    if (IsReady(context.crossPromo)) {
        context.Reason = SelectionReason::EcpmFill;
        return context.crossPromo;
    }
    // Nobody pays enough and there is no cross-promotion ad, so a ready provider below the
    // threshold is taken. If there is none either, nothing is running any more and WaitByPriority
    // ends with null.
    if (!tasks.IsDone(context.crossPromo)) return nullptr;
    return IsReady(context.mediation) ? context.mediation : IsReady(context.bidding) ? context.bidding : nullptr;
}

// A provider that is still loading holds back those after it, even ready ones.
Provider PatternSelector::GetPriorityProvider(SelectionContext& context, const PrepareTasks& tasks) const {
    for (const Provider& provider : {context.mediation, context.bidding, context.crossPromo}) {
        if (IsReady(provider)) return provider;
        if (!tasks.IsDone(provider)) return nullptr;
    }
    return nullptr;
}

Task<Provider> PatternSelector::EnsureProviderReadyOrUseFallback(Context context, Provider candidate) {
    if (candidate->IsReady()) co_return candidate;
    LogChoice(std::string("Attempting to prepare selected provider as it was not ready ")
                  .append(context->immediate ? "(Show Mode)" : ""),
              candidate);
    if (!context->immediate && UsesExtendedPrepareTimeoutSelection()) {
        // This wait goes by priority, not by candidate: a cross-promotion picked by the pattern
        // loses to a mediation that becomes ready.
        const Provider chosen = co_await WaitByPriority(context, &PatternSelector::GetPriorityProvider);
        if (chosen != candidate) context->Reason = FallbackReason();
        if (!chosen)
            LogChoice("Extended-timeout selection failed to produce a ready provider, " + DescribeReadiness(*context),
                      nullptr);
        co_return chosen;
    }
    if (!context->immediate) {
        const bool isReady = co_await AdvertisementsExtensions::PrepareOrTimeout(
            candidate, context->placement, parameters->TimeoutMs(), context->token);
        if (isReady) co_return candidate;
        LogChoice("Selected provider (" + ClassName(candidate) +
                      " did not became ready, will try to prepare others and take first ready",
                  candidate);
    }
    const Provider fallback = co_await GetFallbackProvider(context, candidate);
    co_return fallback;
}

}  // namespace Quorvane::Advertisements::Selectors
