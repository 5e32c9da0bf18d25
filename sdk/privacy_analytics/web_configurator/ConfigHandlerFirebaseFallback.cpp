#include "sdk/privacy_analytics/web_configurator/ConfigHandlerFirebaseFallback.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"

using Quorvane::Firebase::IFirebaseRemoteConfigService;

namespace Quorvane::WebConfigurator::Fallback {

void ConfigHandlerFirebaseFallback::SendIfAllowed(std::function<void()> send) {
    auto* remoteConfig = Core::GetService<IFirebaseRemoteConfigService>();
    if (!remoteConfig)
        return Log::ErrorFormat("Firebase fallback is enabled, but implementation of '{0}' could not be found.",
                                "IFirebaseRemoteConfigService");
    remoteConfig->FetchRemoteConfig(
        [send](const IFirebaseRemoteConfigService::SharedValues& values) {
            if (Firebase::ReadSwitch(values, FirebaseRemoteConfigParameterName).value_or(true)) send();
        },
        [] {});
}

}  // namespace Quorvane::WebConfigurator::Fallback
