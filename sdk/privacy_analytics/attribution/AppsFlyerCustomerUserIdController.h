#pragma once
#include <functional>

#include "sdk/foundation/core/IGameServicesService.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/privacy_analytics/attribution/AppsFlyerConfigNode.h"

namespace Quorvane::Attribution::AppsFlyer {

/// Settles under which id the provider knows the player: that of the game services, or one that the game sets.
class AppsFlyerCustomerUserIdController : public engine::Object {
public:
    using Node = std::shared_ptr<Configuration::AppsFlyerConfigNode>;
    /// Gets an empty text when the provider has to do without an id.
    using Handler = std::function<void(const std::string&)>;

    static constexpr float GameServicesCustomerUserIdTimeoutSeconds = 15;  ///< real time

    /// The handler may be called at once, later or never.
    void Initialize(Node node, Handler resolved);
    void Deinitialize();
    void SetCustomUserId(const std::string& id, bool isSdkStartingOrStarted);

private:
    void Reset();
    void InitializeWithGameServicesCustomerUserId();
    void StartGameServicesCustomerUserIdTimeout();
    void CancelTimeout();
    void GameServicesServiceOnLogInSuccessful();
    void GameServicesServiceOnLogInFailed();
    void OnGameServicesCustomerUserIdTimeout();
    void ResolveGameServicesCustomerUserId(const std::string& playerId, bool reportMissing);

    Node configNode;
    engine::Ref<GameServices::IGameServicesService> gameServicesService;  // optional
    engine::Ref<Engine::IHostComponentService> hostComponent;
    bool gameServicesCustomerUserIdResolved = false;
    engine::Handler<> gameServicesCustomerUserIdTimeoutCallback;  // while it is pending
    Handler customerUserIdResolvedCallback;
};

}  // namespace Quorvane::Attribution::AppsFlyer
