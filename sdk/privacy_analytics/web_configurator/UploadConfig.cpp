#include "sdk/privacy_analytics/web_configurator/UploadConfig.h"

#include "engine/scene/Component.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"
#include "sdk/privacy_analytics/web_configurator/SecretTestMenu.h"
#include "sdk/privacy_analytics/web_configurator/UploadConfigDiffService.h"

using engine::SettingsStore;
using Quorvane::Firebase::IFirebaseRemoteConfigService;
using Quorvane::Firebase::ReadSwitch;

namespace Quorvane::WebConfigurator::Testing {

void UploadConfig::Initialize() {
    if (Core::IsInitialized()) return ReadSwitches();
    Core::InitializationSucceeded.Subscribe(&ReadSwitches);
}

void UploadConfig::ReadSwitches() {
    auto* remoteConfig = Core::GetService<IFirebaseRemoteConfigService>();
    if (!remoteConfig) return;
    remoteConfig->FetchRemoteConfig(
        [](const IFirebaseRemoteConfigService::SharedValues& values) {
            if (ReadSwitch(values, FirebaseRemoteConfigParameterSendConfig).value_or(false)) UploadOnce();
            if (ReadSwitch(values, FirebaseRemoteConfigParameterSecretMenu).value_or(false))
                engine::SceneObject::Create("SecretMenu")->Add<SecretTestMenu>();
        },
        [] {});
}

/// One attempt in the app's life on this phone, whatever comes of it.
void UploadConfig::UploadOnce() {
    if (SettingsStore::Has(ParameterName)) return;
    SettingsStore::SetText(ParameterName, "UPLOADED");
    UploadConfigDiffService::UploadWhenRunning();
}

}  // namespace Quorvane::WebConfigurator::Testing
