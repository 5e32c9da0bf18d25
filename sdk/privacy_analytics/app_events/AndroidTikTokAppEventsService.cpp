/*
 * Passes the service's work to Java: settings, tracking and identity go to the library's manager
 * class, events to TikTokEventTrackerBridge. InitializeSDKNative subscribes to the two events of
 * eventsProxy and then calls the library. HandleSuccess or HandleFailure hears the outcome, drops
 * both subscriptions and reports to the base class, which decides what comes next. The
 * subscriptions thus last for one attempt at a time.
 */
#include "sdk/privacy_analytics/app_events/AndroidTikTokAppEventsService.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/app_events/TikTokEventTrackerBridge.h"

using namespace engine;

namespace Quorvane::TikTokAppEvents::Android {

static JavaRef Manager() {
    return Java::Class("com.halvorn.tiktokappevents.TikTokSdkManager");
}

// Picks the log line by what was given. Parameters come first, so an empty map without an id still
// logs paramCount=0. Only their count is logged, not their values.
void AndroidTikTokAppEventsService::TrackCustomEvent(const std::string& eventName, const OptionalText& eventId,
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

void AndroidTikTokAppEventsService::TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId) {
    if (eventId)
        Log::InfoFormat("{0}::TrackStandardEvent eventName={1}, eventId={2}", ClassName(), eventName, eventId);
    else
        Log::InfoFormat("{0}::TrackStandardEvent eventName={1}", ClassName(), eventName);
    TikTokEventTrackerBridge::TrackStandardEvent(eventName, eventId);
}

void AndroidTikTokAppEventsService::CreateTikTokConfig(const TikTokConfigData& data) {
    Log::InfoFormat("{0}::CreateTikTokConfig with enable debug: {1}", ClassName(), data.enableDebugMode);
    // Java takes the access token first, then the two app ids, while TikTokConfigData begins with
    // androidAppId. All three are strings, so a swap would still compile.
    Manager().Call("createTikTokConfig", data.androidAccessToken, data.androidAppId, data.androidTiktokAppId,
                   data.enableDebugMode);
}
void AndroidTikTokAppEventsService::StartTrack() {
    Log::InfoFormat("{0}::StartTrack", ClassName());
    Manager().Call("startTrack");
}
void AndroidTikTokAppEventsService::DisableTrack() {
    Log::InfoFormat("{0}::DisableTrack", ClassName());
    Manager().Call("disableTrack");
}
void AndroidTikTokAppEventsService::Identify(const std::string& userIdentifier) {
    // The identifier itself is kept out of the log.
    Log::InfoFormat("{0}::Identify", ClassName());
    Manager().Call("identify", userIdentifier);
}
void AndroidTikTokAppEventsService::Logout() {
    Log::InfoFormat("{0}::Logout", ClassName());
    Manager().Call("logout");
}

void AndroidTikTokAppEventsService::InitializeSDKNative() {
    // Subscribed before the call, so that no report can come before there is a handler for it.
    eventsProxy->SDKInitializationSucceeded.Subscribe(this, &AndroidTikTokAppEventsService::HandleSuccess);
    eventsProxy->SDKInitializationFailed.Subscribe(this, &AndroidTikTokAppEventsService::HandleFailure);
    Log::InfoFormat("{0}::InitializeSDK", ClassName());
    try {
        Manager().Call("initializeSdk", eventsProxy->MakeListener());
    } catch (const JavaError& error) {  // no report would follow, and a later answer of the player could not try again
        // Goes the same way as a reported failure, so the subscriptions end and isInitializing is
        // cleared; -1 marks a call that threw.
        HandleFailure(-1, error.what());
    }
}

// Ends both subscriptions, whichever event came, because the next attempt subscribes to both
// again.
void AndroidTikTokAppEventsService::StopListening() {
    eventsProxy->SDKInitializationSucceeded.Unsubscribe(this, &AndroidTikTokAppEventsService::HandleSuccess);
    eventsProxy->SDKInitializationFailed.Unsubscribe(this, &AndroidTikTokAppEventsService::HandleFailure);
}

void AndroidTikTokAppEventsService::HandleSuccess() {
    StopListening();
    Log::InfoFormat("{0}::SDKInitializationSucceeded", ClassName());
    OnSDKInitialized();
}

void AndroidTikTokAppEventsService::HandleFailure(int code, std::string message) {
    StopListening();
    Log::ErrorFormat("{0}::SDKInitializationFailed: errorCode={1}, errorMessage={2}", ClassName(), code, message);
    OnSDKInitializationFailed(code, message);
}

DESCRIBE(AndroidTikTokAppEventsService, TikTokAppEventsService) {
    MARK(RequiredServicesAttribute{"Quorvane.Privacy.IConsentService", "Quorvane.Attribution.IAttributionService"});
    // This gives only an order: OnInitialize copes without the remote config service, but not
    // without the two above.
    MARK(InitializeAfterServicesAttribute{"Quorvane.Firebase.IFirebaseRemoteConfigService"});
}

}  // namespace Quorvane::TikTokAppEvents::Android
