#include "sdk/privacy_analytics/messaging/AndroidFirebaseMessagingService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Firebase {

namespace Android {

using Self = AndroidFirebaseMessagingService;

static constexpr const char* ClassName = "AndroidFirebaseMessagingService";

static JavaRef Bridge() { return Java::Class("com.halvorn.plugins.firebase.messaging.HVFirebaseMessagingService"); }

void Self::OnInitialize() {
    Log::InfoFormat("{0}::Initialize", ClassName);
    androidNative->InitializationSucceeded.Subscribe(this, &Self::RaiseInitializationSucceeded);
    androidNative->InitializationFailed.Subscribe(this, &Self::RaiseInitializationFailed);
    androidNative->MessageReceived.Subscribe(this, &Self::TakeMessage);
    androidNative->TokenReceived.Subscribe(this, &Self::TakeToken);
    Bridge().Call("setProxy", androidNative->MakeListener());
    Bridge().Call("fetchToken");
    androidNative->ProcessIntentExtras();
}

void Self::OnDeinitialize() {
    androidNative->InitializationSucceeded.Unsubscribe(this, &Self::RaiseInitializationSucceeded);
    androidNative->InitializationFailed.Unsubscribe(this, &Self::RaiseInitializationFailed);
    androidNative->MessageReceived.Unsubscribe(this, &Self::TakeMessage);
    androidNative->TokenReceived.Unsubscribe(this, &Self::TakeToken);
}

void Self::TakeMessage(MessageData data) {
    lastMessageData = data;
    MessageReceived.Raise(data);
}
void Self::TakeToken(std::string token) {
    pushToken = token;
    TokenReceived.Raise(token);
}

void Self::FetchMessages() {
    Log::InfoFormat("{0}::FetchMessages", ClassName);
    androidNative->ProcessIntentExtras();
}
void Self::ClearMessages() {
    Log::InfoFormat("{0}::ClearNotifications", ClassName);
    Bridge().Call("clearNotifications");
}
void Self::ManualRegisterNotification() {
    Log::InfoFormat("{0}::ManualRegisterNotification", ClassName);
    Bridge().Call("manualRegisterNotification");
}

DESCRIBE(AndroidFirebaseMessagingService, IFirebaseMessagingService) {
    MARK(RequiredServicesAttribute{"Quorvane.Firebase.IFirebaseService"});
}

}  // namespace Android

DESCRIBE(IFirebaseMessagingService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}

}  // namespace Quorvane::Firebase
