/*
 * Describes the remote value settings for loading and decides whether override values apply. The
 * configuration gives the permission, while the switch itself is stored on the device.
 */
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigConfigNode.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Firebase {

ENUM(RemoteConfigEditorMode, Disabled, UseAndroidConfiguration, UseWebglConfiguration, UseIosConfiguration);

namespace Configuration {

bool FirebaseRemoteConfigConfigNode::UseOverrideValues() const {
    // In the editor the permission is enough. Elsewhere the stored flag must be 1: with nothing
    // stored, -1 is read and the answer is false.
    return useOverrideValues && (Device::facts.inEditor || SettingsStore::GetInt(OverrideEnabledKey, -1) == 1);
}

void FirebaseRemoteConfigConfigNode::SetUseOverrideValues(bool use) {
    // Stored as 1 or 0, which UseOverrideValues compares with 1.
    SettingsStore::SetInt(OverrideEnabledKey, use);
    Log::InfoFormat("[FirebaseRemoteConfig] remembering override flag {0}", use);
    SettingsStore::Save();
}

DESCRIBE(OverrideKeyValuePair) {
    FIELDS(key, value, enabled);
}
DESCRIBE(FirebaseRemoteConfigConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(delayFetchUntilConsent, remoteConfigEditorMode, appId, apiKey, projectId, coreDiffKey, useOverrideValues,
           overrideValues);
}

}  // namespace Configuration
}  // namespace Quorvane::Firebase
