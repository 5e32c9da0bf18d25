/*
 * Sends the general events: screen size, ad display, fill, failure and clicks, the install's
 * campaign, and whether the device is a fast one. Each receiver may be absent and is checked
 * before use. Click switches come from the local node when the object is built and may be replaced
 * by remote values in SetConfiguration, which also judges the device. Events that had to wait for
 * consent are sent from OnConsentChanged. Conversion data sets user properties and stores the
 * install source that the filters of AdImpressionTracking read.
 */
#include "sdk/privacy_analytics/business_logic/BasicAnalyticsTracking.h"

#include <cmath>

#include "engine/core/Threads.h"
#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"

using namespace engine;
using Quorvane::Attribution::IAttributionService;

namespace Quorvane::BusinessLogic {

static constexpr const char *className = "BasicAnalyticsTracking", *highPerformanceDevice = "high_performance_device";

// Works out the screen's diagonal in inches, dividing pixels by density separately for each axis.
// 1200 x 1920 at 240 dpi is 5 x 8 inches, about 9.4 across, a tablet; 1080 x 2400 at 400 dpi is
// 2.7 x 6, about 6.6, a phone.
static bool IsTablet() {
    constexpr float smallestTablet = 7;  // inches
    // An empty Java object that getMetrics fills in, so its fields mean nothing before that call.
    const JavaRef metrics = Java::New("android.util.DisplayMetrics");
    Java::Class(Java::HostActivity)
        .Field("currentActivity")
        .Call("getWindowManager")
        .Call("getDefaultDisplay")
        .Call("getMetrics", metrics);
    const Vector2 size = Device::facts.screenSize;
    return std::hypot(size.x / metrics.Field("xdpi").AsFloat(), size.y / metrics.Field("ydpi").AsFloat()) >=
           smallestTablet;
}

BasicAnalyticsTracking::BasicAnalyticsTracking(const Node& node)
    : firebaseService(Core::GetService<Firebase::IFirebaseService>()),
      facebookService(Core::GetService<Facebook::IFacebookService>()),
      tikTokAppEventsService(Core::GetService<TikTokAppEvents::ITikTokAppEventsService>()),
      attributionService(Core::GetService<IAttributionService>()) {
    // Without consent the report isn't used up: ReportScreen is not entered, and OnConsentChanged
    // does it later.
    if (firebaseService && firebaseService->HasConsent()) ReportScreen();
    // With no remote values this takes the node's click switches and leaves the device unjudged.
    SetConfiguration(node, nullptr);
}

void BasicAnalyticsTracking::OnConsentChanged(bool hasConsent) {
    if (!hasConsent) return;
    // The task holds only a weak pointer, so waiting in the queue doesn't keep the tracker alive;
    // if it is gone by then, nothing is sent.
    MainQueue::Post([tracking = weak_from_this()] {  // the phone's analytics hear of the consent right after this event
        const auto self = tracking.lock();
        if (!self) return;
        self->ReportScreen();
        // Makes up for a verdict that came before the consent, when CheckHighPerformanceDevice had
        // to leave the analytics out.
        if (self->isHighPerformanceDevice) self->LogEventOnceFirebase(highPerformanceDevice);
    });
}

void BasicAnalyticsTracking::ReportScreen() {
    // The flag is set before the screen is measured, and on tablets too, so the Java calls are
    // made at most once for each tracker.
    if (std::exchange(isScreenReported, true) || IsTablet()) return;
    LogEventOnceFirebase("no_tablet");
    eventHistory->AddToHistory("firebase: no_tablet");
}

// These three wrappers do nothing without the analytics service. Callers that also write to the
// history check for it themselves, so that the history doesn't list events that weren't sent.
void BasicAnalyticsTracking::LogEventFirebase(const std::string& name, const Firebase::EventParameters& parameters) {
    if (firebaseService) firebaseService->LogEvent(name, parameters);
}
void BasicAnalyticsTracking::LogEventOnceFirebase(const std::string& name) {
    if (firebaseService) firebaseService->LogEventOnce(name);
}
void BasicAnalyticsTracking::SetUserPropertyFirebase(const std::string& name, const std::string& value) {
    if (firebaseService) firebaseService->SetUserPropertyString(name, value);
}

void BasicAnalyticsTracking::TrackAdDisplay(const std::string& adType, const std::string& placement) {
    if (!firebaseService) return;
    LogEventFirebase("ad", {{"ad_type", adType}, {"ad_location", placement}});
    // A rewarded ad counts twice on purpose of the names: "rewarded" at "shop" sends both "ad" and
    // "ad_video", but leaves one line in the history.
    if (adType == "rewarded") LogEventFirebase("ad_video", {{"ad_location", placement}});
    eventHistory->AddToHistory("ad: " + adType + " - " + placement);
}

void BasicAnalyticsTracking::TrackAdFill(const std::string& adType) {
    // Unlike display and failure, a missing service is noted in the history here.
    if (!firebaseService) return eventHistory->AddToHistory("No firebase service.");
    LogEventFirebase("ad_fill", {{"ad_type", adType}});
    eventHistory->AddToHistory("ad_fill: " + adType);
}

void BasicAnalyticsTracking::TrackAdFail(const std::string& adType, const std::string& placement) {
    if (!firebaseService) return;
    LogEventFirebase("ad_fail", {{"ad_type", adType}, {"ad_location", placement}});
    eventHistory->AddToHistory("ad_fail: " + adType + " - " + placement);
}

// The kind of click picks both the event name and the set of switches. A receiver hears of it only
// if its switch is on and its service exists.
void BasicAnalyticsTracking::TrackAdClick(bool isCrossPromotion) {
    const ClickSwitches& hears = isCrossPromotion ? crossPromotionClicks : mediationClicks;
    const std::string event = isCrossPromotion ? "cp_click" : "mediation_click";
    if (hears.facebook && facebookService) {
        facebookService->LogEvent(event);
        eventHistory->AddToHistory("facebook: " + event);
    }
    if (hears.mmp && attributionService) {
        attributionService->SendEvent(event);
        eventHistory->AddToHistory("mmp: " + event);
    }
    if (hears.tikTok && tikTokAppEventsService) {
        tikTokAppEventsService->TrackCustomEvent(event);
        eventHistory->AddToHistory("tiktok: " + event);
    }
}

/// Nothing when it is absent or null.
static std::optional<std::string> ReadText(const IAttributionService::Data& data, const std::string& key) {
    const Value* value = data.Find(key);
    if (!value || !*value) return {};
    // The cast below is valid only for a text, so any other kind throws; ConversionDataReceived
    // catches it.
    if (value->Type().kind != Kind::Text) throw std::runtime_error("\"" + key + "\" is not a text");
    return *static_cast<const std::string*>(value->Data());
}

// The reads run in order and the first value of a wrong kind ends them, but what was set before
// stays. If "campaign" is a number, the install source is stored while campaign and creative are
// not set.
void BasicAnalyticsTracking::ConversionDataReceived(IAttributionService::Data conversionData) {
    try {
        ReadInstallSource(conversionData);
        if (const auto campaign = ReadText(conversionData, "campaign")) SetUserPropertyFirebase("campaign", *campaign);
        if (const auto creative = ReadText(conversionData, "af_ad")) SetUserPropertyFirebase("creative", *creative);
    } catch (const std::exception& error) {
        Log::WarningFormat("AppsFlyerProvider :: onConversionDataSuccess :: {0}", error.what());
    }
}

void BasicAnalyticsTracking::ReadInstallSource(const IAttributionService::Data& conversionData) {
    const auto status = ReadText(conversionData, "af_status");
    // Without a status nothing is known, so the source stored earlier stands.
    if (!status) return;
    std::string source = "organic";
    // Every status but "Non-organic" counts as organic, and so does a non-organic install that
    // names no media source.
    if (status == "Non-organic") source = ReadText(conversionData, "media_source").value_or(source);
    SetUserPropertyFirebase("ad_network", source);
    SettingsStore::SetText(AdSourceKey, source);
}

void BasicAnalyticsTracking::ConversionDataFail(std::string error) {
    Log::WarningFormat("{0} :: {1} :: Fail to received conversion data with error => {2}", className,
                       "ConversionDataFail", error);
    ExpectConversionData();
}

void BasicAnalyticsTracking::SetConfiguration(const Node& node, const RemoteValues& remoteValues) {
    // The values are matched to the switches by position: Facebook, attribution, TikTok. All are
    // of one type, so a swap would still compile. Each call starts again from the node, so a
    // remote value from an earlier call doesn't linger.
    mediationClicks = {node->facebookMediationClickedEvents, node->mmpMediationClickedEvents,
                       node->tiktokMediationClickedEvents};
    crossPromotionClicks = {node->facebookCrossPromotionClickedEvents, node->mmpCrossPromotionClickedEvents,
                            node->tikTokCrossPromotionClickedEvents};
    if (!remoteValues || !node->importFirebaseConfig) return;
    // A remote switch wins in both directions, and an absent one leaves the node's value: true
    // with no remote key stays true, true with a remote false becomes false.
    const auto read = [&](const char* key, bool& isOn) {
        isOn = Firebase::ReadSwitch(remoteValues, key).value_or(isOn);
    };
    read("MEDIATION_CLICK_FB", mediationClicks.facebook);
    read("MEDIATION_CLICK_TIKTOK", mediationClicks.tikTok);
    read("MEDIATION_CLICK_MMP", mediationClicks.mmp);
    read("CP_CLICK_FB", crossPromotionClicks.facebook);
    read("CP_CLICK_TIKTOK", crossPromotionClicks.tikTok);
    read("CP_CLICK_MMP", crossPromotionClicks.mmp);
    CheckHighPerformanceDevice(remoteValues);
}

/// Without a list of models the last verdict stands.
bool BasicAnalyticsTracking::IsHighPerformanceDevice(const RemoteValues& remoteValues) const {
    // The list is searched as one text for the model's name, letter case included, so it doesn't
    // matter how the names are separated.
    const std::string* models = remoteValues->Find("HIGH_PERFORMANCE_DEVICES");
    return models ? models->find(Device::facts.model) != std::string::npos : isHighPerformanceDevice;
}

/// The campaigns hear of it again with each configuration, the analytics once.
void BasicAnalyticsTracking::CheckHighPerformanceDevice(const RemoteValues& remoteValues) {
    // Stored even when the analytics can't be told yet, because OnConsentChanged reads it later.
    isHighPerformanceDevice = IsHighPerformanceDevice(remoteValues);
    if (!isHighPerformanceDevice) return;
    // On by default: an absent key lets the event through, and only "false" in any letter case
    // stops it.
    const auto isUnlessFalse = [&](const char* key) {
        const std::string* text = remoteValues->Find(key);
        return !text || Upper(*text, Locale::Invariant()) != "FALSE";
    };
    if (firebaseService && firebaseService->HasConsent()) LogEventOnceFirebase(highPerformanceDevice);
    if (facebookService && isUnlessFalse("HIGH_PERFORMANCE_FACEBOOK_TRACKING"))
        facebookService->LogEvent(highPerformanceDevice);
    if (tikTokAppEventsService && isUnlessFalse("HIGH_PERFORMANCE_TIKTOK_TRACKING"))
        tikTokAppEventsService->TrackCustomEvent(highPerformanceDevice);
    // Here the default is the other way round: the switch must be present and on.
    if (attributionService && Firebase::ReadSwitch(remoteValues, "HIGH_PERFORMANCE_APPSFLYER_TRACKING") == true)
        attributionService->SendEvent(highPerformanceDevice);
}

}  // namespace Quorvane::BusinessLogic
