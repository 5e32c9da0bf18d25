/*
 * Carries an ad of one kind from preparation to its end and records the outcome in a result
 * object. Initialize builds the AdUnitManager and has to come first, since preparing and showing
 * go through it. Prepare loads once the mediation runs, Show creates a fresh result and hands over
 * to the manager, and the reports of what happened to the ad come back through the On... methods.
 * Those that change the state fill the result first, so that whoever hears of the new state finds
 * the result complete.
 */
#include "sdk/ads/mediation/MediationProviderBase.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/mediation/MediationInitializer.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Advertisements::Mediation {

void MediationProviderBase::Initialize() {
    // Found through the mark in the concrete class's description, such as IBannerAdResult for the
    // banners, so a new kind of provider needs one too.
    const Type& adResultType = *AdResultTypeAttribute::Find(GetType());
    logPrefix = Format("[Mediation:{0}]", AdvertisementsExtensions::GetAdUnitName(adResultType));
    const auto node = Core::Config()->GetConfigNode<MediationConfigNode>(MediationConfigNode::ConfigKey);
    adUnitManager = std::make_unique<AdUnitManager>(this, adResultType, node->adUnitManagerConfiguration,
                                                    node->GetAdUnitIds(adResultType));
    if (node->startMediationOnInitialization)
        MediationInitializer::EnsureMediationIsInitialized(
            [prefix = logPrefix] { Log::InfoFormat("{0} Mediation initialized", prefix); });
}

void MediationProviderBase::Prepare(const std::string& placement) {
    Log::InfoFormat("{0} Prepare() called for placement: {1} (current state: {2})", logPrefix, placement, State());
    // Stored even when the rest is skipped, so that a later Show without a placement can use it.
    currentPlacement = placement;
    // In PreInitialization a ready ad doesn't stop the preparation, so the state still moves to
    // Preparing.
    if (IsReady() && State() != AdState::PreInitialization)
        return Log::InfoFormat("{0} Prepare skipped - already ready or preparing (IsReady: {1}, State: {2})", logPrefix,
                               true, State());
    SetState(AdState::Preparing);
    if (MediationInitializer::IsMediationInitialized()) return StartLoading();
    Log::InfoFormat("{0} Mediation not initialized, waiting for initialization", logPrefix);
    // The start may take long, so the callback holds a Ref and does nothing when the provider is
    // gone by then.
    MediationInitializer::EnsureMediationIsInitialized([self = Ref(this)] {
        if (self) self->StartLoading();
    });
}

void MediationProviderBase::StartLoading() {
    Log::InfoFormat("{0} StartLoading() called", logPrefix);
    SetState(AdState::Preparing);  // first: without identifiers the loading fails at once
    adUnitManager->LoadAll();
}

std::string MediationProviderBase::PlacementOrCached(const std::string& placement) const {
    if (!placement.empty()) return placement;
    Log::InfoFormat("{0} Using cached placement: {1}", logPrefix, currentPlacement);
    return currentPlacement;
}

void MediationProviderBase::Show(const std::string& placement, const std::string&) {
    Log::InfoFormat("{0} Show() called for placement: {1} (current state: {2})", logPrefix, placement, State());
    if (!IsReady()) {
        Log::InfoFormat("{0} Not ready, calling Prepare() first", logPrefix);
        // The loading isn't awaited: the manager is asked to show right after, with whatever it
        // has by then.
        Prepare(placement);
    }
    const std::string shown = PlacementOrCached(placement);
    // Created before the manager's Show, because the reports that follow write into it, and new
    // for each show so that no flag of the last ad remains.
    currentResult = CreateResult(shown);
    adUnitManager->Show(shown);
}

void MediationProviderBase::SetStateInternal(AdState state) {
    Log::InfoFormat("{0} SetStateInternal {1} (was {2})", logPrefix, state, State());
    SetState(state);
}

bool MediationProviderBase::HasResult(const char* remark) const {
    if (!currentResult) Log::ErrorFormat("{0} CurrentResult is null{1}", logPrefix, remark);
    return currentResult != nullptr;
}

void MediationProviderBase::SetAdInto(const MediatedAdInfo& info) {
    // Without a result the cast gives null as well, so nothing happens; the same goes for a result
    // that isn't an IMediationResult.
    if (auto* result = dynamic_cast<IMediationResult*>(currentResult.get())) result->AdInfo = info;
}

void MediationProviderBase::OnAdShown(const MediatedAdInfo& info) {
    Log::InfoFormat("{0} OnAdShown() - adInfo: {1}, revenue: {2}", logPrefix, info.adUnitId, info.revenue);
    if (HasResult(" (this should never happen)")) {
        currentResult->WasSuccess = true;
        Log::InfoFormat("{0} Set WasSuccess = true on result", logPrefix);
    }
    SetAdInto(info);
    // A repeated report doesn't set Showing a second time.
    if (State() == AdState::Showing) return;
    Log::InfoFormat("{0} Setting state to Showing", logPrefix);
    SetState(AdState::Showing);
}

void MediationProviderBase::OnAdShowFailed(const std::optional<MediatedAdInfo>& info,
                                           const std::optional<MediatedAdError>& error) {
    if (info && error)
        Log::ErrorFormat("{0} OnAdShowFailed() - adInfo: {1}, error code: {2}, description: {3}", logPrefix,
                         info->adUnitId, error->code, error->message);
    else
        Log::InfoFormat("{0} OnAdShowFailed() - error or adInfo is null", logPrefix);
    if (HasResult()) {
        currentResult->WasSuccess = false;
        // A missing error and an empty message both give the fallback, so a recorded failure has a
        // description.
        currentResult->ErrorDescription = error && !error->message.empty() ? error->message : "Unknown error";
        Log::InfoFormat("{0} Set WasSuccess = false and ErrorDescription on result", logPrefix);
    }
    // A failure can come without ad data, and then AdInfo keeps what it had.
    if (info) SetAdInto(*info);
    Log::InfoFormat("{0} Setting state to ShowFailed", logPrefix);
    SetState(AdState::ShowFailed);
}

void MediationProviderBase::OnAdClicked(const MediatedAdInfo& info) {
    Log::InfoFormat("{0} OnAdClicked() '{1}'", logPrefix, info.adUnitId);
    if (HasResult()) {
        currentResult->WasClicked = true;
        Log::InfoFormat("{0} Set WasClicked = true on result", logPrefix);
    }
    SetState(AdState::Clicked);
}

void MediationProviderBase::OnAdClosed(const MediatedAdInfo& info) {
    Log::InfoFormat("{0} OnAdClosed() '{1}', Setting state to Finished", logPrefix, info.adUnitId);
    SetAdInto(info);
    SetState(AdState::Finished);
}

void MediationProviderBase::OnAdRewarded(const MediatedAdInfo& info, const std::string& reward, int amount) {
    Log::InfoFormat("{0} OnAdRewarded() - adInfo: {1}, revenue: {2} reward {3}:{4}", logPrefix, info.adUnitId,
                    info.revenue, reward, amount);
    // The state stays as it is. The flag goes into the current result, so the reward may come
    // before or after the closing as long as no new show has begun.
    if (auto* result = dynamic_cast<IRewardedAdResult*>(currentResult.get())) result->WasRewarded = true;
}

DESCRIBE(MediationProviderBase, StateEventBase, IMediationProvider) {}

}  // namespace Quorvane::Advertisements::Mediation
