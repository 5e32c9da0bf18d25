#include "sdk/privacy_analytics/app_events/AndroidTikTokAppEventsService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/app_events/TikTokEventTrackerBridge.h"

using namespace engine;

namespace Quorvane::TikTokAppEvents::Android {

using Self = AndroidTikTokAppEventsService;

static JavaRef Manager() {
    return Java::Class("com.halvorn.tiktokappevents.TikTokSdkManager");
}

void Self::TrackCustomEvent(const std::string& eventName, const OptionalText& eventId,
                            const std::optional<Parameters>& parameters) {
    if (parameters)
        Log::InfoFormat("{0}::TrackCustomEvent eventName={1}, eventId={2}, paramCount={3}", ClassName(), eventName,
                        eventId, parameters->Count());
    else if (eventId)
        Log::InfoFormat("{0}::TrackCustomEvent eventName={1}, eventId={2}", ClassName(), eventName, eventId);
    else
        Log::InfoFormat("{0}::TrackCustomEvent eventName={1}", ClassName(), eventName);
    TikTokEventTrackerBridge::TrackCustomEvent(eventName, eventId, parameters);
}

void Self::TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId) {
    if (eventId)
        Log::InfoFormat("{0}::TrackStandardEvent eventName={1}, eventId={2}", ClassName(), eventName, eventId);
    else
        Log::InfoFormat("{0}::TrackStandardEvent eventName={1}", ClassName(), eventName);
    TikTokEventTrackerBridge::TrackStandardEvent(eventName, eventId);
}

void Self::CreateTikTokConfig(const TikTokConfigData& data) {
    Log::InfoFormat("{0}::CreateTikTokConfig with enable debug: {1}", ClassName(), data.enableDebugMode);
    Manager().Call("createTikTokConfig", data.androidAccessToken, data.androidAppId, data.androidTiktokAppId,
                   data.enableDebugMode);
}
void Self::StartTrack() {
    Log::InfoFormat("{0}::StartTrack", ClassName());
    Manager().Call("startTrack");
}
void Self::DisableTrack() {
    Log::InfoFormat("{0}::DisableTrack", ClassName());
    Manager().Call("disableTrack");
}
void Self::Identify(const std::string& userIdentifier) {
    Log::InfoFormat("{0}::Identify", ClassName());
    Manager().Call("identify", userIdentifier);
}
void Self::Logout() {
    Log::InfoFormat("{0}::Logout", ClassName());
    Manager().Call("logout");
}

void Self::InitializeSDKNative() {
    eventsProxy->SDKInitializationSucceeded.Subscribe(this, &Self::HandleSuccess);
    eventsProxy->SDKInitializationFailed.Subscribe(this, &Self::HandleFailure);
    Log::InfoFormat("{0}::InitializeSDK", ClassName());
    Manager().Call("initializeSdk", eventsProxy->MakeListener());
}

void Self::StopListening() {
    eventsProxy->SDKInitializationSucceeded.Unsubscribe(this, &Self::HandleSuccess);
    eventsProxy->SDKInitializationFailed.Unsubscribe(this, &Self::HandleFailure);
}

void Self::HandleSuccess() {
    StopListening();
    Log::InfoFormat("{0}::SDKInitializationSucceeded", ClassName());
    OnSDKInitialized();
}

void Self::HandleFailure(int code, std::string message) {
    StopListening();
    Log::ErrorFormat("{0}::SDKInitializationFailed: errorCode={1}, errorMessage={2}", ClassName(), code, message);
    OnSDKInitializationFailed(code, message);
}

DESCRIBE(AndroidTikTokAppEventsService, TikTokAppEventsService) {
    MARK(RequiredServicesAttribute{"Quorvane.Privacy.IConsentService", "Quorvane.Attribution.IAttributionService"});
    MARK(InitializeAfterServicesAttribute{"Quorvane.Firebase.IFirebaseRemoteConfigService"});
}

}  // namespace Quorvane::TikTokAppEvents::Android
