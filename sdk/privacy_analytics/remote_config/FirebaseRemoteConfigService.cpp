#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/core/ThreadUtility.h"

using namespace engine;
using Quorvane::Utility::ThreadUtility;

namespace Quorvane::Firebase {

using Self = FirebaseRemoteConfigService;

static JavaRef Bridge() {
    return Java::Class("com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper").Call("getInstance").AsRef();
}

void Self::OnInitialize() {
    /// The phone calls on its own thread.
    const auto later = [self = Ref(this)](auto method, auto... values) {
        ThreadUtility::ExecuteOnMainThread([=] {
            if (self) ((*self).*method)(values...);
        });
    };
    JavaListener listener("com.quorvane.firebase.remoteconfig.engineproxy.JavaNativeProxy");
    listener.On("InitializeSucceeded", [later] { later(&Self::TakeInitialized); });
    listener.On("FetchSucceeded", [later](JavaRef data) { later(&Self::TakeFetched, Read(data)); });
    listener.On("FetchFailed", [later] { later(&Self::TakeFetched, Update()); });
    listener.On("UpdateValues", [later](JavaRef data) { later(&Self::TakeUpdate, Read(data)); });

    constexpr int64_t minimumFetchInterval = 3600;  // seconds
    const JavaRef bridge = Bridge();
    bridge.Call("setEngineProxyListener", listener);
    bridge.Call("initialize", minimumFetchInterval);
}

Self::Update Self::Read(const JavaRef& data) {
    Update update{data.Field("fetched").AsBool(), {}, {}};
    const JavaValue entries = data.Call("getChangedEntries"), removed = data.Call("getRemovedEntries");
    for (int i = 0; i < entries.Call("size").AsInt(); ++i) {
        const JavaValue entry = entries.Call("get", i);
        update.changed[entry.Field("key").As<std::string>()] = entry.Field("value").As<std::string>();
    }
    if (!removed.IsNull())
        for (int i = 0; i < removed.Call("size").AsInt(); ++i)
            update.removed.push_back(removed.Call("get", i).As<std::string>());
    return update;
}

void Self::TakeInitialized() {
    isRemoteConfigInitialized = true;
    FirebaseRemoteConfigInitializedSuccessful.Raise();
}

void Self::Apply(const Update& update) {
    for (const auto& [key, value] : update.changed) (*values)[key] = value;
    for (const std::string& key : update.removed) values->Remove(key);
}

void Self::TakeFetched(const Update& update) {
    const bool succeeded = update.isFetched && !update.changed.IsEmpty();
    if (succeeded) Apply(update);
    if (fetch) fetch->Set(succeeded ? values : nullptr);
}

void Self::TakeUpdate(const Update& update) {
    Apply(update);
    std::vector<std::string> names;
    for (const auto& [key, value] : update.changed) names.push_back(key);
    RemoteConfigUpdated.Raise(values, names);
}

Task<Self::SharedValues> Self::FetchRemoteConfigAsync() {
    if (!IsFetching()) {
        fetch.emplace();
        Bridge().Call("fetch");
    }
    return fetch->GetTask();
}

void Self::FetchRemoteConfig() {
    FetchRemoteConfig([this](const SharedValues& loaded) { RemoteConfigLoadingSucceeded.Raise(loaded); },
                      [this] { RemoteConfigLoadingFailed.Raise(); });
}

static Task<> Report(Ref<Self> self, Task<Self::SharedValues> fetched,
                     std::function<void(const Self::SharedValues&)> successCallback,
                     std::function<void()> failCallback) {
    const Self::SharedValues loaded = co_await fetched;
    if (!self) co_return;
    if (loaded)
        successCallback(loaded);
    else if (failCallback)
        failCallback();
}

void Self::FetchRemoteConfig(std::function<void(const SharedValues&)> successCallback,
                             std::function<void()> failCallback) {
    (void)Report(this, FetchRemoteConfigAsync(), std::move(successCallback), std::move(failCallback));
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
