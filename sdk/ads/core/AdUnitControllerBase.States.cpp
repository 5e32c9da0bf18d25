/*
 * Turns provider states into the unit's own events, flags and callbacks. StateChangedHandler()
 * gets states from the provider that ListenTo() attached and from the unit's preparation code, and
 * passes them to the handlers. A show that finishes or fails runs through HandleFinish(), which
 * lets go of the provider before EmitFinished() tells the listeners. RunDelayedExecutions() then
 * gives out a held-back Ready and may plan the next preparation.
 */
#include "sdk/ads/core/AdUnitControllerBase.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/foundation/logging/Log.h"

/// What a provider's states mean for its unit.
namespace Quorvane::Advertisements {

void AdUnitControllerBase::LogStateChange(AdState newState) const {
    if (newState == AdState::WillShow || newState == AdState::Showing || newState == AdState::Finished)
        Log::InfoFormat(
            "[Advertisements:{0}] StateChangedHandler newState={1} provider={2} hash={3} showPending={4} "
            "isShowing={5}",
            GetType().name, newState, ClassName(currentProvider), HashOf(currentProvider), isShowPending,
            isCurrentlyShowing);
}

void AdUnitControllerBase::StateChangedHandler(AdState newState) {
    if (DebugProviderStateChanges()) LogStateChange(newState);
    switch (newState) {
        case AdState::Preparing:
            if (!isCurrentlyShowing && Preparing) Preparing();
            break;
        case AdState::PrepareFailed:
            HandlePrepareFailed();
            break;
        case AdState::Ready:
            HandleReady();
            break;
        case AdState::WillShow:  // the unit's event came before the provider was called
            isShowPending = false;
            break;
        case AdState::Showing:
            isCurrentlyShowing = true;
            isShowPending = false;
            Showing.Raise();
            break;
        case AdState::ShowFailed:
            HandleShowFailed("Show Failed");
            break;
        case AdState::Clicked:
            Clicked.Raise();
            break;
        case AdState::Finished:
            // Returns instead of breaking, because EmitFinished() raises StateChanged for Finished
            // itself, after the callbacks.
            return HandleFinish(currentProvider ? currentProvider->CurrentResult() : nullptr);
        case AdState::PreInitialization:
        case AdState::Hidden:
        case AdState::Default:
            break;
    }
    StateChanged.Raise(newState);
}

void AdUnitControllerBase::HandlePrepareFailed() {
    PrepareFailed.Raise();
    SendPrepareCallback(false);
    if (retryPrepareOnFailed && !IsPrepareCancelled() && !providers.empty()) (void)DelayedPrepareCall(currentPlacement);
}

void AdUnitControllerBase::HandleReady() {
    retryDelayInterval = FirstRetryDelay;
    if (isCurrentlyShowing)
        isReadyHeldBack = true;
    else
        OnReady();
}

void AdUnitControllerBase::OnReady() {
    SendPrepareCallback(true);
    Ready.Raise();
}

void AdUnitControllerBase::SendPrepareCallback(bool isReady) {
    // The list is emptied before the calls, so a callback added during them waits for the next
    // outcome and none is called twice.
    std::exchange(prepareResultCallback, {}).Raise(isReady);  // a callback may ask anew
    AvailabilityChanged.Raise(isReady);
}

std::shared_ptr<IAdResult> AdUnitControllerBase::GetFailedResult(const std::string& reason) const {
    // GetDefaultResult() must not return null: its result is used unchecked here and in
    // HandleFinish().
    auto result = GetDefaultResult();
    result->WasSuccess = false;
    result->ErrorDescription = reason;
    return result;
}

void AdUnitControllerBase::HandleShowFailed(const std::string& reason) {
    isCurrentlyShowing = isShowPending = false;
    ShowFailed.Raise();
    if (const auto result = currentProvider ? currentProvider->CurrentResult() : nullptr) {
        result->WasSuccess = false;
        result->ErrorDescription.append(reason).append(" Provider was: ").append(ClassName(currentProvider));
        return HandleFinish(result);
    }
    Log::InfoFormat("[Advertisements:{0}] Show failed with reason: {1}", GetType().name, reason);
    HandleFinish(GetFailedResult(reason));
}

void AdUnitControllerBase::HandleFinish(std::shared_ptr<IAdResult> result) {
    isCurrentlyShowing = isShowPending = false;
    if (!result) result = GetDefaultResult();
    // Has to come before SetCurrentProvider(nullptr) below, which drops the object whose type is
    // read.
    if (currentProvider) result->ProviderType = &engine::Types::Of(typeid(*currentProvider));
    Log::InfoFormat("[Advertisements:{0}] Finished state reached with result :{1}", GetType().name, result->ToString());

    // Detached and cleared before listeners hear of the end, so that a show they start meets no
    // leftover provider and late states of the old one don't reach the unit.
    ListenTo(nullptr);
    SetCurrentProvider(nullptr);
    if (currentSelector) currentSelector->OnFinished(*result);
    EmitFinished(*result);
    (void)RunDelayedExecutions();
}

void AdUnitControllerBase::EmitFinished(IAdResult& result) {
    // Callbacks added while listeners run belong to the next show and must not get this result.
    const auto callbacks = std::exchange(finishedCallback, {});  // a listener may show the next ad
    RaiseFinished(result);
    callbacks.Raise(result);
    StateChanged.Raise(AdState::Finished);
}

engine::Task<> AdUnitControllerBase::RunDelayedExecutions() {
    const engine::Ref self(this);
    // The first wait lets the code that ended the show return before Ready is raised; the second
    // puts the next preparation after Ready's listeners.
    co_await engine::Yield();
    if (!self) co_return;
    if (std::exchange(isReadyHeldBack, false)) OnReady();
    co_await engine::Yield();
    // This goes through the retry delay as well, so the next preparation starts 1000 ms later if a
    // Ready has reset the interval.
    if (self && prepareOnFinished && !IsPrepareCancelled()) (void)DelayedPrepareCall(currentPlacement);
}

}  // namespace Quorvane::Advertisements
