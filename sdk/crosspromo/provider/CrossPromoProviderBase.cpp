/*
 * Lets the advertisements use one ad unit of the cross-promotion service. Prepare takes an ad at
 * once or starts a task that polls until there is one, while Show fetches an ad anew each time.
 * The ad's events come back through relays on the main thread, where the handlers fill the result
 * and then move the state on. The current ad, its relays and the placement are shared by all these
 * steps, so each new fetch replaces the ad together with its relays.
 */
#include "sdk/crosspromo/provider/CrossPromoProviderBase.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using engine::Ref;
using engine::Task;
using Quorvane::CrossPromo::CrossPromoService;

namespace Quorvane::Advertisements::CrossPromoProvider {

static constexpr int coreRetryDelay = 20, retryDelay = 500;  // milliseconds

// Made on first use with the placement of that moment. Show clears it, so the handlers of one show
// write into the same result and the next show gets another.
std::shared_ptr<IAdResult> CrossPromoProviderBase::CurrentResult() {
    if (!currentResult) {
        Log::InfoFormat("[{0}] Creating result", LogPrefix());
        currentResult = CreateResult(currentPlacement);
    }
    return currentResult;
}

bool CrossPromoProviderBase::IsReady() {
    auto* service = Core::GetService<CrossPromoService>();
    if (!service) {
        Log::Error("[Advertisements:CrossPromoProvider] No Cross-Promotion service found.");
        return false;
    }
    return currentPlacement.empty() ? service->IsAdAvailable(AdUnit())
                                    : service->IsAdAvailable(AdUnit(), currentPlacement);
}

void CrossPromoProviderBase::Prepare(const std::string& placement) {
    auto* service = Core::GetService<CrossPromoService>();
    if (!service) return Log::ErrorFormat("[{0}:Prepare] No cross promo service sound, aborting", LogPrefix());
    service->PrepareQueues();
    // Later calls leave the state alone here; it changes when an ad is fetched or the wait begins.
    if (State() == AdState::PreInitialization) SetState(AdState::Preparing);

    Log::InfoFormat("[{0}:Prepare] placement : {1}", LogPrefix(), placement);
    if (!currentPlacement.empty() && currentPlacement != placement)
        Log::InfoFormat("[{0}:{1}] CrossPromo Placement changed", LogPrefix(), "Prepare");
    currentPlacement = placement;

    // An ad reported as available may still not be handed out, which ends in PrepareFailed.
    if (IsReady()) return SetState(GetAndSubscribeAd() ? AdState::Ready : AdState::PrepareFailed);
    WatchForShutdown();
    // A running wait reads currentPlacement at every pass, so it goes on with the new placement
    // and needs no second task.
    if (waitTask.IsDone())
        StartWaitTask();
    else
        Log::InfoFormat("[{0}:{0}:Prepare] Wait for Ad task was not null (still waiting).", LogPrefix());
}

void CrossPromoProviderBase::WatchForShutdown() {
    // The token also marks that the subscriptions are made, so repeated calls add none. It must
    // exist before StartWaitTask, since the wait reads it, and once it is cancelled later waits
    // end without an ad.
    if (token) return;
    token.emplace();
    Core::Deinitialized.Subscribe(this, &CrossPromoProviderBase::CancelWait);
    if (auto* host = Core::HostComponent())
        host->ApplicationQuit().Subscribe(this, &CrossPromoProviderBase::CancelWait);
}

void CrossPromoProviderBase::StartWaitTask() {
    Log::InfoFormat("[{0}:{0}:StartWaitTask] Starting task.", LogPrefix());
    const Task<> task = WaitForAdReady();
    waitTask = task;
    // Reading the result rethrows what the task threw, so that it reaches the log. The name is
    // copied because the provider may be gone by then.
    task.WhenEnded([task, name = LogPrefix()] {
        try {
            task.Result();
        } catch (const std::exception& error) {
            Log::ErrorFormat("[{0}:{1}] exception: {2}", name, "StartWaitTask", error.what());
        }
    });
}

Task<> CrossPromoProviderBase::WaitForAdReady() {
    // Tells after each delay whether the provider still exists. No member may be touched after a
    // co_await before this is checked, which is why the cancel token is a local copy too.
    const Ref self(this);
    const engine::CancelToken cancelled = token->Token();
    while (!Core::IsInitialized()) {
        const bool isPassed = co_await engine::Delay(coreRetryDelay, cancelled);
        if (!self || !isPassed) co_return;
    }
    Log::InfoFormat("[{0}:{1}] Starting wait for ad, state is {2}, isReady={3}", LogPrefix(), "WaitForAdReady", State(),
                    IsReady());
    SetState(AdState::Preparing);
    for (int pass = 0; !cancelled.IsCancelled() && !IsReady(); ++pass) {
        // Logs at two passes only, after about 500 and 1500 milliseconds, so that a long wait does
        // not fill the log.
        if (pass == 1 || pass == 3) Log::InfoFormat("[{0}:WaitForAdReady] Waiting for ad.", LogPrefix());
        co_await engine::Delay(retryDelay, cancelled);
        if (!self) co_return;
    }
    if (cancelled.IsCancelled()) co_return;
    // Fetching again would clear the relays of the ad in use, and its later events, such as
    // Hidden, would no longer arrive.
    if (currentAd && State() != AdState::Preparing) {  // prepared again or shown meanwhile
        Log::InfoFormat("[{0}:WaitForAdReady] Ad already set, skipping subscription refresh.", LogPrefix());
        co_return;
    }
    if (!GetAndSubscribeAd()) {
        SetState(AdState::PrepareFailed);
        co_return;
    }
    Log::InfoFormat("[{0}:{1}] WaitForAdReady completed, ad is ready. isReady= {2}", LogPrefix(), LogPrefix(),
                    IsReady());
    SetState(AdState::Ready);
}

/// Passes one event of an ad, raised on any thread, on to the provider on the main thread for as long as it is kept.
struct CrossPromoProviderBase::Relay : std::enable_shared_from_this<Relay> {
    Ref<CrossPromoProviderBase> provider;
    void (CrossPromoProviderBase::*handler)();

    Relay(CrossPromoProviderBase* provider, void (CrossPromoProviderBase::*handler)())
        : provider(provider), handler(handler) {}

    void Pass() {
        // The queued call holds the relay weakly, so clearing the relays also discards events that
        // are still on their way to the main thread. The lock keeps the relay alive while its
        // handler runs, even when that handler clears the relays.
        Utility::ThreadUtility::ExecuteOnMainThread([weak = weak_from_this()] {
            const auto relay = weak.lock();
            if (relay && relay->provider) (*relay->provider.*relay->handler)();
        });
    }
};

void CrossPromoProviderBase::Subscribe(engine::Event<>& event, void (CrossPromoProviderBase::*handler)()) {
    event.Subscribe(relays.emplace_back(std::make_shared<Relay>(this, handler)), &Relay::Pass);
}

bool CrossPromoProviderBase::GetAndSubscribeAd() {
    // Cuts off the former ad first, also when no new one comes, so that its late events are not
    // taken for those of the next.
    relays.clear();
    auto* service = Core::GetService<CrossPromoService>();
    currentAd = service ? service->GetAd(AdUnit(), currentPlacement) : nullptr;
    Log::InfoFormat("[{0}] Getting and subscribing ad. New ad exists ? {1}", LogPrefix(), currentAd != nullptr);
    if (!currentAd) return false;
    Subscribe(currentAd->Shown, &CrossPromoProviderBase::OnAdShownHandler);
    Subscribe(currentAd->ShowFailed, &CrossPromoProviderBase::OnFailedToShowHandler);
    Subscribe(currentAd->Clicked, &CrossPromoProviderBase::OnClickedHandler);
    Subscribe(currentAd->Hidden, &CrossPromoProviderBase::OnHiddenHandler);
    return true;
}

void CrossPromoProviderBase::Show(const std::string& placement, const std::string&) {
    if (!currentPlacement.empty() && currentPlacement != placement)
        Log::InfoFormat("[{0}:{1}] CrossPromo Placement changed : was {2} new {3}", LogPrefix(), "Show",
                        currentPlacement, placement);
    currentPlacement = placement;
    Log::InfoFormat("[{0}:{1}] CrossPromo showing ad", LogPrefix(), "Show");
    // Must be cleared before the first event of the new show, or that show would write into the
    // result of the last one.
    currentResult = nullptr;
    if (!GetAndSubscribeAd()) {
        Log::ErrorFormat("[{0}:{0}:Show] No ad to show", LogPrefix());
        return SetState(AdState::ShowFailed);
    }
    // Holds the ad through the calls below, even if a handler or a listener of the state resets
    // currentAd meanwhile.
    const std::shared_ptr<CrossPromo::IAd> ad = currentAd;
    SetState(AdState::WillShow);
    for (const auto& [key, value] : trackingParams) ad->AddTrackingParam(key, value);
    // The parameters go with one show. When there was no ad, the return above has kept them for
    // the next try.
    trackingParams.Clear();
    ad->Show();
}

void CrossPromoProviderBase::OnAdShownHandler() {
    CurrentResult()->WasSuccess = true;
    Log::InfoFormat("[{0}:{0}:OnAdShownHandler] ", LogPrefix());
    SetState(AdState::Showing);
}

void CrossPromoProviderBase::OnClickedHandler() {
    CurrentResult()->WasClicked = true;
    SetState(AdState::Clicked);
}

void CrossPromoProviderBase::OnHiddenHandler() {
    CurrentResult()->WasSuccess = true;
    // Relays and ad are let go before the state changes, so whoever prepares anew on Finished does
    // not lose the new ad to this cleanup.
    relays.clear();
    currentAd = nullptr;
    SetState(AdState::Finished);
}

void CrossPromoProviderBase::OnFailedToShowHandler() {
    Log::InfoFormat("[{0}:{0}:OnFailedToShowHandler] ", LogPrefix());
    CurrentResult()->WasSuccess = false;
    CurrentResult()->ErrorDescription = "[" + LogPrefix() + "] Failed to show Ad";
    relays.clear();
    currentAd = nullptr;
    SetState(AdState::ShowFailed);
    // Dropped only after the state change, so that listeners to ShowFailed can still read the
    // error.
    currentResult = nullptr;
}

bool CrossPromoProviderBase::IsOfflineFill() const {
    // With no ad in hand the answer rests on the connection: it is yes when the network is out of
    // reach and the service exists. With an ad it rests on the placement the ad came from,
    // whatever the connection is now. For MoreGames it is no in both cases.
    if (!currentAd) {  // asked before the show: the next ad will come from that queue
        return AdUnit() != CrossPromo::AdUnit::MoreGames && Core::GetService<CrossPromoService>() &&
               CrossPromo::NetworkHandler::IsNetworkNotReachable();
    }
    if (AdUnit() != CrossPromo::AdUnit::MoreGames)
        return currentAd->DisplayedAdInfo()->PlacementIdentifier() == OfflineFillIdentifier;
    Log::InfoFormat("[{0}:{1}] CrossPromo trying to check offlineFill for invalid ad type {2} currentPlacement= {3}",
                    LogPrefix(), "IsOfflineFill", ClassName(currentAd), currentPlacement);
    return false;
}

DESCRIBE(CrossPromoProviderBase, StateEventBase, ICrossPromoProvider) {}

}  // namespace Quorvane::Advertisements::CrossPromoProvider
