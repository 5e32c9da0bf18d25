#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Java.h"
#include "engine/storage/Resources.h"
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"
#include "tests/support/PhoneCalls.h"
#include "tests/support/ScriptedConsent.h"
#include "tests/support/ScriptedRemoteConfig.h"

using namespace engine;
using namespace Quorvane::TikTokAppEvents;
using enum Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace AppEventsTest {

/// Starts when the test says so.
class Campaigns : public Quorvane::CoreService<Quorvane::Attribution::IAttributionService> {
public:
    // The flag is set before the event is raised, because a handler may ask at once whether the
    // provider has started or what the device id is.
    void Start() {
        isStarted = true;
        AttributionProviderStarted.Raise();
    }
    bool IsAttributionProviderStarted() const override { return isStarted; }
    // Empty until the start, so a service that identified the user too early would show up with a
    // wrong argument in identify.
    std::string UniqueDeviceId() const override { return isStarted ? "device" : ""; }

    // From here on the methods only complete the interface, with empty answers and no effect.
    Quorvane::Attribution::ConversionStatus ConversionDataStatus() const override { return {}; }
    std::optional<Data> ConversionData() const override { return {}; }
    Quorvane::Attribution::DeepLinkStatus DeepLinkDataStatus() const override { return {}; }
    std::optional<Data> DeepLinkData() const override { return {}; }
    void StartAttributionProvider() override {}
    void SetCustomUserId(const std::string&) override {}
    void SendEvent(const std::string&, const std::optional<Texts>&) override {}
    void TrackPurchase(double, const std::string&, const std::string&) override {}
    void TrackCustomPurchase(double, const std::string&, const std::string&, const std::string&) override {}
    void LogAdRevenue(const std::string&, Quorvane::Attribution::AdRevenueMediation, double, const std::string&,
                      const Texts&) override {}
    void SetAdditionalData(const Texts&) override {}

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    bool isStarted = false;
};

DESCRIBE(Campaigns, Quorvane::Attribution::IAttributionService) {
    MARK(Quorvane::RequiredServicesAttribute());
}

}  // namespace AppEventsTest

namespace {

constexpr const char* networkId = "Z0TcXjY0P";
// The call that starts the library, as the journal writes it; the argument is the listener that
// hears how the start went.
constexpr const char* initialize = "initializeSdk(TikTokAppEventsProxy)";

class AppEvents : public testing::Test {
protected:
    // The config has to be provided before the consent service starts the others, since the
    // settings go to the library during the start. World restarts make the pointers below stale,
    // so a test that restarts has to come through here again.
    void Start() {
        BringOwnNeighbours("sdk_privacy_analytics_app_events");
        Resources::Provide("Core/config.json", R"({"TikTokAppEventsConfigNode":{"androidAppId":"store",
            "androidAccessToken":"node token","androidTiktokAppId":"node app"}})");
        consents = ScriptedConsent::Start();
        campaigns = Core::GetService<AppEventsTest::Campaigns>();
    }
    /// What the phone's library was told since the last question, some frames later.
    std::vector<std::string> Calls() {
        // The calls may follow some frames after their cause, so time has to pass before the
        // journal is read. Moving the mark afterwards makes each call appear in one result only,
        // which is why some tests call this just to drop what is already there.
        RunFor(0.2);
        const auto calls = PhoneCalls("TikTokSdkManager", mark);
        mark = Journal::Mark();
        return calls;
    }

    ScriptedConsent* consents = nullptr;
    AppEventsTest::Campaigns* campaigns = nullptr;

private:
    uint64_t mark = 0;
};

}  // namespace

TEST_F(AppEvents, TakeEachSettingFromAfarWhenItIsThere) {
    struct Case {
        std::optional<ScriptedRemoteConfig::Values> remote;
        const char* call;
    };
    // Without remote values, or with only unrelated ones, all settings come from the config. In
    // the third case the remote app id is taken, but the empty remote token is treated as missing
    // and "node token" stays. Each setting is decided on its own.
    for (const Case& one : {Case{{}, R"(createTikTokConfig("node token", "store", "node app", false))"},
                            Case{{{{"speed", "3"}}}, R"(createTikTokConfig("node token", "store", "node app", false))"},
                            Case{{{{"tiktok_app_id_android", "remote app"}, {"tiktok_access_token_android", ""}}},
                                 R"(createTikTokConfig("node token", "store", "remote app", false))"}}) {
        World::Restart();
        // Remote values have to be in place before the start, as the library is configured only
        // once in it.
        if (one.remote) ScriptedRemoteConfig::Provide(*one.remote);
        Start();
        EXPECT_THAT(Calls(), ElementsAre(one.call));
    }
}

TEST_F(AppEvents, FollowTheConsents) {
    Start();
    // Drops the configuration call of the start, so that the checks below see only what the
    // consents cause.
    Calls();
    campaigns->Start();
    EXPECT_THAT(Calls(), IsEmpty()) << "nobody has answered about the advertising id";
    // Two answers in a row still start the library only once. Even a refusal counts as an answer
    // here. Tracking is disabled right away because the network itself has no consent yet.
    consents->Answer(ConsentType::AdvertisingIdentifier, Denied);
    consents->Answer(ConsentType::AdvertisingIdentifier, Granted);
    EXPECT_THAT(Calls(), ElementsAre(initialize, "disableTrack()"));

    // The repeated grant changes nothing, so tracking starts and the user is identified once, with
    // the id from the attribution service above.
    consents->Answer({{networkId, Granted}});
    consents->Answer({{networkId, Granted}});
    EXPECT_THAT(Calls(), ElementsAre("startTrack()", R"(identify("device"))"));
    consents->Answer({{networkId, Denied}});
    EXPECT_THAT(Calls(), ElementsAre("disableTrack()"));
    // Shutting down the core logs the user out of the library.
    Core::Deinitialize();
    EXPECT_THAT(Calls(), ElementsAre("logout()"));
}

TEST_F(AppEvents, TryAgainAfterAFailedStart) {
    // A start can fail in two ways: the library reports it through the listener, or the Java call
    // itself throws. Both have to leave the service able to try again.
    const JavaAnswer failures[] = {
        [](const JavaCall& call) { call.Answer("OnSDKInitializeFailed", 7, "no network"); },
        [](const JavaCall&) { throw JavaError("no library"); },
    };
    for (const JavaAnswer& failure : failures) {
        World::StartAfresh();
        Clock::ByHand();
        // Scripted after the fresh start of the world and before the service's own start, so that
        // the first attempt already meets the failure.
        Java::Script("com.halvorn.tiktokappevents.TikTokSdkManager", "initializeSdk", failure);
        Start();
        // The consent alone starts nothing while the attribution provider waits, so the first
        // attempt comes with campaigns->Start.
        consents->Answer(ConsentType::AdvertisingIdentifier, Granted);
        Calls();
        campaigns->Start();
        EXPECT_THAT(Calls(), ElementsAre(initialize));
        // The same answer once more is enough to trigger the second attempt, which fails as well,
        // so the service still reports that it is not initialized.
        consents->Answer(ConsentType::AdvertisingIdentifier, Granted);
        EXPECT_THAT(Calls(), ElementsAre(initialize));
        EXPECT_FALSE(Core::GetService<ITikTokAppEventsService>()->SdkInitialized());
    }
}

TEST_F(AppEvents, ReadTheAnswerThatCameBeforeTheirStart) {
    Start();
    // Both answers come while the library is not yet started. They must neither be lost nor cause
    // a complaint in the log, and are applied once the provider starts.
    consents->Answer({{networkId, Granted}});
    consents->Answer(ConsentType::AdvertisingIdentifier, Granted);
    EXPECT_FALSE(Journal::Has("is not initialized")) << "nothing is wrong with that";
    campaigns->Start();
    // The calls of the start itself are in the list too, so only the two that depend on the
    // earlier answers are asked for.
    EXPECT_THAT(Calls(), testing::IsSupersetOf({"startTrack()", R"(identify("device"))"}));
}

TEST_F(AppEvents, ReachTheLibraryAlsoBeforeItsStart) {
    Start();
    auto* events = Core::GetService<ITikTokAppEventsService>();
    // The attribution provider has not started here and no consent was given, yet the events are
    // handed to the library at once. Arguments that were left out arrive as null.
    events->TrackCustomEvent("won", "id");
    events->TrackStandardEvent(TikTokStandardEventName::START_TRIAL);
    EXPECT_THAT(PhoneCalls("TikTokEventTracker"),
                ElementsAre(R"(trackCustomEvent("won", "id", null))", R"(trackStandardEvent("START_TRIAL", null))"));
    // Passing properties builds a Java map. The count of live references before and after shows
    // that all those made for it are released again.
    const int refs = Java::LiveRefs();
    events->TrackCustomEvent("lost", {}, {{{"level", "3"}}});
    EXPECT_EQ(PhoneCalls("TikTokEventTracker").back(), R"(trackCustomEvent("lost", null, {level="3"}))");
    EXPECT_EQ(Java::LiveRefs(), refs);
}
