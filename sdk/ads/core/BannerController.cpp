/*
 * Keeps a banner on the screen by running a loop that picks a provider, gets it ready, shows it,
 * hides the others and waits before it picks again. ShowInternal starts the loop with a new cancel
 * source in cts; Hide, Destroy, the end of the core and the destructor cancel it. A full-screen ad
 * hides the banner, and wasBannerShown remembers whether to bring it back afterwards. Since the
 * controller may be gone after a wait, the coroutines look at their token before they touch a
 * member again.
 */
#include "sdk/ads/core/BannerController.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/ads/core/ProviderCapabilities.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/logging/Log.h"

using engine::CancelToken;
using engine::Task;
using Quorvane::Advertisements::Configuration::AdvertisementsConfigNode;

namespace Quorvane::Advertisements::Banners {

using Provider = std::shared_ptr<IAdUnitProvider>;

static constexpr const char* LogPreamble = "[Advertisements:BannerController]";

BannerController::BannerController() {
    const auto config = AdvertisementsExtensions::ConfigNode();
    // A setting of 0 or less means the default; taken as it is, 0 would leave no pause between two
    // turns of the loop.
    refreshTime = config->bannerRefreshTimeMs > 0 ? config->bannerRefreshTimeMs
                                                  : AdvertisementsConfigNode::DefaultBannerRefreshTimeMs;
    destroyBannersOnFocusLost = config->destroyBannersOnFocusLost;
    if (Core::IsInitialized())
        OnCoreReady();
    else
        Core::InitializationSucceeded.Subscribe(this, &BannerController::OnCoreReady);
    Core::Deinitialized.Subscribe(this, &BannerController::OnCoreStopped);
}

BannerController::~BannerController() {
    CancelSwapTimer();
}

void BannerController::OnCoreReady() {
    auto* host = Core::HostComponent();
    if (!host) return;
    host->ApplicationQuit().Subscribe(this, &BannerController::OnCoreStopped);
    // The setting is looked at only here, so OnApplicationFocus can rely on it being on.
    if (destroyBannersOnFocusLost) host->ApplicationFocus().Subscribe(this, &BannerController::OnApplicationFocus);
}

void BannerController::OnCoreStopped() {
    ClearShowGuardState();
    CancelSwapTimer();
}

void BannerController::OnApplicationFocus(bool isFocused) {
    if (!isFocused) return Hide();
    // Goes by the state and not by wasBannerShown, which the Hide at the loss of focus clears
    // unless a full-screen ad is up.
    if (State() != AdState::Showing && State() != AdState::Hidden) return;
    Log::InfoFormat("{0} Showing banner again", LogPreamble);
    ShowInternal(currentPlacement);
}

std::shared_ptr<IAdResult> BannerController::GetDefaultResult() const {
    return std::make_shared<BannerAdResult>(currentPlacement);
}

Task<> BannerController::ShowAsync(std::string placement) {
    // Returns once the loop is started and does not wait for the banner; the provider's states
    // tell the outcome.
    isShowPending = true;
    if (!prepareTask.IsDone())
        Log::InfoFormat("[Advertisements:{0}:ShowAsync] Cancelling pending prepare before immediate show.",
                        GetType().name);
    CancelPreparing();
    ShowInternal(placement);
    co_return;
}

void BannerController::ShowInternal(const std::string& placement) {
    // Set before the check, so that a show asked for during a full-screen ad is made up for when
    // that ad has gone.
    wasBannerShown = true;
    if (isFullscrenAdShown) {
        Log::Info(
            "[Advertisements:BannerController:ShowInternal] Not showing banner because isFullscreenAdShown is true");
        return ClearShowGuardState();
    }
    // Only one loop may run: the old one is cancelled before emplace puts a new source into cts.
    CancelSwapTimer();
    isCurrentlyShowing = true;
    (void)SwapTimer(placement, cts.emplace().Token());
}

/// While the banner is shown, the timer sees to it. Before, nobody would show one that isn't ready.
void BannerController::PrepareAgain(const std::string& placement) {
    // With a loop running, Prepare only notes the placement, and the next try comes with the
    // loop's next turn.
    if (cts)
        Prepare(placement);
    else
        AdUnitControllerBase::Prepare(placement);
}

void BannerController::CancelSwapTimer() {
    // Does nothing without a loop. Emptying cts afterwards matters too, as PrepareAgain takes a
    // filled one for a running loop.
    if (cts) cts->Cancel();
    cts.reset();
}

/// The end of the controller cancels the token, too: nothing of it is touched afterwards.
Task<> BannerController::SwapTimer(std::string placement, CancelToken token) {
    while (!token.IsCancelled()) {
        Log::InfoFormat("{0} SwapTimer Calling ShowBannerAsync", LogPreamble);
        try {
            // An exception is logged and the loop goes on, so one failed turn does not end the
            // refreshing.
            co_await ShowBannerAsync(placement, token);
        } catch (const std::exception& error) {
            Log::ErrorFormat("{0} Exception while performing ShowInternal in SwapTimer: {1}", LogPreamble,
                             error.what());
        }
        // Must come before refreshTime is read, because the controller may have ended during the
        // show.
        if (token.IsCancelled()) break;
        Log::InfoFormat("{0} SwapTimer Starting delay of {1} ms", LogPreamble, refreshTime);
        // The pause starts when the turn is over: with 30000 ms and a turn that took 2000 ms, the
        // next choice begins 32000 ms after the last one.
        co_await engine::Delay(refreshTime, token);
    }
    Log::InfoFormat("{0} SwapTimer Swap timer cancelled", LogPreamble);
}

Task<> BannerController::ShowBannerAsync(std::string placement, CancelToken token) {
    // The local copy keeps the selector alive while its answer is awaited, even if currentSelector
    // changes.
    const std::shared_ptr<ISelector> selector = currentSelector;
    if (!selector) {
        Log::Info("[Advertisements:ShowBannerAsync] Current selector is nul ");
        co_return;
    }
    const Provider provider = co_await selector->SelectProvider(providers, placement, false, token);
    if (token.IsCancelled()) co_return;
    if (!provider) {
        Log::InfoFormat(
            "[Advertisements:ShowBannerAsync] Current provider is null (returned from selector {0}), cannot show.",
            ClassName(selector));
        co_return;
    }
    const bool isReady = co_await EnsureProviderReady(provider, placement, token);
    if (!isReady || token.IsCancelled()) co_return;

    Log::InfoFormat("[Advertisements:ShowBannerAsync] Selector {0} returned {1}, isReady = {2}", ClassName(selector),
                    ClassName(provider), isReady);
    // Before the show, so that the states raised during it already reach this controller.
    SwitchTo(provider);
    Log::InfoFormat("[Advertisements:ShowBannerAsync] Calling Show() using provider '{0}'.", ClassName(provider));
    try {
        ShowProvider(provider.get(), placement, currentCustomData);
        // Comes after the show: if that throws, this is skipped and the other providers are not
        // hidden.
        HideExcluding(provider.get());
    } catch (const std::exception& error) {
        Log::ErrorFormat("[Advertisements:{0}:ShowInternal] Exception while showing {1}.", GetType().name,
                         error.what());
    }
}

void BannerController::SwitchTo(const Provider& provider) {
    ListenTo(nullptr);  // else the events of the one prepared first would come twice
    // Needed even if the same provider is chosen again, else every refresh would add a
    // subscription and its events would come several times.
    if (const Provider previous = CurrentProvider())
        previous->StateChanged.Unsubscribe(this, &BannerController::HandleBannerProviderStateChanged);
    SetCurrentProvider(provider);
    provider->StateChanged.Subscribe(this, &BannerController::HandleBannerProviderStateChanged);
}

void BannerController::HandleBannerProviderStateChanged(AdState state) {
    switch (state) {
        case AdState::WillShow:
        case AdState::Showing:
        case AdState::ShowFailed:
        case AdState::Clicked:
        case AdState::Finished:
            return StateChangedHandler(state);
        // States of preparation and Hidden are not passed on from here.
        default:
            return;
    }
}

void BannerController::HandleFinish(std::shared_ptr<IAdResult> result) {
    // From here on the result is never null, which the selector and the event below rely on.
    if (!result) result = GetDefaultResult();
    if (const Provider provider = CurrentProvider()) {
        result->ProviderType = &engine::Types::Of(typeid(*provider));
        // Later states of this provider are ignored until SwitchTo subscribes again.
        provider->StateChanged.Unsubscribe(this, &BannerController::HandleBannerProviderStateChanged);
    }
    if (currentSelector) currentSelector->OnFinished(*result);
    EmitFinished(*result);
}

/// Asks a provider that can do it; its failure stays without consequences.
template <class Capability>
static void Ask(const Provider& provider, void (Capability::*action)(), const char* doing) {
    // Gives null for a missing provider as well as for one without the capability; both are
    // skipped.
    auto* able = dynamic_cast<Capability*>(provider.get());
    if (!able) return;
    try {
        (able->*action)();
    } catch (const std::exception& error) {
        Log::InfoFormat("[{0}] Exception while {1} {2}: {3}", LogPreamble, doing, ClassName(provider), error.what());
    }
}

void BannerController::HideExcluding(const IAdUnitProvider* toExclude) {
    for (const Provider& provider : providers)
        if (provider.get() != toExclude) Ask(provider, &IHideableAdProvider::Hide, "hiding");
}

void BannerController::Hide() {
    // During a full-screen ad the wish is kept, so FullscreenAdHiddenEvent can restore the banner.
    if (!isFullscrenAdShown) wasBannerShown = false;
    ClearShowGuardState();
    HideExcluding(nullptr);
    Ask(CurrentProvider(), &IHideableAdProvider::Hide, "hiding");  // a stopped unit has dropped its list
    CancelSwapTimer();
}

void BannerController::Destroy() {
    for (const Provider& provider : providers) Ask(provider, &IDestroyableAdProvider::Destroy, "destroying");
    ClearShowGuardState();
    CancelSwapTimer();
}

void BannerController::OnAdEvent(Events::FullscreenAdShownEvent) {
    // Set before Hide, which would otherwise clear wasBannerShown, and the banner would not come
    // back.
    isFullscrenAdShown = true;
    Hide();
}

void BannerController::OnAdEvent(Events::FullscreenAdHiddenEvent) {
    // Cleared first, because ShowInternal refuses to show while it is set.
    isFullscrenAdShown = false;
    if (wasBannerShown) ShowInternal(currentPlacement);
}

DESCRIBE(BannerController, AdUnitControllerBase) {
    MARK(AdResultTypeAttribute::For<IBannerAdResult>());
}

}  // namespace Quorvane::Advertisements::Banners
