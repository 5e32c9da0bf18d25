#include "sdk/privacy_analytics/attribution/AppsFlyerCustomerUserIdController.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::GameServices::IGameServicesService;

namespace Quorvane::Attribution::AppsFlyer {

using Configuration::AppsFlyerCustomerUserIdSource;
using Self = AppsFlyerCustomerUserIdController;

static constexpr const char* className = "AppsFlyerCustomerUserIdController";

void Self::Initialize(Node node, Handler resolved) {
    constexpr const char* operation = "InitializeWithConfiguredCustomerUserIdSource";
    Reset();
    configNode = std::move(node);
    customerUserIdResolvedCallback = std::move(resolved);
    hostComponent = Core::HostComponent();
    gameServicesService = Core::GetService<IGameServicesService>();
    switch (configNode->customerUserIdSource) {
        case AppsFlyerCustomerUserIdSource::GameServices: return InitializeWithGameServicesCustomerUserId();
        case AppsFlyerCustomerUserIdSource::DeveloperProvided:
            return Log::InfoFormat("{0} :: {1} :: Waiting for developer-provided Customer User ID.", className,
                                   operation);
    }
    Log::WarningFormat("{0} :: {1} :: Unknown Customer User ID source={2}. AppsFlyer will continue without Customer "
                       "User ID.",
                       className, operation, configNode->customerUserIdSource);
    customerUserIdResolvedCallback("");
}

void Self::Reset() {
    CancelTimeout();
    if (gameServicesService) {
        gameServicesService->LogInSuccessful.Unsubscribe(this, &Self::GameServicesServiceOnLogInSuccessful);
        gameServicesService->LogInFailed.Unsubscribe(this, &Self::GameServicesServiceOnLogInFailed);
    }
    gameServicesCustomerUserIdResolved = false;
}

void Self::Deinitialize() {
    Reset();
    customerUserIdResolvedCallback = nullptr;
    gameServicesService = nullptr;
    hostComponent = nullptr;
}

void Self::InitializeWithGameServicesCustomerUserId() {
    if (!gameServicesService) {
        Log::InfoFormat("{0} :: {1} :: Game Services Service is not available. AppsFlyer will continue without "
                        "Customer User ID.",
                        className, "InitializeWithGameServicesCustomerUserId");
        return customerUserIdResolvedCallback("");
    }
    gameServicesService->LogInSuccessful.Subscribe(this, &Self::GameServicesServiceOnLogInSuccessful);
    gameServicesService->LogInFailed.Subscribe(this, &Self::GameServicesServiceOnLogInFailed);
    if (gameServicesService->IsLoggedIn())
        ResolveGameServicesCustomerUserId(gameServicesService->PlayerID(), true);
    else
        StartGameServicesCustomerUserIdTimeout();
}

void Self::StartGameServicesCustomerUserIdTimeout() {
    constexpr const char* operation = "StartGameServicesCustomerUserIdTimeout";
    if (!hostComponent) {
        Log::InfoFormat("{0} :: {1} :: Host Component Service is not available. AppsFlyer will continue without "
                        "Customer User ID.",
                        className, operation);
        return ResolveGameServicesCustomerUserId("", false);
    }
    gameServicesCustomerUserIdTimeoutCallback = {this, &Self::OnGameServicesCustomerUserIdTimeout};
    hostComponent->InvokeAfterRealtime(gameServicesCustomerUserIdTimeoutCallback,
                                       GameServicesCustomerUserIdTimeoutSeconds);
    Log::InfoFormat("{0} :: {1} :: Waiting for Game Services Customer User ID. timeoutSeconds={2}", className,
                    operation, GameServicesCustomerUserIdTimeoutSeconds);
}

void Self::CancelTimeout() {
    const auto pending = std::exchange(gameServicesCustomerUserIdTimeoutCallback, {});
    if (pending && hostComponent) hostComponent->CancelInvokeAfter(pending);
}

void Self::GameServicesServiceOnLogInSuccessful() {
    constexpr const char* operation = "GameServicesServiceOnLogInSuccessful";
    if (gameServicesCustomerUserIdResolved)
        return Log::InfoFormat("{0} :: {1} :: Game Services login succeeded after AppsFlyer initialization. Ignoring.",
                               className, operation);
    Log::InfoFormat("{0} :: {1}", className, operation);
    ResolveGameServicesCustomerUserId(gameServicesService->PlayerID(), true);
}

void Self::GameServicesServiceOnLogInFailed() {
    constexpr const char* operation = "GameServicesServiceOnLogInFailed";
    if (gameServicesCustomerUserIdResolved)
        return Log::InfoFormat("{0} :: {1} :: Game Services login failed after AppsFlyer initialization. Ignoring.",
                               className, operation);
    Log::InfoFormat("{0} :: {1} :: Game Services login failed. AppsFlyer will continue without Customer User ID.",
                    className, operation);
    ResolveGameServicesCustomerUserId("", false);
}

void Self::OnGameServicesCustomerUserIdTimeout() {
    if (gameServicesCustomerUserIdResolved) return;
    gameServicesCustomerUserIdTimeoutCallback = {};
    Log::InfoFormat("{0} :: {1} :: Timed out waiting for Game Services Customer User ID. AppsFlyer will continue "
                    "without Customer User ID. timeoutSeconds={2}",
                    className, "OnGameServicesCustomerUserIdTimeout", GameServicesCustomerUserIdTimeoutSeconds);
    ResolveGameServicesCustomerUserId("", false);
}

void Self::ResolveGameServicesCustomerUserId(const std::string& playerId, bool reportMissing) {
    gameServicesCustomerUserIdResolved = true;
    CancelTimeout();
    if (playerId.empty() && reportMissing)
        Log::InfoFormat("{0} :: {1} :: Game Services Player ID is null or empty. AppsFlyer will continue without "
                        "Customer User ID.",
                        className, "ResolveGameServicesCustomerUserId");
    customerUserIdResolvedCallback(playerId);
}

void Self::SetCustomUserId(const std::string& id, bool isSdkStartingOrStarted) {
    constexpr const char* operation = "SetCustomUserId";
    if (!configNode)
        return Log::ErrorFormat("{0} :: {1} :: AppsFlyer Config Node is not initialized yet.", className, operation);
    if (configNode->customerUserIdSource != AppsFlyerCustomerUserIdSource::DeveloperProvided)
        return Log::ErrorFormat("{0} :: {1} :: SetCustomUserId should only be used when Customer User ID source is "
                                "DeveloperProvided. configuredSource={2}",
                                className, operation, configNode->customerUserIdSource);
    if (id.empty()) return Log::ErrorFormat("{0} :: {1} :: Custom User ID is null or empty.", className, operation);
    if (isSdkStartingOrStarted)
        return Log::InfoFormat("{0} :: {1} :: AppsFlyer is already starting or started. Custom User ID will not be "
                               "updated.",
                               className, operation);
    if (customerUserIdResolvedCallback) customerUserIdResolvedCallback(id);
}

}  // namespace Quorvane::Attribution::AppsFlyer
