/*
 * Chooses a provider for the unit and waits until it can show, starting over after a delay when
 * that fails. Prepare() refuses overlapping requests, then PrepareInternal() replaces the cancel
 * source, lets SelectProviderWithReadiness() try the candidates one by one and hands the outcome
 * to SettleOn(). The token made for a run tells it whether it still counts: a newer run, a stopped
 * unit or a show that gave up cancels it. Outcomes go through StateChangedHandler(), which answers
 * the waiting callbacks and may plan a DelayedPrepareCall().
 */
#include "sdk/ads/core/AdUnitControllerBase.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/foundation/core/TimeTracker.h"
#include "sdk/foundation/logging/Log.h"

using engine::CancelToken;
using engine::Ref;
using engine::Task;

/// Getting an ad ready, again after each failure.
namespace Quorvane::Advertisements {

using Provider = std::shared_ptr<IAdUnitProvider>;

void AdUnitControllerBase::Prepare(std::function<void(bool)> prepareCallback, const std::string& placement) {
    // The callback joins the list before anything is checked, so SendPrepareCallback(true) reaches
    // it at once when the current provider is ready. If Prepare(placement) turns the request down,
    // it stays in the list and gets the next outcome.
    prepareResultCallback.Subscribe(std::move(prepareCallback));
    if (currentProvider && currentProvider->IsReady())
        SendPrepareCallback(true);
    else
        Prepare(placement);
}

void AdUnitControllerBase::Prepare(const std::string& placement) {
    if (IsShowingOrPending())
        return Log::InfoFormat(
            "[Advertisements:{0}:Prepare] Prepare was called while showing or pending, is not allowed", GetType().name);
    currentPlacement = placement;
    // The placement is already stored at this point, so a retry after the running preparation
    // fails asks for the newest one.
    if (!prepareTask.IsDone())
        return Log::InfoFormat("[Advertisements:{0}:Prepare] Prepare() was already running, doing nothing",
                               GetType().name);
    StartPreparing(placement);
}

void AdUnitControllerBase::StartPreparing(const std::string& placement) {
    const Task<> task = PrepareInternal(placement, false);
    prepareTask = task;
    // Nobody awaits this task, so its exception would go unnoticed without Result(), which throws
    // it again here. The name is copied because the unit may be gone by then.
    task.WhenEnded([task, name = GetType().name] {
        try {
            task.Result();
        } catch (const std::exception& error) {
            Log::ErrorFormat("[Advertisements:{0}]: Exception while preparing:{1}.", name, error.what());
        }
    });
}

Task<> AdUnitControllerBase::PrepareInternal(std::string placement, bool immediate) {
    const Ref self(this);
    const std::string name = GetType().name;
    // An immediate run belongs to the show that set isShowPending itself, so only an ad on screen
    // stops it.
    if (IsOnScreen() || (isShowPending && !immediate)) {
        Log::InfoFormat(
            "[Advertisements:{0}:PrepareInternal] PrepareInternal called while ad is showing or pending, "
            "skipping provider switch (provider={1}).",
            name, ClassName(currentProvider));
        co_return;
    }
    if (providers.empty()) {
        Log::InfoFormat("[Advertisements:{0}:PrepareInternal] No providers were found.", name);
        StateChangedHandler(AdState::PrepareFailed);
        co_return;
    }
    const Utility::TimeTracker elapsed;
    currentPlacement = placement;
    // Cancel first, replace second: the older run keeps its cancelled token and drops its result,
    // while IsPrepareCancelled() turns false again for this one.
    CancelPreparing();
    const CancelToken token = cancelTokenSource.emplace().Token();
    const AdState state = State();
    if (!immediate && (state == AdState::PreInitialization || state == AdState::Finished || state == AdState::Default))
        StateChangedHandler(AdState::Preparing);

    const Provider provider = co_await SelectProviderWithReadiness(placement, immediate, token);
    // The unit can be destroyed during the wait, so its members are off limits until self has been
    // checked.
    if (!self) co_return;
    if (token.IsCancelled())
        Log::InfoFormat("[Advertisements:{0}:PrepareInternal] Ignoring stale prepare result from provider {1}.", name,
                        ClassName(provider));
    else
        SettleOn(provider, immediate, elapsed.ElapsedMs());
}

void AdUnitControllerBase::SettleOn(const Provider& provider, bool immediate, const std::string& elapsed) {
    SetCurrentProvider(provider);
    if (!provider) {
        Log::InfoFormat("[Advertisements:{0}:PrepareInternal] Selector {1} returned null after {2}.", GetType().name,
                        ClassName(currentSelector), elapsed);
        return StateChangedHandler(AdState::PrepareFailed);
    }
    if (immediate) return;  // the show goes on with it
    if (provider->IsReady()) return StateChangedHandler(AdState::Ready);
    Log::InfoFormat("[Advertisements:{0}:PrepareInternal Provider {1} failed to get ready after {2}.", GetType().name,
                    ClassName(provider), elapsed);
    if (provider->State() != AdState::PrepareFailed) StateChangedHandler(AdState::PrepareFailed);
}

// Given providers A and B and a selector that picks A first, an A that doesn't get ready is erased
// and the selector is asked again with B alone; null comes back when no candidate is left. The
// loop counts on the selector answering with one of the candidates, since only erasing shortens
// the list.
Task<Provider> AdUnitControllerBase::SelectProviderWithReadiness(std::string placement, bool immediate,
                                                                 CancelToken token) {
    const Ref self(this);
    const std::string name = GetType().name;
    const std::shared_ptr<ISelector> selector = currentSelector;
    AdUnitProviders candidates = providers;
    while (selector && !candidates.empty() && !token.IsCancelled()) {
        Provider provider;
        try {
            provider = co_await selector->SelectProvider(candidates, placement, immediate, token);
        } catch (const std::exception& error) {
            Log::ErrorFormat("[Advertisements:{0}] SelectProvider on {1} threw an exception {2}", name,
                             ClassName(selector), error.what());
        }
        if (!self || !provider || token.IsCancelled()) break;

        ListenTo(provider);
        const bool isReady = co_await EnsureProviderReady(provider, placement, token);
        if (isReady) co_return provider;
        if (!self || token.IsCancelled()) break;  // the unit may listen to another one by now
        ListenTo(nullptr);
        std::erase(candidates, provider);
    }
    co_return nullptr;
}

Task<bool> AdUnitControllerBase::EnsureProviderReady(Provider provider, std::string placement, CancelToken token) {
    return AdvertisementsExtensions::PrepareOrTimeout(std::move(provider), std::move(placement), std::move(token));
}

void AdUnitControllerBase::ListenTo(const Provider& provider) {
    if (provider == heardProvider) return;
    const auto log = [this](const char* step, const char* change) {
        if (DebugProviderStateChanges())
            Log::InfoFormat("[Advertisements:{0}:{1}] {2} provider {3} hash={4} subscribers={5}", GetType().name, step,
                            change, ClassName(heardProvider), HashOf(heardProvider),
                            heardProvider->StateChanged.SubscriberCount());
    };
    if (heardProvider) {
        log("PrepareInternal", "Detaching StateChanged from");
        heardProvider->StateChanged.Unsubscribe(this, &AdUnitControllerBase::StateChangedHandler);
    }
    heardProvider = provider;
    if (heardProvider) {
        heardProvider->StateChanged.Subscribe(this, &AdUnitControllerBase::StateChangedHandler);
        log("SelectProviderWithReadiness", "Attached StateChanged to");
    }
}

void AdUnitControllerBase::CancelPreparing() {
    // The cancelled source stays in place: IsPrepareCancelled() reads it to hold back retries
    // until a new preparation replaces it.
    if (cancelTokenSource) cancelTokenSource->Cancel();
    // An ad on screen keeps its subscription, as its Finished state must still reach
    // HandleFinish().
    if (!isCurrentlyShowing) ListenTo(nullptr);
}

/// For a show that can't wait any longer. Unlike a stopped unit, this one goes on afterwards.
void AdUnitControllerBase::GiveUpPreparing() {
    CancelPreparing();
    cancelTokenSource.emplace();
}

Task<> AdUnitControllerBase::DelayedPrepareCall(std::string placement) {
    const Ref self(this);
    const int number = ++lastRetry;
    // A preparation that starts meanwhile cancels this token, so the planned retry lapses.
    const CancelToken token = cancelTokenSource ? cancelTokenSource->Token() : CancelToken();
    const bool isPassed = co_await engine::Delay(retryDelayInterval, token);
    // One failed preparation may ask for several retries: only the last goes on.
    if (!isPassed || !self || number != lastRetry) co_return;

    const int delay = retryDelayInterval;
    // The wait doubles while the result stays within 240000 ms: 1000, 2000, 4000 and so on to
    // 128000, where it stays because 256000 is too long. HandleReady() sets it back to 1000.
    if (2 * delay <= LongestRetryDelay) {
        retryDelayInterval = 2 * delay;
        Log::InfoFormat("[Advertisements:{0}] Retrying prepare after {1} ms, increasing time to {2}", GetType().name,
                        delay, retryDelayInterval);
    } else {
        Log::InfoFormat("[Advertisements:{0}] Retrying prepare after {1} ms.", GetType().name, delay);
    }
    PrepareAgain(placement);
}

}  // namespace Quorvane::Advertisements
