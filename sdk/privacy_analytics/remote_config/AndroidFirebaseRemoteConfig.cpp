/*
 * Drives the Java wrapper of the remote values and keeps the shared map in step with what it
 * reports. A fetch replaces the map, while a later update is merged into it.
 */
#include "sdk/privacy_analytics/remote_config/AndroidFirebaseRemoteConfig.h"

#include <algorithm>

#include "engine/core/Describe.h"
#include "engine/core/Threads.h"

using namespace engine;

namespace Quorvane::Firebase::Android {

void AndroidFirebaseRemoteConfig::OnInitialize(AndroidNativeProxy& proxy) {
    bridge = Java::Class("com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper").Call("getInstance").AsRef();
    // The listener is set before the start, so the report of a successful start finds a receiver.
    bridge.Call("setEngineProxyListener", proxy.listener);
    bridge.Call("initialize", MinimumFetchInterval);
}

void AndroidFirebaseRemoteConfig::NativeFetchCall() {
    // The weak pointer lets a queued fetch lapse when the client is gone by its turn.
    MainQueue::Post([client = weak_from_this()] {
        if (const auto self = client.lock()) static_cast<AndroidFirebaseRemoteConfig&>(*self).Fetch();
    });
}

/// A fetch that cannot begin has failed, or everybody would wait for it for ever.
void AndroidFirebaseRemoteConfig::Fetch() {
    try {
        bridge.Call("fetch");
    } catch (const JavaError& error) {
        OnFetchFailed(error.what());
    }
}

bool AndroidFirebaseRemoteConfig::ParseDataFromResult(const AndroidFetchData& data) {
    Log::InfoFormat("{0} {1}.", "AndroidFirebaseRemoteConfig", "ParseDataFromResult");
    if (!data.Fetched && IsRemoteConfigLoaded()) return true;  // asked again too soon: nothing new
    // The map is changed in place because callers share it. Values that the new result lacks
    // disappear.
    remoteConfig->Clear();
    for (const auto& [key, value] : data.ChangedEntries) (*remoteConfig)[key] = value;
    return IsRemoteConfigLoaded();
}

void AndroidFirebaseRemoteConfig::OnValuesUpdated(const AndroidFetchData& data) {
    for (const auto& [key, value] : data.ChangedEntries) (*remoteConfig)[key] = value;
    // Removal comes last, so a key in both lists ends up removed.
    for (const std::string& key : data.RemovedKeys) remoteConfig->Remove(key);

    std::vector<std::string> names;
    // Each name is reported once: changed {a, b} and removed {b, c} give {a, b, c}.
    for (const auto* keys : {&data.ChangedKeys, &data.RemovedKeys})
        for (const std::string& key : *keys)
            if (std::ranges::find(names, key) == names.end()) names.push_back(key);
    OnFirebaseRemoteConfigUpdate(names);
}

DESCRIBE(AndroidFirebaseRemoteConfig, IFirebaseRemoteConfig) {}

}  // namespace Quorvane::Firebase::Android
