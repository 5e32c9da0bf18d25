/*
 * Ties the shared remote value client to the life of the service. OnInitialize subscribes to the
 * client's four events and starts it, and each event is raised again on the service.
 * OnDeinitialize stops the client and undoes the subscriptions.
 */
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigConfigNode.h"

namespace Quorvane::Firebase {

// The handler may have started the client already. Its Initialize then does nothing, and the start
// event may have passed, so IsRemoteConfigInitialized is the way to learn the state.
void FirebaseRemoteConfigService::OnInitialize() {
    Client().FirebaseRemoteConfigInitializedSuccessful.Subscribe(this, &FirebaseRemoteConfigService::RaiseInitialized);
    Client().RemoteConfigLoadingSucceeded.Subscribe(this, &FirebaseRemoteConfigService::RaiseSucceeded);
    Client().RemoteConfigLoadingFailed.Subscribe(this, &FirebaseRemoteConfigService::RaiseFailed);
    Client().RemoteConfigUpdated.Subscribe(this, &FirebaseRemoteConfigService::RaiseUpdated);
    // Comes after the subscriptions, so events raised during the start are passed on.
    Client().Initialize();
}

void FirebaseRemoteConfigService::OnDeinitialize() {
    // Stopped while still subscribed, so anything the client raises meanwhile reaches the
    // service's subscribers.
    Client().Deinitialize();
    // The client outlives the service. A subscription left behind would keep pointing at this
    // object, so each one made in OnInitialize needs its match here.
    Client().FirebaseRemoteConfigInitializedSuccessful.Unsubscribe(this,
                                                                   &FirebaseRemoteConfigService::RaiseInitialized);
    Client().RemoteConfigLoadingSucceeded.Unsubscribe(this, &FirebaseRemoteConfigService::RaiseSucceeded);
    Client().RemoteConfigLoadingFailed.Unsubscribe(this, &FirebaseRemoteConfigService::RaiseFailed);
    Client().RemoteConfigUpdated.Unsubscribe(this, &FirebaseRemoteConfigService::RaiseUpdated);
}

std::string FirebaseRemoteConfigService::GetCoreDiffKey() const {
    using Node = Configuration::FirebaseRemoteConfigConfigNode;
    // Read from the configuration on each call, so a patched key is seen without a restart of the
    // service.
    return Core::Config()->GetConfigNode<Node>(Node::ConfigKey)->coreDiffKey;
}

DESCRIBE(IFirebaseRemoteConfigService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(FirebaseRemoteConfigService, IFirebaseRemoteConfigService) {
    // The required services are given by name, so this code needs none of their headers.
    MARK(RequiredServicesAttribute{"Quorvane.Firebase.IFirebaseService", "Quorvane.Engine.IHostComponentService"});
}

}  // namespace Quorvane::Firebase
