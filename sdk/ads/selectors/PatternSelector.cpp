/*
 * Runs a selection from the list of providers to the one returned, and keeps track of shows that
 * the mediation missed. SelectProvider sorts the providers into a context shared by the steps, has
 * the parameters loaded, gets a candidate from a pattern or by revenue, and lets it be replaced if
 * it isn't ready. If the candidate was the mediation but the outcome differs, a report is kept in
 * the selector. OnFinished moves the pattern on after a successful show and, if that was a
 * cross-promotion, sends the report.
 */
#include "sdk/ads/selectors/PatternSelector.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/foundation/logging/Log.h"

using engine::Format;
using engine::Task;

namespace Quorvane::Advertisements::Selectors {

using Reasons = CrossPromoSelectionReasonExtensions;

// A missing provider gives nullopt instead of false, which keeps it apart from one that is present
// but not ready.
static std::optional<bool> Readiness(const Provider& provider) {
    return provider ? std::optional(provider->IsReady()) : std::nullopt;
}

Task<Provider> PatternSelector::SelectProvider(AdUnitProviders providers, std::string placement, bool immediate,
                                               engine::CancelToken cancellationToken) {
    if (providers.empty()) co_return nullptr;
    const Utility::TimeTracker elapsed;
    // Shared ownership keeps the context alive for each coroutine that holds it across its waits.
    const auto context = std::make_shared<SelectionContext>();
    context->mediation = FindProvider(providers, PatternEntry::Mediation);
    context->crossPromo = FindProvider(providers, PatternEntry::CrossPromotion);
    context->bidding = FindProvider(providers, PatternEntry::Bidding);
    context->placement = placement;
    context->immediate = immediate;
    context->token = cancellationToken;

    const Provider chosen = co_await SelectProviderInternal(context);
    lastSelectedProvider = chosen;
    // An update may be empty, which clears the report of an earlier selection; without an update
    // that report stays. This has to precede TagCrossPromo, which fills in the stored report.
    if (context->HasMissedMediationReportUpdate) missedMediationReport = context->MissedMediationReport;
    Log::InfoFormat("{0} Returning provider: {1} IsReady={2} after {3}", LogPrefix(), ClassName(chosen),
                    Readiness(chosen), elapsed.ElapsedMs());
    if (KindOf(chosen) == PatternEntry::CrossPromotion) TagCrossPromo(chosen, context->Reason);
    co_return chosen;
}

void PatternSelector::TagCrossPromo(const Provider& chosen, SelectionReason reason) {
    // The reference cast would throw for another kind of provider, so the caller checks KindOf
    // first.
    auto& crossPromo = dynamic_cast<ICrossPromoProvider&>(*chosen);
    const std::string text = Reasons::GetTrackingString(reason);
    LogChoice("Adding tracking parameter to Cross-Promotion " + text, chosen);
    // A failure to add the parameter is only logged, so the selection still returns its provider.
    try {
        crossPromo.AddTrackingParameter(TrackingParam, text);
    } catch (const std::exception& error) {
        Log::InfoFormat("Exception occured when trying to set tracking param : {0} {1}", text, error.what());
    }
    if (reason == SelectionReason::CrossPromoNotSelected || !missedMediationReport) return;
    // ReportMissedImpression reads the offline flag after the show, to decide whether the report
    // is sent or dropped.
    missedMediationReport->wasOfflineFillCp = crossPromo.IsOfflineFill();
    missedMediationReport->crossPromoSelectionReason = reason;
}

Task<Provider> PatternSelector::SelectProviderInternal(Context context) {
    if (!context->mediation) {
        Log::InfoFormat(
            "{0} Warning, substituting bidding provider for mediation since mediation is not present. Things might "
            "not work as intended",
            LogPrefix());
        context->mediation = context->bidding;
    }
    // Restarted before the config is loaded, so loading uses up part of the time that
    // WaitByPriority measures against the timeout.
    timeTracker = {};
    co_await EnsureConfigLoaded(context->token);
    if (!context->mediation) {
        context->Reason = SelectionReason::MisconfigurationFill;
        co_return context->crossPromo;
    }
    // With no cross-promotion to fall back on, the mediation is returned without asking patterns
    // or readiness. From here on mediation and crossPromo are both set, which NoteOutcome and the
    // pattern fallback rely on; bidding may still be null.
    if (!context->crossPromo) co_return context->mediation;

    const Provider candidate = co_await ChooseCandidate(context);
    // A pattern always yields a provider at this point, since its fallback is the mediation. Null
    // comes from the revenue route, when all preparations ended with nothing ready.
    if (!candidate)
        throw std::runtime_error(
            Format("[PatternSelector:{0}] No provider was selected from pattern or other mechanisms after {1}",
                   AdResultType->name, timeTracker.ElapsedMs()));
    const Provider chosen = co_await EnsureProviderReadyOrUseFallback(context, candidate);
    NoteOutcome(*context, candidate, chosen);
    co_return chosen;
}

void PatternSelector::NoteOutcome(SelectionContext& context, const Provider& candidate, const Provider& chosen) const {
    // The candidate held, so nothing was missed: the empty report replaces whatever an earlier
    // selection left.
    if (chosen == candidate) return context.SetMissedMediationReport({});
    // Only a mediation that was wanted and not delivered counts as missed. For other candidates
    // the earlier report stays.
    if (KindOf(candidate) != PatternEntry::Mediation) return;
    // Has to come before the report is built, because the report copies the reason; TagCrossPromo
    // reads it later too.
    if (dynamic_cast<const ICrossPromoProvider&>(*context.crossPromo).IsOfflineFill())
        context.Reason = SelectionReason::OfflineFill;
    context.SetMissedMediationReport(MissedImpressionReport{float(engine::Clock::RealTime()), context.placement,
                                                            &engine::Types::Of(typeid(*candidate)), AdResultType->name,
                                                            context.Reason});
}

// The payer pattern goes before revenue, and revenue before the default pattern. With both payer
// pattern and eCPM on, a player who has bought something gets the payer pattern, others go to
// ResolveEcpm.
Task<Provider> PatternSelector::ChooseCandidate(Context context) {
    if (parameters->PayerPatternOn() && parameters->DidUserBuySomething()) co_return GetFromPattern(*context, true);
    if (!parameters->EcpmOn()) co_return GetFromPattern(*context, false);
    const Provider candidate = co_await ResolveEcpm(context);
    LogChoice("Checking candidate based ecpm", candidate);
    co_return candidate;
}

static Provider ProviderFor(PatternEntry step, const SelectionContext& context) {
    switch (step) {
        case PatternEntry::Mediation:
            return context.mediation;
        case PatternEntry::CrossPromotion:
            return context.crossPromo;
        case PatternEntry::Bidding:
            return context.bidding;
        case PatternEntry::Invalid:
            break;
    }
    return nullptr;
}

Provider PatternSelector::GetFromPattern(SelectionContext& context, bool isPayer) const {
    // OnFinished advances whichever player is current, so the one used for this choice has to be
    // set here. The step itself isn't moved: selecting again without a successful show reads the
    // same step.
    parameters->SetCurrentPlayer(isPayer ? parameters->PayerPatternPlayer() : parameters->DefaultPatternPlayer());
    const auto player = parameters->CurrentPlayer();
    if (!player) {  // an earlier selection is still loading the rules
        Log::WarningFormat("[PatternSelector:{0}] CurrentPlayer is null", AdResultType->name);
        return GetFallbackForMissingPatternEntry(context, "Default");
    }
    const PatternEntry step = player->CurrentStep();
    const Provider candidate = ProviderFor(step, context);
    if (!candidate)
        return GetFallbackForMissingPatternEntry(
            context,
            Format("Pattern entry {0} has no available provider ({1} pattern)", step, isPayer ? "payer" : "default"));
    LogChoice(isPayer ? "Candidate picked via Paying user pattern" : "Candidate picked via standard pattern",
              candidate);
    context.Reason = isPayer ? SelectionReason::PayerPatternFill : SelectionReason::PatternFill;
    return candidate;
}

Provider PatternSelector::GetFallbackForMissingPatternEntry(SelectionContext& context, const std::string& text) const {
    context.Reason = SelectionReason::MisconfigurationFill;
    LogChoice(text + ", falling back to available provider", context.mediation);
    return context.mediation;
}

// A failed show leaves the pattern where it is. A successful one advances it and counts the
// impression even if the provider type turns out to be null, as that check comes afterwards.
void PatternSelector::OnFinished(const IAdResult& result) {
    if (!result.WasSuccess || !parameters) return;
    if (const auto player = parameters->CurrentPlayer()) player->AdvanceStep();
    parameters->OnSuccessfulImpression();

    constexpr const char *className = "PatternSelector", *step = "OnFinished";
    if (!result.ProviderType) return Log::ErrorFormat("[{0}:{1}] Result provider type was null", className, step);
    Log::InfoFormat("[{0}:{1}] Received finished with  {2}", className, step, result.ProviderType->name);
    if (result.ProviderType->Is<ICrossPromoProvider>())
        ReportMissedImpression();
    else
        firstNonCpFired = true;
}

void PatternSelector::ReportMissedImpression() {
    const auto* crossPromo = dynamic_cast<const ICrossPromoProvider*>(lastSelectedProvider.get());
    // The provider selected last must be a cross-promotion; if a newer selection has chosen
    // another kind, the report is left in place.
    if (!crossPromo || !missedMediationReport) return;
    // Emptied before anything is sent, so one report goes out at most once. An offline fill uses
    // it up too, without sending.
    const MissedImpressionReport report = *std::exchange(missedMediationReport, std::nullopt);
    if (report.wasOfflineFillCp)
        return LogChoice("Not reporting missing impression as it happened in OfflineFill mode", nullptr);
    LogChoice(Format("Reporting missed mediation CrossPromo Impression detected, was lastCrossPromo.offline={0} "
                     "missedMediationReport.wasOfflineFillCp={1}",
                     crossPromo->IsOfflineFill(), report.wasOfflineFillCp),
              nullptr);
    parameters->ReportSelectedProvider(report);
}

// Units of other result types take the routes in ResolveEcpm and EnsureProviderReadyOrUseFallback
// that are limited by TimeoutMs.
bool PatternSelector::UsesExtendedPrepareTimeoutSelection() const {
    return Serves<IRewardedAdResult>() || Serves<IInterstitialAdResult>();
}

// For log lines only: a ready mediation gives "Mediation (IsReady=true) ", an unready one shows
// the name of its state instead.
static std::string DescribeProvider(const Provider& provider) {
    if (!provider) return "";
    const PatternEntry kind = KindOf(provider);
    return Format("{0} ({1}) ",
                  kind == PatternEntry::CrossPromotion ? "Cross-Promotion, "
                  : kind == PatternEntry::Bidding      ? "OpenRTB "
                                                       : "Mediation ",
                  provider->IsReady() ? "IsReady=true" : engine::NameOf(provider->State()));
}

void PatternSelector::LogChoice(const std::string& message, const Provider& provider) const {
    Log::InfoFormat("{0} {1} {2} after {3} ", LogPrefix(), message, DescribeProvider(provider),
                    timeTracker.ElapsedMs());
}

std::string PatternSelector::DescribeReadiness(const SelectionContext& context) {
    return Format(
        "statuses are mediationProvider.IsReady={0} biddingProvider.IsReady={1} crossPromoProvider.IsReady={2}",
        Readiness(context.mediation), Readiness(context.bidding), Readiness(context.crossPromo));
}

DESCRIBE(PatternSelector, PatternSelectorBase) {}

}  // namespace Quorvane::Advertisements::Selectors
