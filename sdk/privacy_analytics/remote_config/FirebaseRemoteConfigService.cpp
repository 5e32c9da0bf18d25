#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigConfigNode.h"

namespace Quorvane::Firebase {

using Self = FirebaseRemoteConfigService;

void Self::OnInitialize() {
    Client().FirebaseRemoteConfigInitializedSuccessful.Subscribe(this, &Self::RaiseInitialized);
    Client().RemoteConfigLoadingSucceeded.Subscribe(this, &Self::RaiseSucceeded);
    Client().RemoteConfigLoadingFailed.Subscribe(this, &Self::RaiseFailed);
    Client().RemoteConfigUpdated.Subscribe(this, &Self::RaiseUpdated);
    Client().Initialize();
}

void Self::OnDeinitialize() {
    Client().Deinitialize();
    Client().FirebaseRemoteConfigInitializedSuccessful.Unsubscribe(this, &Self::RaiseInitialized);
    Client().RemoteConfigLoadingSucceeded.Unsubscribe(this, &Self::RaiseSucceeded);
    Client().RemoteConfigLoadingFailed.Unsubscribe(this, &Self::RaiseFailed);
    Client().RemoteConfigUpdated.Unsubscribe(this, &Self::RaiseUpdated);
}

std::string Self::GetCoreDiffKey() const {
    using Node = Configuration::FirebaseRemoteConfigConfigNode;
    return Core::Config()->GetConfigNode<Node>(Node::ConfigKey)->coreDiffKey;
}

DESCRIBE(IFirebaseRemoteConfigService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(FirebaseRemoteConfigService, IFirebaseRemoteConfigService) {
    MARK(RequiredServicesAttribute{"Quorvane.Firebase.IFirebaseService", "Quorvane.Engine.IHostComponentService"});
}

}  // namespace Quorvane::Firebase
