#include "sdk/privacy_analytics/messaging/AndroidFirebaseMessagingNativeProxy.h"

#include <stdexcept>

#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonProperty.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using namespace Quorvane::Serialization::Json;

namespace Quorvane::Firebase {

using Entries = AndroidFirebaseMessagingNativeProxy::MessageData::value_type;

static constexpr const char *ClassName = "AndroidFirebaseMessagingNativeProxy", *MessageIdKey = "google.message_id";

static bool IsOwnKey(const std::string& key) {
    return key.starts_with("halvorn.");
}

JavaListener AndroidFirebaseMessagingNativeProxy::MakeListener() {
    JavaListener listener("com.halvorn.plugins.firebase.messaging.JavaNativeProxy");
    const auto hear = [&]<class... Args>(const char* name,
                                         void (AndroidFirebaseMessagingNativeProxy::*method)(Args...)) {
        listener.On(name, std::function([self = weak_from_this(), method](Args... values) {
                        Utility::ThreadUtility::ExecuteOnMainThread([=] {
                            if (const auto proxy = self.lock()) (proxy.get()->*method)(values...);
                        });
                    }));
    };
    hear("InitializeSucceeded", &AndroidFirebaseMessagingNativeProxy::InitializeSucceeded);
    hear("TokenFetchSucceeded", &AndroidFirebaseMessagingNativeProxy::TokenFetchSucceeded);
    hear("TokenFetchFailed", &AndroidFirebaseMessagingNativeProxy::TokenFetchFailed);
    hear("RemoteMessageReceived", &AndroidFirebaseMessagingNativeProxy::RemoteMessageReceived);
    return listener;
}

void AndroidFirebaseMessagingNativeProxy::InitializeSucceeded() {
    Log::InfoFormat("{0} {1}.", ClassName, "InitializeSucceeded");
    InitializationSucceeded.Raise();
}
void AndroidFirebaseMessagingNativeProxy::TokenFetchSucceeded(std::string token) {
    Log::InfoFormat("{0} {1}.", ClassName, "TokenFetchSucceeded");
    TokenReceived.Raise(token);
}
void AndroidFirebaseMessagingNativeProxy::TokenFetchFailed(std::string message) {
    Log::InfoFormat("{0} {1} '{2}'.", ClassName, "TokenFetchFailed", message);
    InitializationFailed.Raise();
}

/// Throws for a text that is no message.
static Entries ReadMessage(const std::string& json) {
    const auto data = Json::GetPropertyTreeFromJson(json)->GetPropertyTree("data");
    if (!data || data->HasSequentialLayout) throw std::runtime_error("The message has no data object.");
    Entries entries;
    const auto take = [&](const std::string& key, const std::string& value) {
        Log::InfoFormat("Notification data {0}", key);  // what players are told is nobody else's business
        if (IsOwnKey(key)) entries[key] = value;
    };
    for (const auto& [key, property] : data->Properties())
        take(key, JsonProperty::TypeOf(*property) == JsonObjectType::Null ? "" : property->Value());
    for (const auto& [key, tree] : data->PropertyTrees()) take(key, Json::GetJsonFromPropertyTree(*tree));
    return entries;
}

void AndroidFirebaseMessagingNativeProxy::RemoteMessageReceived(std::string json) {
    Log::InfoFormat("{0} {1}.", ClassName, "RemoteMessageReceived");
    MessageData data;
    try {
        data = ReadMessage(json);
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} Error while loading json\n{1}", ClassName, error.what());
    }
    MessageReceived.Raise(data);
}

void AndroidFirebaseMessagingNativeProxy::ProcessIntentExtras() {
    Log::InfoFormat("{0}::ProcessIntentExtras", ClassName);
    const JavaValue extras = Java::Class(Java::HostActivity).Field("currentActivity").Call("getIntentExtras");
    if (extras.IsNull()) return Log::Info("Intent extras null");
    Log::InfoFormat("Intent extras size: {0}", extras.Call("size").AsInt());

    Entries data;
    std::optional<std::string> messageId;
    for (const JavaValue& entry : extras.Call("keySet").Call("toArray").AsList()) {
        const std::string key = entry.As<std::string>();
        const JavaValue object = extras.Call("get", key);
        const std::string value = object.IsNull() ? "" : object.Call("toString").As<std::string>();
        if (key == MessageIdKey) messageId = value;
        if (IsOwnKey(key)) data[key] = value;
        Log::InfoFormat("Intent extras {0}", key);
    }
    if (!messageId) return;
    Log::Info("Intent extras contain message, storing data");
    if (!processedNotifications.insert(*messageId).second) return;
    Log::Info("Intent extras contain new message, sending event");
    MessageReceived.Raise(data);
}

}  // namespace Quorvane::Firebase
