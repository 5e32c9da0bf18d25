/*
 * Replaces the analytics, attribution and social services with doubles that turn calls into lines
 * of text. Note adds each line to one list shared by all receivers, and Heard or HeardBy takes the
 * lines out again for a test to compare. Calls without a Note leave no trace, so tests cannot see
 * them. The Trackers fixture serves tests that construct a tracker directly, without starting the
 * business logic service.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/core/Static.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicConfigNode.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"
#include "sdk/privacy_analytics/social_network/IFacebookService.h"
#include "tests/support/OwnNeighbours.h"

/// The services that trackers report to. They only note what they hear: "analytics ad_impression".
namespace Receivers {

using namespace Quorvane;

// One list for all, so the order of calls is kept across receivers.
inline engine::Static<std::vector<std::string>> heard;

/// What was heard since the last question.
inline std::vector<std::string> Heard() {
    // Hands over the lines and leaves an empty list in one step. A second call right after gives
    // nothing.
    return std::exchange(heard.Value(), {});
}
/// The part of one receiver, without its name.
inline std::vector<std::string> HeardBy(const std::string& receiver) {
    // Empties the whole list, so lines of other receivers are lost as well; compare Heard itself
    // when they matter. The space in the comparison keeps a longer name with the same beginning
    // apart. "friends custom_iap_fb_sdk" becomes "custom_iap_fb_sdk".
    std::vector<std::string> own;
    for (const std::string& line : Heard())
        if (line.starts_with(receiver + " ")) own.push_back(line.substr(receiver.size() + 1));
    return own;
}
inline void Note(const char* receiver, const std::string& what) {
    // The brackets make a string of the right part first; two plain character pointers could not
    // be added.
    heard.push_back(receiver + (" " + what));
}

// Has nothing to do at start or end, so a double needs to supply only the methods of its
// interface.
template <class Interface>
class Receiver : public CoreService<Interface> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

class Analytics : public Receiver<Firebase::IFirebaseService> {
public:
    void LogEvent(const std::string& name) override { Note("analytics", name); }
    void LogEvent(const std::string& name, const Firebase::EventParameters& parameters) override {
        // Parameters follow in the order of the container. Texts appear in quotes, as in
        // ad_type="rewarded".
        std::string line = name;
        for (const auto& [key, value] : parameters) line += " " + key + "=" + value.CallText();
        Note("analytics", line);
    }
    // The prefix lets a test tell this call from a plain LogEvent of the same name.
    void LogEventOnce(const std::string& name) override { Note("analytics", "once " + name); }
    void SetConsent(bool) override {}
    void SetUserId(const std::string&) override {}
    void SetUserPropertyString(const std::string& name, const std::optional<std::string>& value) override {
        // A missing value is written as "none", so clearing a property can be seen too.
        Note("analytics", name + ": " + value.value_or("none"));
    }
    std::optional<std::string> AppInstanceId() const override { return {}; }
    void SetAppInstanceId(const std::string&) override {}
    // Static, so that a test can change it before the service object exists.
    static inline engine::Static<bool> hasConsent = true;
    bool HasConsent() const override { return hasConsent; }
    bool HasAskedForConsent() const override { return true; }
};

class Campaigns : public Receiver<Attribution::IAttributionService> {
public:
    // Also settable before the start. It does not affect ConversionData, which returns the same
    // data whatever the status is.
    static inline engine::Static<Attribution::ConversionStatus> status;
    Attribution::ConversionStatus ConversionDataStatus() const override { return status; }
    bool IsAttributionProviderStarted() const override { return true; }
    std::string UniqueDeviceId() const override { return ""; }
    std::optional<Data> ConversionData() const override {
        return Serialization::Json::Json::DeserializeFromString<Data>(
            R"({"af_status":"Non-organic","media_source":"net"})");
    }
    Attribution::DeepLinkStatus DeepLinkDataStatus() const override { return {}; }
    std::optional<Data> DeepLinkData() const override { return {}; }
    void StartAttributionProvider() override {}
    void SetCustomUserId(const std::string&) override {}
    // Only the name is kept; the values passed along cannot be checked through this double.
    void SendEvent(const std::string& name, const std::optional<Texts>&) override { Note("attribution", name); }
    // Purchases are silent here, which is why purchase tests listen to the custom events of the
    // other receivers.
    void TrackPurchase(double, const std::string&, const std::string&) override {}
    void TrackCustomPurchase(double, const std::string&, const std::string&, const std::string&) override {}
    void LogAdRevenue(const std::string& network, Attribution::AdRevenueMediation mediation, double, const std::string&,
                      const Texts& parameters) override {
        // The parameters must contain "ad_unit", since its value is read without a check. The line
        // holds the mediation, the network and the unit, but not the amount.
        Note("attribution", "revenue " + engine::NameOf(mediation) + " " + network + " " + *parameters.Find("ad_unit"));
    }
    void SetAdditionalData(const Texts&) override {}
};

class Friends : public Receiver<Facebook::IFacebookService> {
public:
    bool IsSdkInitialized() const override { return true; }
    bool IsLoggedIn() const override { return false; }
    void InitializeSdk() override {}
    // The handler is dropped and not called, so a login through this double gets no reply. The
    // same goes for the other calls here that take a handler.
    void FacebookLogin(const std::vector<std::string>&, bool, Handler<Facebook::ILoginResult>) override {}
    void FacebookLogout() override {}
    // The sum and the parameters are left out of the line; tests compare names only.
    void LogEvent(const std::string& name, std::optional<float>, const std::optional<Parameters>&) override {
        Note("friends", name);
    }
    void LogPurchase(float, const std::string&, const std::optional<Parameters>&) override {}
    void LogLevelEvent(int) override {}
    void LogCompletedTutorial(const std::string&, bool) override {}
    void LogSpentCreditsEvent(const std::string&, const std::string&, float) override {}
    void GraphApiCall(const std::string&, Plugins::Social::HttpMethod, const FormData&,
                      Handler<Facebook::IGraphApiResult>) override {}
    void ShareLink(const std::string&, Handler<Facebook::IShareResult>) override {}
    void Invite(const std::string&, Handler<Facebook::IInviteResult>) override {}
};

class ShortVideos : public Receiver<TikTokAppEvents::ITikTokAppEventsService> {
public:
    bool SdkInitialized() const override { return true; }
    void TrackCustomEvent(const std::string& name, const OptionalText&, const std::optional<Parameters>&) override {
        Note("videos", name);
    }
    void TrackStandardEvent(TikTokAppEvents::TikTokStandardEventName, const OptionalText&) override {}
};

/// Settings and remote values for a tracker that the test makes itself.
class Trackers : public testing::Test {
protected:
    using Values = Firebase::IFirebaseRemoteConfigService::Values;

    // Runs before the test body, so both are settled by the time a tracker is made.
    Trackers() {
        BringOwnNeighbours("");
        Utility::ThreadUtility::SetMainThreadId();
    }
    static std::shared_ptr<const Values> Remote(Values values) { return std::make_shared<Values>(std::move(values)); }

    // One node for each test, with default settings. Trackers made from it within a test share it.
    std::shared_ptr<BusinessLogic::Configuration::BusinessLogicConfigNode> node =
        std::make_shared<BusinessLogic::Configuration::BusinessLogicConfigNode>();
};

}  // namespace Receivers
