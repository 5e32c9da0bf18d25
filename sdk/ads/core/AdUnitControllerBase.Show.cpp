/*
 * Takes a show request from the first call to the provider's Show(), with a limit on the time
 * spent looking for a provider. Show() starts ShowAsync(), which sets isShowPending, lets
 * PrepareShow() find a provider and then calls ShowInternal(). A preparation already running is
 * waited for first; if that leaves no ready provider, an immediate selection follows. Failures and
 * timeouts end in HandleShowFailed(), which clears the flags and sees to the result. A unit
 * stopped during the selection ends the show quietly.
 */
#include "sdk/ads/core/AdUnitControllerBase.h"
#include "engine/core/Loop.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/core/AdvertisementsService.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using engine::CancelToken;
using engine::Delay;
using engine::Ref;
using engine::Task;
using engine::WhenAny;

/// Showing an ad. Every show that was accepted ends with a result.
namespace Quorvane::Advertisements {

void AdUnitControllerBase::ShowWithCallback(std::function<void(IAdResult&)> resultCallback,
                                            const std::string& placement, const std::string& customData) {
    Log::InfoFormat("[Advertisements:{0}] Received Show with callback", GetType().name);
    // Subscribing comes first because the show may fail within the call below, and EmitFinished()
    // calls just the callbacks it finds then.
    finishedCallback.Subscribe(std::move(resultCallback));
    Show(placement, customData);
}

void AdUnitControllerBase::IgnoreShow(const char* step) {
    Log::InfoFormat("[Advertisements:{0}:{1}] {1} was called while showing or pending, ignoring (count={2}).",
                    GetType().name, step, ++showIgnoredCount);
}

void AdUnitControllerBase::Show(const std::string& placement, const std::string& customData) {
    if (IsShowingOrPending()) return IgnoreShow("Show");
    // Stored below the check, because ShowInternal() reads the custom data after the waits and a
    // show ignored there must not change it.
    currentPlacement = placement;
    currentCustomData = customData;
    if (!showTask.IsDone())
        return Log::Error("[Advertisements] Show called while another Show was running. This error can be ignored.");
    const Task<> task = ShowAsync(placement);
    showTask = task;
    task.WhenEnded([task] {
        try {
            task.Result();
        } catch (const std::exception& error) {
            Log::ErrorFormat("[Advertisements] Exception when calling Show {0}", error.what());
        }
    });
}

Task<> AdUnitControllerBase::ShowAsync(std::string placement) {
    const Ref self(this);
    const std::string name = GetType().name;
    if (IsShowingOrPending()) {
        IgnoreShow("ShowAsync");
        co_return;
    }
    // Set before the first wait, so that a second Show() or a Prepare() is refused while this one
    // looks for a provider.
    isShowPending = true;
    // Stays true when PrepareShow() throws: ShowInternal() then runs with whatever provider is
    // current, or reports that there is none, and the show still gets its result.
    bool goesOn = true;
    try {
        goesOn = co_await PrepareShow(placement);
    } catch (const std::exception& error) {
        Log::ErrorFormat("[Advertisements:{0}:Show]: Exception while preparing {1}.", name, error.what());
    }
    if (self && goesOn) ShowInternal(placement);
}

static int ShowPrepareTimeout() {
    // At least 1 ms, also when the setting is 0 or negative.
    return std::max(1, AdvertisementsExtensions::ConfigNode()->timeoutShowPrepareAfterMs);
}

/// Finds a provider within the time that a show may wait. False when the show has ended meanwhile.
Task<bool> AdUnitControllerBase::PrepareShow(std::string placement) {
    const Ref self(this);
    // Both waits have the full limit: with a setting of 3000 ms a show can take about 6000 ms
    // before it fails.
    co_await WaitForPendingPrepareBeforeImmediateShow();
    if (!self) co_return false;
    if (currentProvider && currentProvider->IsReady()) co_return true;

    const int timeout = ShowPrepareTimeout();
    const Task<> task = PrepareInternal(placement, true);
    prepareTask = task;
    // Read after PrepareInternal(), which cancels the old source and makes a new one; the old
    // token would end the delay at once.
    const CancelToken token = cancelTokenSource ? cancelTokenSource->Token() : CancelToken();
    co_await WhenAny(task, Delay(timeout, token));
    if (!self) co_return false;
    if (IsPrepareCancelled()) {  // the unit was stopped: nobody waits for a result
        isShowPending = false;
        co_return false;
    }
    if (task.IsDone()) {
        task.Result();
        co_return true;
    }
    Log::InfoFormat("[Advertisements:{0}:ShowAsync] Immediate prepare timed out after {1}ms.", GetType().name, timeout);
    // The token is cancelled first so that a late provider counts as stale. With the current
    // provider cleared, HandleShowFailed() builds a fresh failed result instead of writing into
    // that provider's.
    GiveUpPreparing();
    SetCurrentProvider(nullptr);
    HandleShowFailed(engine::Format("Show prepare timed out after {0}ms", timeout));
    co_return false;
}

Task<> AdUnitControllerBase::WaitForPendingPrepareBeforeImmediateShow() {
    const Task<> pending = prepareTask;
    if (pending.IsDone()) co_return;
    const Ref self(this);
    Log::InfoFormat("[Advertisements:{0}:ShowAsync] Waiting for pending prepare before immediate show.",
                    GetType().name);
    const int timeout = ShowPrepareTimeout();
    co_await WhenAny(pending, Delay(timeout));
    if (!self) co_return;
    if (pending.IsDone()) {
        pending.Result();
        co_return;
    }
    Log::InfoFormat(
        "[Advertisements:{0}:ShowAsync] Pending prepare timed out after {1}ms; switching to immediate show "
        "selection.",
        GetType().name, timeout);
    GiveUpPreparing();
}

void AdUnitControllerBase::ShowInternal(const std::string& placement) {
    const std::string name = GetType().name;
    // A reference of its own, since a provider that finishes during Show() makes HandleFinish()
    // clear currentProvider.
    const std::shared_ptr<IAdUnitProvider> provider = currentProvider;
    if (!provider) {
        Log::InfoFormat(
            "[Advertisements:ShowInternal:{0}] Current provider is null (returned from selector {1}), "
            "cannot show.",
            name, ClassName(currentSelector));
        return HandleShowFailed("No provider available");
    }
    try {
        if (provider->IsReady())
            Log::InfoFormat("[Advertisements:{0}:ShowInternal] Calling Show() using provider '{1}'.", name,
                            ClassName(provider));
        else
            Log::InfoFormat(
                "[Advertisements:{0}:ShowInternal] Warning: Calling Show() when provider '{1}' is not "
                "ready. Please check .IsReady or use Prepare callback before calling Show().",
                name, ClassName(provider));
        ListenTo(provider);  // a preparation that was given up has let go of it
        // Set before WillShow, so that a listener's Show() or Prepare() is refused and a Ready
        // from the provider is held back until the ad ends.
        isCurrentlyShowing = true;
        WillShow.Raise();
        ShowProvider(provider.get(), placement, currentCustomData);
    } catch (const std::exception& error) {
        Log::ErrorFormat("[Advertisements:{0}:ShowInternal] Exception while showing {1}.", name, error.what());
        HandleShowFailed(std::string("Exception while showing: ").append(error.what()));
    }
}

void AdUnitControllerBase::ShowProvider(IAdUnitProvider* provider, const std::string& placement,
                                        const std::string& customData) {
    if (provider) provider->Show(placement, customData);
}

void AdUnitControllerBase::RaiseFullscreenAdShown() {
    // Without a running loop the service isn't even looked up and the event is dropped.
    auto* service = engine::Loop::IsRunning() ? Core::GetService<AdvertisementsService>() : nullptr;
    if (service) service->RaiseEvent<Events::FullscreenAdShownEvent>();
}

void AdUnitControllerBase::RaiseFullscreenAdHidden(IAdResult&) {
    auto* service = engine::Loop::IsRunning() ? Core::GetService<AdvertisementsService>() : nullptr;
    if (service) service->RaiseEvent<Events::FullscreenAdHiddenEvent>();
}

}  // namespace Quorvane::Advertisements
