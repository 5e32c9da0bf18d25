/*
 * Passes consent requests on to a Java singleton, which Platform fetches and logs for each call.
 * Requests that wait for an answer take along a listener with one event for success and one for
 * failure; both hop to the main thread and end in the same callback, a failure as a result with an
 * error text. The rule set calls use no listener.
 */
#include "sdk/privacy_analytics/consent/AndroidUsercentricsNativeProxyWrapper.h"

#include "engine/core/Describe.h"
#include "engine/device/Java.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/MainThreadCall.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/consent/UsercentricsConfigNode.h"
#include "sdk/privacy_analytics/consent/UsercentricsConsentResult.h"

using namespace engine;

namespace Quorvane::Privacy::Usercentrics::Android {

using Configuration::UsercentricsConfigNode;
using PageCallback = std::function<void(const ConsentViewResult&)>;
using PlaceCallback = std::function<void(const UsercentricsLocalizationResult&)>;

// Appears in log lines only; the Java class of the listener is named in NewListener.
static constexpr const char* ListenerName = "AndroidUsercentricsNativeProxy";

// The instance is fetched anew each time, so no Java reference is held between calls.
static JavaRef Platform(const char* operation) {
    Log::InfoFormat("{0}::{1}", "AndroidUsercentricsNativeProxyWrapper", operation);
    Log::InfoFormat("{0}::{1}", ListenerName, operation);
    return Java::Class("com.quorvane.privacy.usercentrics.CoreUsercentrics").Call("getInstance").AsRef();
}

// One Java class serves pages and location requests alike; the caller decides by the names given
// to On which events it hears.
static JavaListener NewListener() {
    return JavaListener("com.quorvane.privacy.usercentrics.engineproxy.EngineProxyListener");
}

// Looked up at each use, so a page is shown with the settings of that moment. The callers read the
// node directly, so it has to be present in the configuration.
static std::shared_ptr<UsercentricsConfigNode> Settings() {
    return Core::Config()->GetConfigNode<UsercentricsConfigNode>(UsercentricsConfigNode::ConfigKey);
}

/// Without a text a failure would look like an answer.
static std::string TextOf(const std::string& errorMessage) {
    return errorMessage.empty() ? "Unknown error." : errorMessage;
}

// Serves both a failure told by Java and an answer that could not be read, so the caller handles
// them in one way.
static void OnResponseFailed(const PageCallback& callback, const std::string& errorMessage) {
    Log::ErrorFormat("{0}::{1} Error message: {2}", ListenerName, "OnResponseFailed", errorMessage);
    if (callback) callback(ConsentViewResult(TextOf(errorMessage)));
}

static void OnResponseReceived(const PageCallback& callback, const std::string& responseJsonString) {
    Log::InfoFormat("{0}::{1}", ListenerName, "OnResponseReceived");
    Log::Info(responseJsonString);
    // Declared outside the try block, which covers the parsing alone. An exception from the
    // callback is thus not taken for a bad answer, and the callback is not called a second time.
    UsercentricsConsentResult response;
    try {
        response = UsercentricsConsentResult::FromResponseJsonString(responseJsonString);
    } catch (const std::exception& error) {
        return OnResponseFailed(callback, error.what());
    }
    Log::InfoFormat("shouldCollectConsent: {0} count: {1}", response.shouldCollectConsent, response.consents->size());
    if (callback) callback(response.ToConsentViewResult());
}

// Both pages use the same pair of events. Each handler holds its own copy of the callback, so it
// stays valid after the method that showed the page has returned. The event names must match those
// the Java side raises.
static JavaListener PageListener(const PageCallback& callback) {
    return NewListener()
        .On("ResponseReceived",
            Utility::OnMainThread([callback](std::string json) { OnResponseReceived(callback, json); }))
        .On("ResponseFailed",
            Utility::OnMainThread([callback](std::string message) { OnResponseFailed(callback, message); }));
}

void AndroidUsercentricsNativeProxyWrapper::ShowFirstLayerIfNeeded(PageCallback callback) {
    const auto settings = Settings();
    // The arguments go by position and the layout as a plain number, so their order and the values
    // of the layout enum must agree with the Java method.
    Platform("ShowFirstLayerIfNeeded")
        .Call("showFirstLayerIfNeeded", PageListener(callback), settings->shouldPauseEngine, int(settings->popupLayout),
              settings->forcePopupDisplay);
}
void AndroidUsercentricsNativeProxyWrapper::ShowSecondLayer(PageCallback callback) {
    // Only the pause setting applies here; layout and forced display belong to the first layer.
    Platform("ShowSecondLayer").Call("showSecondLayer", PageListener(callback), Settings()->shouldPauseEngine);
}

void AndroidUsercentricsNativeProxyWrapper::ReinitializeConsent(const std::string& alternativeRuleSetId) {
    // Nothing comes back: the caller is not told how it ended.
    Platform("ReinitializeConsent").Call("reinitialize", alternativeRuleSetId);
}
bool AndroidUsercentricsNativeProxyWrapper::UsingAlternativeRuleSet() {
    // The answer is the return value of the Java call, so no listener is needed.
    return Platform("UsingAlternativeRuleSet").Call("usingAlternativeRuleSet").AsBool();
}
void AndroidUsercentricsNativeProxyWrapper::ResetRuleSet() {
    Platform("ResetRuleSet").Call("resetRuleSet");
}

static void OnGetLocalizationSucceeded(const PlaceCallback& callback, const std::string& country,
                                       const std::string& region) {
    Log::InfoFormat("{0}::{1} Country Code: {2}, Region Code: {3}", ListenerName, "OnGetLocalizationSucceeded", country,
                    region);
    // Two strings make a place, while the single string in OnGetLocalizationFailed makes an error.
    if (callback) callback({country, region});
}
static void OnGetLocalizationFailed(const PlaceCallback& callback, const std::string& errorMessage) {
    Log::ErrorFormat("{0}::{1} Error message: {2}", ListenerName, "OnGetLocalizationFailed", errorMessage);
    // An empty message is replaced here too, so that the failure can be told from a place.
    if (callback) callback(UsercentricsLocalizationResult(TextOf(errorMessage)));
}

void AndroidUsercentricsNativeProxyWrapper::CheckCountryAndRegion(PlaceCallback callback) {
    // Both handlers are attached before the listener is handed over, so neither answer can come
    // too early to be heard.
    JavaListener listener = NewListener();
    listener.On("GetLocalizationSucceeded", Utility::OnMainThread([callback](std::string country, std::string region) {
                    OnGetLocalizationSucceeded(callback, country, region);
                }));
    listener.On("GetLocalizationFailed",
                Utility::OnMainThread([callback](std::string message) { OnGetLocalizationFailed(callback, message); }));
    Platform("CheckCountryAndRegion").Call("checkCountryAndRegion", listener);
}

DESCRIBE(AndroidUsercentricsNativeProxyWrapper, UsercentricsNativeProxyWrapper) {}

}  // namespace Quorvane::Privacy::Usercentrics::Android
