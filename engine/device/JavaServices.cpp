// The maker's own classes on the phone and what they answer. Whoever waits for an answer waits without end, so each
// of them comes.
#include "engine/device/JavaClass.h"

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/device/OnDisplay.h"
#include "engine/storage/Paths.h"

namespace engine {
namespace {

/// Calls a method of the listener with fixed values.
template <class... Args>
JavaAnswer Answering(const char* method, const Args&... values) {
    // The lambda copies the values but keeps `method` as a bare pointer, so it has to be a string
    // literal or something else that outlives the class table.
    return [=](const JavaCall& call) { call.Answer(method, values...); };
}

const JavaClass advertisingId("com.quorvane.gaid.GoogleAdvertisingId",
                              {{"static fetchAdvertisingIdInfo(listener)",
                                Answering("AdvertisingIdInfoReceived", false, "00000000-0000-0000-0000-000000000001",
                                          "")}});

// Privacy

/// Every service that code asks about: one that is left out reads as unknown and holds its SDK back.
constexpr const char* ConsentServices[] = {"42vRvlulK96R-F", "GqhZxB-iiydzEk", "Z0TcXjY0P",
                                           "ocv9HNX_g",      "4ejreT286",      "r7rvuoyDz"};

// Builds the answer as JSON text by hand, with a comma before each entry but the first. Two ids a
// and b would give
// {"consents":[{"templateId":"a","status":true},{"templateId":"b","status":true}],"shouldCollectConsent":false}.
// The ids go in unescaped, so they must contain no quote or backslash.
void GrantAll(const JavaCall& call) {
    std::string consents;
    for (const char* id : ConsentServices)
        consents += std::string(consents.empty() ? "" : ",") + R"({"templateId":")" + id + R"(","status":true})";
    call.Answer("ResponseReceived", R"({"consents":[)" + consents + R"(],"shouldCollectConsent":false})");
}

/// The player looks at his choices until he closes the page; all of them stay granted.
void ShowChoices(const JavaCall& call) {
    // Without a window nobody could close the page and the caller would wait without end, so the
    // answer goes out at once.
    if (!OnDisplay::isDrawn) return GrantAll(call);
    // The close function needs the page's number, which is known only once Add has returned. Both
    // sides therefore share this holder, atomic because the tap may come from another thread. It
    // starts at 0, which matches no page since numbers begin at 1.
    const auto page = std::make_shared<std::atomic<uint64_t>>(0);
    *page = OnDisplay::Add({.kind = OnDisplay::Kind::Page,
                            .picture = Paths::Package() + "/outside/pages/choices.png",
                            .close = [page, call] {
                                // Remove returns true to one caller only, so closing the page
                                // twice still sends a single answer.
                                if (OnDisplay::Remove(*page)) GrantAll(call);
                            }});
}

// Shared by three methods of consentPlatform: reinitialize sets it, resetRuleSet clears it and
// usingAlternativeRuleSet reports it. A restart at the Services stage clears it too, so a new run
// does not inherit the rule set of the last one.
std::atomic<bool> hasOtherRules{false};
void ForgetOtherRules() {
    hasOtherRules = false;
}
RESTART_HOOK(RestartStage::Services, ForgetOtherRules);

// The first layer grants everything without showing a page, while the second one goes through
// ShowChoices. The country is fixed and does not follow the device's locale. reinitialize ignores
// its text and merely notes that other rules are in force.
const JavaClass consentPlatform("com.quorvane.privacy.usercentrics.CoreUsercentrics",
                                {{"static getInstance()", OwnJavaClass},
                                 {"checkCountryAndRegion(listener)",
                                  Answering("GetLocalizationSucceeded", "DE", "DEBY")},
                                 {"showFirstLayerIfNeeded(listener, bool, int, bool)", GrantAll},
                                 {"showSecondLayer(listener, bool)", ShowChoices},
                                 {"reinitialize(text)", [](const JavaCall&) { hasOtherRules = true; }},
                                 {"resetRuleSet()", [](const JavaCall&) { hasOtherRules = false; }},
                                 {"usingAlternativeRuleSet()", [](const JavaCall&) { return hasOtherRules.load(); }}});

// The answer is the same whatever number is passed in.
const JavaClass ageRange("com.halvorn.useragerange.UserAgeRangeManager",
                         {{"static getAgeSignal(int, listener)", Answering("UserAgeRangeCallback", "Granted", "")}});

// Events and reports

const JavaClass appEvents("com.halvorn.tiktokappevents.TikTokSdkManager",
                          {{"static createTikTokConfig(text, text, text, bool)"},
                           {"static initializeSdk(listener)", Answering("OnSDKInitializeSucceeded")},
                           {"static startTrack()"},
                           {"static disableTrack()"},
                           {"static identify(text)"},
                           {"static logout()"}});

// Entries that consist of a signature alone bring no function of their own: the call is known
// here, but nothing is answered from this table.
const JavaClass appEventTracker("com.halvorn.tiktokappevents.TikTokEventTracker",
                                {{"static trackCustomEvent(text, text, object)"},
                                 {"static trackStandardEvent(text, text)"}});

// getAppInstanceId() has no listener among its arguments, so its answer depends on one found
// through the class name, as in JavaCall::AnswerWith.
const JavaClass analytics("com.halvorn.sdk.firebase.core.Analytics",
                          {{"static getInstance()", OwnJavaClass},
                           {"setEngineProxyListener(listener)"},
                           {"getAppInstanceId()", Answering("AppInstanceIdReceived", "demo-instance")},
                           {"static logEvent(text)"},
                           {"static logEvent(text, object)"},
                           {"static setConsent(bool)"},
                           {"static setUserId(text)"},
                           {"static setUserProperty(text, text)"},
                           {"static setSessionTimeoutDuration(long)"}});

// The four setCustomKey entries differ only in the kind of the second argument, so these kinds
// must stay exact. By JavaValue::Fits an int value also fits "float" once widening is allowed, but
// without widening it fits "int" alone.
const JavaClass crashReports("com.halvorn.sdk.firebase.FCrashlytics",
                             {{"static setCustomKey(text, text)"},
                              {"static setCustomKey(text, int)"},
                              {"static setCustomKey(text, float)"},
                              {"static setCustomKey(text, bool)"},
                              {"static logMessage(text)"},
                              {"static setUserId(text)"},
                              {"static reportException(text)"},
                              {"static setCrashlyticsCollectionEnabled(bool)"}});

// setProxy answers the listener it is handed. fetchToken has none among its arguments, so the
// token goes to a listener found by class name.
const JavaClass messaging("com.halvorn.plugins.firebase.messaging.HVFirebaseMessagingService",
                          {{"static setProxy(listener)", Answering("InitializeSucceeded")},
                           {"static fetchToken()", Answering("TokenFetchSucceeded", "demo-token")},
                           {"static clearNotifications()"},
                           {"static manualRegisterNotification()"}});

const JavaClass adQuality(Java::AdQuality, {{"static getInstance()", OwnJavaClass},
                                            {"initialize(object, text, object)"},
                                            {"changeUserId(text)"}});
// setUserId returns the builder itself, so that calls can be chained up to build(). The object
// that build() makes is new each time and does not carry the user id.
const JavaClass adQualityConfig(Java::AdQualityConfigBuilder,
                                {{"new()"},
                                 {"setUserId(text)", [](const JavaCall& call) { return call.self; }},
                                 {"build()", [](const JavaCall&) { return NewJavaObject("AdQualityConfig"); }}});

const JavaClass adSettings("com.facebook.ads.AdSettings", {{"static setDataProcessingOptions(list, int, int)"}});

// Store and permissions

const JavaClass rateMe("com.halvorn.rateme.RateMe",
                       {{"static requestAndLaunchReviewFlow(listener)", Answering("OnReviewFlowFinished")}});

// The request is granted whatever text is passed, and the answer names the notification permission
// in each case.
const JavaClass permissions("com.halvorn.nativepermissions.PermissionRequester",
                            {{"new()"},
                             {"requestAllPermissions(text, listener)",
                              Answering("OnPermissionGranted", "android.permission.POST_NOTIFICATIONS")}});

/// The first text names the store, the second one the page there. On a desktop that is a page like any other.
void OpenStorePage(const JavaCall& call) {
    // Where the window opens no addresses, as in a run without one to show them, the call ends
    // without effect. The bool and the last text of OpenDeeplinkWithIntent are not read, which
    // lets both store methods share this function.
    if (Device::window.opensAddresses) Device::OpenUrl(call[1].As<std::string>());
}

// The two methods that lead to a store page share one handler because their second argument is the
// page in both signatures. OpenAppDirectly has a single text and must not be given that handler,
// which reads call[1].
const JavaClass store("com.halvorn.crosspromotion.Store",
                      {{"static Open(text, text)", OpenStorePage},
                       {"static OpenDeeplinkWithIntent(text, text, bool, text)", OpenStorePage},
                       {"static OpenAppDirectly(text)"}});

}  // namespace
}  // namespace engine
