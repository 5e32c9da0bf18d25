#include "sdk/privacy_analytics/messaging/AndroidFirebaseMessagingService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Firebase {

namespace Android {

static constexpr const char* ClassName = "AndroidFirebaseMessagingService";

static JavaRef Bridge() {
    return Java::Class("com.halvorn.plugins.firebase.messaging.HVFirebaseMessagingService");
}

void AndroidFirebaseMessagingService::OnInitialize() {
    Log::InfoFormat("{0}::Initialize", ClassName);
    androidNative->InitializationSucceeded.Subscribe(this,
                                                     &AndroidFirebaseMessagingService::RaiseInitializationSucceeded);
    androidNative->InitializationFailed.Subscribe(this, &AndroidFirebaseMessagingService::RaiseInitializationFailed);
    androidNative->MessageReceived.Subscribe(this, &AndroidFirebaseMessagingService::TakeMessage);
    androidNative->TokenReceived.Subscribe(this, &AndroidFirebaseMessagingService::TakeToken);
    Bridge().Call("setProxy", androidNative->MakeListener());
    Bridge().Call("fetchToken");
    androidNative->ProcessIntentExtras();
}

void AndroidFirebaseMessagingService::OnDeinitialize() {
    androidNative->InitializationSucceeded.Unsubscribe(this,
                                                       &AndroidFirebaseMessagingService::RaiseInitializationSucceeded);
    androidNative->InitializationFailed.Unsubscribe(this, &AndroidFirebaseMessagingService::RaiseInitializationFailed);
    androidNative->MessageReceived.Unsubscribe(this, &AndroidFirebaseMessagingService::TakeMessage);
    androidNative->TokenReceived.Unsubscribe(this, &AndroidFirebaseMessagingService::TakeToken);
}

void AndroidFirebaseMessagingService::TakeMessage(MessageData data) {
    lastMessageData = data.value_or(Entries());
    MessageReceived.Raise(data);
}
void AndroidFirebaseMessagingService::TakeToken(std::string token) {
    pushToken = token;
    TokenReceived.Raise(token);
}

bool AndroidFirebaseMessagingService::IsUsable(const char* operation) const {
    Log::InfoFormat("{0}::{1}", ClassName, operation);
    if (!IsInitialized()) Log::WarningFormat("{0} is not initialized. {1} does nothing.", ClassName, operation);
    return IsInitialized();
}

void AndroidFirebaseMessagingService::FetchMessages() {
    if (IsUsable("FetchMessages")) androidNative->ProcessIntentExtras();
}
void AndroidFirebaseMessagingService::ClearMessages() {
    if (IsUsable("ClearNotifications")) Bridge().Call("clearNotifications");
}
void AndroidFirebaseMessagingService::ManualRegisterNotification() {
    if (IsUsable("ManualRegisterNotification")) Bridge().Call("manualRegisterNotification");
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
