#include "sdk/privacy_analytics/remote_config/AndroidFirebaseRemoteConfig.h"

#include <algorithm>

#include "engine/core/Describe.h"
#include "sdk/privacy_analytics/remote_config/RemoteConfigHostComponentHandler.h"

using namespace engine;

namespace Quorvane::Firebase::Android {

using Self = AndroidFirebaseRemoteConfig;

void Self::OnInitialize(AndroidNativeProxy& proxy) {
    RemoteConfigHostComponentHandler::CreateRemoteConfigHostComponent();
    bridge = Java::Class("com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper").Call("getInstance").AsRef();
    bridge.Call("setEngineProxyListener", proxy.listener);
    bridge.Call("initialize", MinimumFetchInterval);
}

void Self::NativeFetchCall() {
    RemoteConfigHostComponentHandler::InvokeOnMainThread("fetch", [client = weak_from_this()] {
        if (const auto self = client.lock()) static_cast<Self&>(*self).Fetch();
    });
}

/// A fetch that cannot begin has failed, or everybody would wait for it for ever.
void Self::Fetch() {
    try {
        bridge.Call("fetch");
    } catch (const JavaError& error) {
        OnFetchFailed(error.what());
    }
}

bool Self::ParseDataFromResult(const AndroidFetchData& data) {
    Log::InfoFormat("{0} {1}.", "AndroidFirebaseRemoteConfig", "ParseDataFromResult");
    if (!data.Fetched && IsRemoteConfigLoaded()) return true;  // asked again too soon: nothing new
    remoteConfig->Clear();
    for (const auto& [key, value] : data.ChangedEntries) (*remoteConfig)[key] = value;
    return IsRemoteConfigLoaded();
}

void Self::OnValuesUpdated(const AndroidFetchData& data) {
    for (const auto& [key, value] : data.ChangedEntries) (*remoteConfig)[key] = value;
    for (const std::string& key : data.RemovedKeys) remoteConfig->Remove(key);

    std::vector<std::string> names;
    for (const auto* keys : {&data.ChangedKeys, &data.RemovedKeys})
        for (const std::string& key : *keys)
            if (std::ranges::find(names, key) == names.end()) names.push_back(key);
    OnFirebaseRemoteConfigUpdate(names);
}

DESCRIBE(AndroidFirebaseRemoteConfig, IFirebaseRemoteConfig) {}

}  // namespace Quorvane::Firebase::Android
