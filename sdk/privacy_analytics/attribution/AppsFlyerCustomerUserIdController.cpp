/*
 * Decides which customer id goes to the owner's callback, and when. With GameServices as the
 * source, the first of a login, a failed login or a timeout settles the matter, and whatever comes
 * later is only logged or dropped. With DeveloperProvided, nothing happens until SetCustomUserId
 * delivers an id. An empty text tells the owner to go on without one. Initialize must come before
 * SetCustomUserId, and Deinitialize ends the subscriptions, the timer and the callback.
 */
#include "sdk/privacy_analytics/attribution/AppsFlyerCustomerUserIdController.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::GameServices::IGameServicesService;

namespace Quorvane::Attribution::AppsFlyer {

using Configuration::AppsFlyerCustomerUserIdSource;

static constexpr const char* CustomerUserIdName = "AppsFlyerCustomerUserIdController";

void AppsFlyerCustomerUserIdController::Initialize(Node node, Handler resolved) {
    constexpr const char* operation = "InitializeWithConfiguredCustomerUserIdSource";
    // Must run before the members below are replaced: it needs the old services to unsubscribe and
    // to cancel a timer from an earlier Initialize. Otherwise a second call would leave both
    // active.
    Reset();
    configNode = std::move(node);
    customerUserIdResolvedCallback = std::move(resolved);
    hostComponent = Core::HostComponent();
    gameServicesService = Core::GetService<IGameServicesService>();
    switch (configNode->customerUserIdSource) {
        case AppsFlyerCustomerUserIdSource::GameServices:
            return InitializeWithGameServicesCustomerUserId();
        case AppsFlyerCustomerUserIdSource::DeveloperProvided:
            // The callback stays stored and is called from SetCustomUserId. No timeout applies
            // here, so without that call the owner hears nothing.
            return Log::InfoFormat("{0} :: {1} :: Waiting for developer-provided Customer User ID.", CustomerUserIdName,
                                   operation);
    }
    Log::WarningFormat(
        "{0} :: {1} :: Unknown Customer User ID source={2}. AppsFlyer will continue without Customer "
        "User ID.",
        CustomerUserIdName, operation, configNode->customerUserIdSource);
    // Reached only when the configured value matches no enumerator. Answering with an empty id
    // keeps the owner from waiting without end.
    customerUserIdResolvedCallback("");
}

void AppsFlyerCustomerUserIdController::Reset() {
    CancelTimeout();
    if (gameServicesService) {
        gameServicesService->LogInSuccessful.Unsubscribe(
            this, &AppsFlyerCustomerUserIdController::GameServicesServiceOnLogInSuccessful);
        gameServicesService->LogInFailed.Unsubscribe(
            this, &AppsFlyerCustomerUserIdController::GameServicesServiceOnLogInFailed);
    }
    // Lets the next Initialize settle an id anew; left true, it would make the login handlers
    // ignore their events.
    gameServicesCustomerUserIdResolved = false;
}

void AppsFlyerCustomerUserIdController::Deinitialize() {
    // Comes first because it still needs both services, which are cleared below. configNode is
    // kept, so a later SetCustomUserId can pass its configuration checks and then stops at the
    // empty callback.
    Reset();
    customerUserIdResolvedCallback = nullptr;
    gameServicesService = nullptr;
    hostComponent = nullptr;
}

void AppsFlyerCustomerUserIdController::InitializeWithGameServicesCustomerUserId() {
    if (!gameServicesService) {
        Log::InfoFormat(
            "{0} :: {1} :: Game Services Service is not available. AppsFlyer will continue without "
            "Customer User ID.",
            CustomerUserIdName, "InitializeWithGameServicesCustomerUserId");
        // Calls the owner directly: without the service there is no subscription or timer to
        // settle.
        return customerUserIdResolvedCallback("");
    }
    // Subscribing before asking IsLoggedIn leaves no gap in which a login could go unnoticed.
    gameServicesService->LogInSuccessful.Subscribe(
        this, &AppsFlyerCustomerUserIdController::GameServicesServiceOnLogInSuccessful);
    gameServicesService->LogInFailed.Subscribe(this,
                                               &AppsFlyerCustomerUserIdController::GameServicesServiceOnLogInFailed);
    // A player who is already logged in is settled within Initialize, so the owner's callback runs
    // before Initialize returns.
    if (gameServicesService->IsLoggedIn())
        ResolveGameServicesCustomerUserId(gameServicesService->PlayerID(), true);
    else
        StartGameServicesCustomerUserIdTimeout();
}

void AppsFlyerCustomerUserIdController::StartGameServicesCustomerUserIdTimeout() {
    constexpr const char* operation = "StartGameServicesCustomerUserIdTimeout";
    if (!hostComponent) {
        Log::InfoFormat(
            "{0} :: {1} :: Host Component Service is not available. AppsFlyer will continue without "
            "Customer User ID.",
            CustomerUserIdName, operation);
        // Without a host no timer can run, and a login that never answers would hold the owner
        // back for ever. The reason is logged above, hence false.
        return ResolveGameServicesCustomerUserId("", false);
    }
    // Kept in a member because CancelTimeout needs the same handler to withdraw the call.
    gameServicesCustomerUserIdTimeoutCallback = {
        this, &AppsFlyerCustomerUserIdController::OnGameServicesCustomerUserIdTimeout};
    hostComponent->InvokeAfterRealtime(gameServicesCustomerUserIdTimeoutCallback,
                                       GameServicesCustomerUserIdTimeoutSeconds);
    Log::InfoFormat("{0} :: {1} :: Waiting for Game Services Customer User ID. timeoutSeconds={2}", CustomerUserIdName,
                    operation, GameServicesCustomerUserIdTimeoutSeconds);
}

void AppsFlyerCustomerUserIdController::CancelTimeout() {
    // Emptying the member first makes a repeated call harmless: the second one finds nothing
    // pending.
    const auto pending = std::exchange(gameServicesCustomerUserIdTimeoutCallback, {});
    if (pending && hostComponent) hostComponent->CancelInvokeAfter(pending);
}

void AppsFlyerCustomerUserIdController::GameServicesServiceOnLogInSuccessful() {
    constexpr const char* operation = "GameServicesServiceOnLogInSuccessful";
    // The subscriptions outlive the decision. If the timeout at 15 seconds has already given an
    // empty id, a login at 20 seconds ends here and its id is not passed on.
    if (gameServicesCustomerUserIdResolved)
        return Log::InfoFormat("{0} :: {1} :: Game Services login succeeded after AppsFlyer initialization. Ignoring.",
                               CustomerUserIdName, operation);
    Log::InfoFormat("{0} :: {1}", CustomerUserIdName, operation);
    ResolveGameServicesCustomerUserId(gameServicesService->PlayerID(), true);
}

void AppsFlyerCustomerUserIdController::GameServicesServiceOnLogInFailed() {
    constexpr const char* operation = "GameServicesServiceOnLogInFailed";
    if (gameServicesCustomerUserIdResolved)
        return Log::InfoFormat("{0} :: {1} :: Game Services login failed after AppsFlyer initialization. Ignoring.",
                               CustomerUserIdName, operation);
    Log::InfoFormat("{0} :: {1} :: Game Services login failed. AppsFlyer will continue without Customer User ID.",
                    CustomerUserIdName, operation);
    ResolveGameServicesCustomerUserId("", false);
}

void AppsFlyerCustomerUserIdController::OnGameServicesCustomerUserIdTimeout() {
    if (gameServicesCustomerUserIdResolved) return;
    // The timer has fired, so the handler is cleared before ResolveGameServicesCustomerUserId
    // calls CancelTimeout, which then has nothing to cancel.
    gameServicesCustomerUserIdTimeoutCallback = {};
    Log::InfoFormat(
        "{0} :: {1} :: Timed out waiting for Game Services Customer User ID. AppsFlyer will continue "
        "without Customer User ID. timeoutSeconds={2}",
        CustomerUserIdName, "OnGameServicesCustomerUserIdTimeout", GameServicesCustomerUserIdTimeoutSeconds);
    ResolveGameServicesCustomerUserId("", false);
}

void AppsFlyerCustomerUserIdController::ResolveGameServicesCustomerUserId(const std::string& playerId,
                                                                          bool reportMissing) {
    // Set before the owner is called, so that a login event or timeout arriving during the
    // callback cannot settle the id a second time.
    gameServicesCustomerUserIdResolved = true;
    CancelTimeout();
    // reportMissing is true only after a login, where an empty id is unexpected. The failure and
    // timeout paths have logged their own reason.
    if (playerId.empty() && reportMissing)
        Log::InfoFormat(
            "{0} :: {1} :: Game Services Player ID is null or empty. AppsFlyer will continue without "
            "Customer User ID.",
            CustomerUserIdName, "ResolveGameServicesCustomerUserId");
    customerUserIdResolvedCallback(playerId);
}

void AppsFlyerCustomerUserIdController::SetCustomUserId(const std::string& id, bool isSdkStartingOrStarted) {
    constexpr const char* operation = "SetCustomUserId";
    // Null until Initialize has run; the source check below reads through it.
    if (!configNode)
        return Log::ErrorFormat("{0} :: {1} :: AppsFlyer Config Node is not initialized yet.", CustomerUserIdName,
                                operation);
    if (configNode->customerUserIdSource != AppsFlyerCustomerUserIdSource::DeveloperProvided)
        return Log::ErrorFormat(
            "{0} :: {1} :: SetCustomUserId should only be used when Customer User ID source is "
            "DeveloperProvided. configuredSource={2}",
            CustomerUserIdName, operation, configNode->customerUserIdSource);
    if (id.empty())
        return Log::ErrorFormat("{0} :: {1} :: Custom User ID is null or empty.", CustomerUserIdName, operation);
    // The caller supplies this state, since the controller does not know how far the SDK has got.
    // An id that comes too late is dropped.
    if (isSdkStartingOrStarted)
        return Log::InfoFormat(
            "{0} :: {1} :: AppsFlyer is already starting or started. Custom User ID will not be "
            "updated.",
            CustomerUserIdName, operation);
    // Does not mark anything as resolved, so each accepted id before the start reaches the owner.
    if (customerUserIdResolvedCallback) customerUserIdResolvedCallback(id);
}

}  // namespace Quorvane::Attribution::AppsFlyer
