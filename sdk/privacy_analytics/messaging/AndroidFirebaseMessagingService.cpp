#include "sdk/privacy_analytics/messaging/AndroidFirebaseMessagingService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/core/ThreadUtility.h"

using namespace engine;

namespace Quorvane::Firebase {

namespace Android {

static JavaRef Bridge() { return Java::Class("com.halvorn.plugins.firebase.messaging.HVFirebaseMessagingService"); }

void AndroidFirebaseMessagingService::OnInitialize() {
    JavaListener listener("com.halvorn.plugins.firebase.messaging.JavaNativeProxy");
    listener.On("InitializeSucceeded", [] {});
    listener.On("TokenFetchSucceeded", [self = Ref(this)](std::string token) {
        Utility::ThreadUtility::ExecuteOnMainThread([self, token] {
            if (self) self->TakeToken(token);
        });
    });
    Bridge().Call("setProxy", listener);
    Bridge().Call("fetchToken");
}

void AndroidFirebaseMessagingService::TakeToken(const std::string& token) {
    pushToken = token;
    TokenReceived.Raise(token);
}

void AndroidFirebaseMessagingService::ClearMessages() { Bridge().Call("clearNotifications"); }
void AndroidFirebaseMessagingService::ManualRegisterNotification() { Bridge().Call("manualRegisterNotification"); }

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
