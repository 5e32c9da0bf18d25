#pragma once
#include <optional>

#include "engine/core/Object.h"
#include "sdk/ads/core/IAdUnitControllerBase.h"

namespace Quorvane::Advertisements {

namespace Configuration {
class AdvertisementsConfigNode;
}

/// What all ad units have in common: providers, preparing with retries, showing with a result in every case.
/// Units derive AdUnitController, which adds the type of their results.
class AdUnitControllerBase : public virtual IAdUnitControllerBase, public engine::Object {
public:
    std::function<void()> Preparing;  ///< called when the unit starts to prepare; may be empty

    /// The current provider's, or `Default`.
    AdState State() const override;
    bool IsReady() const override;
    bool IsShowing() const override { return isCurrentlyShowing; }
    bool IsProviderReady(const engine::Type& providerType, bool includeDerivedTypes) const;
    std::shared_ptr<IAdUnitProvider> CurrentProvider() const override { return currentProvider; }
    const AdUnitProviders& Providers() const override { return providers; }
    const std::string& CurrentCustomData() const { return currentCustomData; }

    void Initialize() override;
    void Initialize(AdUnitProviders suppliedProviders, std::shared_ptr<ISelector> selector) override;
    void Deinitialize() override;

    void Prepare(const std::string& placement = DefaultPlacement) override;
    void Prepare(std::function<void(bool isReady)> prepareCallback,
                 const std::string& placement = DefaultPlacement) override;
    void Show(const std::string& placement = DefaultPlacement, const std::string& customData = "") override;

    /// The provider classes that a unit loads: the settings choose at most one for the mediation.
    static std::vector<const engine::Type*> FilterProviderTypes(
        std::vector<const engine::Type*> providerTypes, const Configuration::AdvertisementsConfigNode& configNode,
        const engine::Type& adResultType, bool useDummyProviders);
    static bool IsMediationProviderType(const engine::Type& type);

protected:
    // What AdUnitController and the units supply.

    virtual const engine::Type& AdResultType() const = 0;
    /// A new result for the current placement.
    virtual std::shared_ptr<IAdResult> GetDefaultResult() const = 0;
    /// Tells the unit's `Finished` event.
    virtual void RaiseFinished(IAdResult& result) = 0;

    // What a unit may do in its own way.

    virtual void StateChangedHandler(AdState newState);
    /// `result` may be null.
    virtual void HandleFinish(std::shared_ptr<IAdResult> result);
    virtual void HandleShowFailed(const std::string& reason);
    virtual engine::Task<> ShowAsync(std::string placement);
    virtual void ShowInternal(const std::string& placement);
    /// Some time after a failed preparation or a show.
    virtual void PrepareAgain(const std::string& placement) { Prepare(placement); }

    // Steps for them.

    void SetCurrentProvider(std::shared_ptr<IAdUnitProvider> provider);
    /// The states of this provider reach the unit, in place of those of any other; null: none.
    void ListenTo(const std::shared_ptr<IAdUnitProvider>& provider);
    /// The current provider stays. Nothing is prepared any more until something asks for it.
    void CancelPreparing();
    /// False for none.
    engine::Task<bool> EnsureProviderReady(std::shared_ptr<IAdUnitProvider> provider, std::string placement,
                                           engine::CancelToken token);
    /// Nothing for none; its errors come out.
    void ShowProvider(IAdUnitProvider* provider, const std::string& placement, const std::string& customData);
    std::shared_ptr<IAdResult> GetFailedResult(const std::string& reason) const;
    /// The event, the callbacks of the show, then `StateChanged` with `Finished`.
    void EmitFinished(IAdResult& result);

    /// The callback gets the result of this show, or of the one under way.
    void ShowWithCallback(std::function<void(IAdResult&)> resultCallback, const std::string& placement,
                          const std::string& customData);

    // For full-screen units to subscribe to their own `WillShow` and `Finished`.
    void RaiseFullscreenAdShown();
    void RaiseFullscreenAdHidden(IAdResult& result);

    AdUnitProviders providers;
    std::shared_ptr<ISelector> currentSelector;
    std::string currentPlacement, currentCustomData;  ///< of the latest request
    engine::Task<> prepareTask;                       ///< the latest; done before the first
    bool isCurrentlyShowing = false;
    bool isShowPending = false;  ///< accepted, neither started nor ended

    // From the unit's settings.
    bool prepareOnInitialize = false, prepareOnFinished = false, retryPrepareOnFailed = false;

private:
    static constexpr int FirstRetryDelay = 1000, LongestRetryDelay = 240000;  // milliseconds

    AdUnitProviders GetProviders();
    static bool DebugProviderStateChanges();

    void StartPreparing(const std::string& placement);
    engine::Task<> PrepareInternal(std::string placement, bool immediate);
    engine::Task<std::shared_ptr<IAdUnitProvider>> SelectProviderWithReadiness(std::string placement, bool immediate,
                                                                               engine::CancelToken token);
    void SettleOn(const std::shared_ptr<IAdUnitProvider>& provider, bool immediate, const std::string& elapsed);
    engine::Task<> DelayedPrepareCall(std::string placement);
    void GiveUpPreparing();

    void LogStateChange(AdState newState) const;
    void HandlePrepareFailed();
    void HandleReady();
    void OnReady();
    void SendPrepareCallback(bool isReady);

    void IgnoreShow(const char* step);
    engine::Task<bool> PrepareShow(std::string placement);
    engine::Task<> WaitForPendingPrepareBeforeImmediateShow();
    engine::Task<> RunDelayedExecutions();

    bool IsOnScreen() const;
    bool IsShowingOrPending() const { return isShowPending || IsOnScreen(); }
    bool IsPrepareCancelled() const { return cancelTokenSource && cancelTokenSource->IsCancelled(); }

    std::shared_ptr<IAdUnitProvider> currentProvider;
    std::shared_ptr<IAdUnitProvider> heardProvider;         ///< the one being tried, ready or shown
    engine::Task<> showTask;                                ///< the latest; done before the first
    std::optional<engine::CancelSource> cancelTokenSource;  ///< of the latest preparation
    engine::Event<bool> prepareResultCallback;              ///< each is called once
    engine::Event<IAdResult&> finishedCallback;
    int retryDelayInterval = FirstRetryDelay;
    int lastRetry = 0;
    int showIgnoredCount = 0;
    bool isReadyHeldBack = false;  ///< a provider got ready while an ad was showing
};

}  // namespace Quorvane::Advertisements
