/*
 * Gives units and selectors access to the settings node, checks providers by class and waits for a
 * provider to prepare. `PrepareAsync` relies on `PrepareOrTimeout`, which starts the preparation
 * through `StartPreparing`. There a `PreparationWaiter` listening to the provider's states races a
 * timer, and the first to set the shared answer ends the wait. That answer only says whether
 * something happened in time; the result comes from asking the provider itself.
 */
#include "sdk/ads/core/AdvertisementsExtensions.h"

#include "engine/core/Clock.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/AdUnitNameAttribute.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/TimeTracker.h"
#include "sdk/foundation/logging/Log.h"

using engine::CancelToken;
using engine::Task;
using engine::Type;
using engine::Types;
using Quorvane::Advertisements::Configuration::AdvertisementsConfigNode;

namespace Quorvane::Advertisements {

// Weak, so this cache does not keep the node alive; once its owners let go, the next call fetches
// it again.
static engine::Static<std::weak_ptr<AdvertisementsConfigNode>> configNode;

std::shared_ptr<AdvertisementsConfigNode> AdvertisementsExtensions::ConfigNode() {
    auto node = configNode.lock();
    if (!node) {
        node = Core::Config()->GetConfigNode<AdvertisementsConfigNode>(AdvertisementsConfigNode::ConfigKey);
        configNode = node;
    }
    return node;
}

std::string AdvertisementsExtensions::TimeSinceStartup() {
    return engine::Format("(Realtime={0:F2}s)", engine::Clock::RealTime());
}

std::string AdvertisementsExtensions::GetAdUnitName(const Type& adResultType) {
    const auto* mark = adResultType.Mark<AdUnitNameAttribute>();
    return mark ? mark->adUnitName : adResultType.name;
}

bool AdvertisementsExtensions::MatchesProviderType(const IAdUnitProvider* provider, const Type& providerType,
                                                   bool includeDerivedTypes) {
    // Has to come before `typeid`, which throws for a dereferenced null pointer.
    if (!provider) return false;
    const Type& own = Types::Of(typeid(*provider));
    // An interface cannot be an object's own class, so an exact comparison would fail for it; it
    // is therefore matched by inheritance even when derived types are not wanted. Exact matches
    // compare the addresses of the type descriptions.
    return providerType.isInterface || includeDerivedTypes ? own.Is(providerType) : &own == &providerType;
}

bool AdvertisementsExtensions::IsProviderReady(const IAdUnitControllerBase* controller, const Type* providerType,
                                               bool includeDerivedTypes) {
    // The class is checked first, so providers of other classes are not asked, and null entries in
    // the list are passed over.
    return controller && providerType && std::ranges::any_of(controller->Providers(), [&](const auto& provider) {
               return MatchesProviderType(provider.get(), *providerType, includeDerivedTypes) && provider->IsReady();
           });
}

static std::string AdTypeName(const IAdUnitProvider& provider) {
    const Type* type = AdResultTypeAttribute::Find(Types::Of(typeid(provider)));
    return type ? type->name : "IAdResult";
}

namespace {
/// Hears a provider's states until one of them tells how its preparation went.
class PreparationWaiter : public std::enable_shared_from_this<PreparationWaiter> {
public:
    // True also covers a failed preparation or an exception: it ends the wait, but does not mean
    // that an ad is ready.
    const engine::Completion<bool> answer;  ///< false: none in time

    PreparationWaiter(std::shared_ptr<IAdUnitProvider> provider, CancelToken token)
        : provider(std::move(provider)), token(std::move(token)) {}

    void OnProviderStateChanged(AdState state) {
        // `Preparing` and `Default` are no outcome. They are tested before `Set`, since otherwise
        // the `Preparing` state would already end the wait. When the timer has set the answer
        // first, `Set` gives false and the late state is ignored.
        if (state == AdState::Preparing || state == AdState::Default || !answer.Set(true)) return;
        // One outcome is enough; later states of the provider are no concern of this wait.
        // `shared_from_this` needs the waiter to be held by a `shared_ptr`, as `StartPreparing`
        // does.
        provider->StateChanged.Unsubscribe(shared_from_this(), &PreparationWaiter::OnProviderStateChanged);
        Report(state);
    }

private:
    void Report(AdState state) const {
        const std::string name = ClassName(provider), time = AdvertisementsExtensions::TimeSinceStartup();
        // The order matters for the log: cancellation comes before readiness, and readiness before
        // the state, so a ready provider is reported as a success whatever state it announced.
        if (token.IsCancelled())
            Log::InfoFormat("[Advertisements:OnProviderStateChanged] Cancellation requested {0}, provider: {1}",
                            AdTypeName(*provider), name);
        else if (provider->IsReady())
            Log::InfoFormat(
                "[Advertisements:PrepareOrTimeout] Prepare SUCCESS for {0}, provider: {1} is ready after {2} {3}",
                AdTypeName(*provider), name, elapsed.ElapsedMs(), time);
        else if (state == AdState::PrepareFailed)
            Log::InfoFormat("[Advertisements:PrepareOrTimeout] Prepare FAILED for {0}, state:{1} after {2} {3}.", name,
                            state, elapsed.ElapsedMs(), time);
        else
            Log::InfoFormat(
                "[Advertisements:PrepareOrTimeout] Prepare FAILED - didn't result with provider {0}  being "
                "ready, state:{1}, returning null after {2} {3}.",
                name, state, elapsed.ElapsedMs(), time);
    }

    std::shared_ptr<IAdUnitProvider> provider;
    CancelToken token;
    Utility::TimeTracker elapsed;
};

/// Whether the provider answered in time. The timer keeps the waiter, so that nothing is left of both when it is
/// dropped.
Task<bool> StartPreparing(const std::shared_ptr<IAdUnitProvider>& provider, const std::string& placement,
                          int64_t timeoutMs, const CancelToken& token) {
    const auto waiter = std::make_shared<PreparationWaiter>(provider, token);
    // Subscribed before `Prepare`, because a provider may reach its outcome inside that call.
    // Subscribing afterwards would miss it and wait for the whole timeout.
    provider->StateChanged.Subscribe(waiter, &PreparationWaiter::OnProviderStateChanged);
    try {
        provider->Prepare(placement);
    } catch (const std::exception& error) {
        Log::ErrorFormat("[Advertisements:PrepareOrTimeout] Exception: {0}", error.what());
        // Ends the wait at once instead of letting it run into the timeout. If a state has already
        // set the answer, this changes nothing.
        waiter->answer.Set(true);
    }
    // Also ends the wait on cancellation, since the delay takes the token. With a timeout of 10000
    // ms and an outcome after 800 ms, the task ends at 800 ms and the later `Set(false)` has no
    // effect. The captured pointer keeps the waiter alive meanwhile.
    engine::Delay(double(timeoutMs), token).WhenEnded([waiter] { waiter->answer.Set(false); });
    return waiter->answer.GetTask();
}
}  // namespace

Task<bool> AdvertisementsExtensions::PrepareOrTimeout(std::shared_ptr<IAdUnitProvider> provider, std::string placement,
                                                      CancelToken token) {
    return PrepareOrTimeout(std::move(provider), std::move(placement), ConfigNode()->timeoutPrepareAfterMs,
                            std::move(token));
}

Task<bool> AdvertisementsExtensions::PrepareOrTimeout(std::shared_ptr<IAdUnitProvider> provider, std::string placement,
                                                      int64_t timeoutMs, CancelToken token) {
    if (!provider) co_return false;
    // A provider that is ready is not prepared again, even if the token is already cancelled.
    if (provider->IsReady()) co_return true;

    const std::string name = ClassName(provider);
    Log::InfoFormat("[Advertisements : PrepareOrTimeout] Calling Prepare on {0} with timeout={1} {2}", name, timeoutMs,
                    TimeSinceStartup());
    const Utility::TimeTracker elapsed;
    const bool isAnswered = co_await StartPreparing(provider, placement, timeoutMs, token);

    // Readiness decides, not the answer: a provider that is ready by now counts even after a
    // timeout or cancellation, and one that answered with `PrepareFailed` gives false.
    if (provider->IsReady()) co_return true;
    // Checked before the timeout, because a cancelled wait can come back unanswered as well and
    // would be logged as timed out.
    if (token.IsCancelled())
        Log::InfoFormat("[Advertisements : PrepareOrTimeout] Cancellation requested  {0}, provider: {1} {2}",
                        AdTypeName(*provider), name, TimeSinceStartup());
    else if (!isAnswered)
        Log::InfoFormat(
            "[Advertisements:PrepareOrTimeout] Prepare TIMEOUT {0}ms passed for {1}, provider: {2} {3} "
            "IsReady=false (took {4})",
            timeoutMs, AdTypeName(*provider), name, TimeSinceStartup(), elapsed.ElapsedMs());
    // A preparation that failed in time gets no line here, as the waiter or the exception handler
    // has logged it.
    co_return false;
}

Task<std::shared_ptr<IAdUnitProvider>> AdvertisementsExtensions::PrepareAsync(std::shared_ptr<IAdUnitProvider> provider,
                                                                              std::string placement,
                                                                              CancelToken token) {
    // The provider is copied into the call, not moved, because it is needed for the result.
    const bool isReady = co_await PrepareOrTimeout(provider, placement, token);
    co_return isReady ? provider : nullptr;
}

}  // namespace Quorvane::Advertisements
