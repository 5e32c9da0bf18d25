/*
 * Checks the analytics service by the calls that arrive at the phone's Java library, as the
 * journal records them. Events and user properties are turned into Java values on the way, and
 * some events are noted in the settings store so that they are sent once per installation. Consent
 * comes either directly through SetConsent or from the scripted consent service, whose legal
 * answers are translated into library calls. Tests that look at later calls take a journal mark
 * first, which leaves out those made during the start.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/privacy_analytics/analytics/FirebaseService.h"
#include "sdk/privacy_analytics/analytics/FirebaseWrapper.h"
#include "tests/support/Frames.h"
#include "tests/support/PhoneCalls.h"
#include "tests/support/ScriptedConsent.h"

using namespace engine;
using namespace Quorvane::Firebase;
using enum Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;
using testing::ElementsAre;
using testing::IsEmpty;

// The keys under which the consent answers are looked up: the first decides setConsent, the second
// the user property for personalized ads.
static constexpr const char *analyticsId = "42vRvlulK96R-F", *adsId = "GqhZxB-iiydzEk";

static std::vector<std::string> Calls(uint64_t mark = 0) {
    return PhoneCalls("Analytics", mark);
}

TEST(Analytics, ReportTheIdentifierOfTheApp) {
    ScriptedConsent::Start();
    auto* analytics = Core::GetService<IFirebaseService>();
    // The id is fetched from the phone and is absent until some frames have run.
    EXPECT_FALSE(analytics->AppInstanceId());
    RunFrames(5);
    EXPECT_EQ(analytics->AppInstanceId(), "demo-instance");
}

TEST(Analytics, SendEventsWithTheirValues) {
    ScriptedConsent::Start();
    auto* analytics = Core::GetService<IFirebaseService>();
    std::string sent;
    // The script takes the bundle apart during the call and writes each entry as key=value, so the
    // test sees what Java really received and not what was passed in C++.
    Java::Script("com.halvorn.sdk.firebase.core.Analytics", "logEvent", [&](const JavaCall& call) {
        const JavaValue bundle = call[1];
        for (const JavaValue& key : bundle.Call("keySet").Call("toArray").AsList()) {
            const JavaValue value = bundle.Call("get", key);
            sent += key.As<std::string>() + "=" + (value.IsNull() ? "null" : value.Call("toString").As<std::string>()) +
                    ";";
        }
    });
    // One value of each kind. 1 << 40 is 1099511627776, too large for 32 bits, so it shows that
    // the number stays a long. A null keeps its key, while the list is dropped together with its
    // key.
    analytics->LogEvent("LEVEL_START_3", {{"games", 7},
                                          {"car", "truck"},
                                          {"coins", int64_t(1) << 40},
                                          {"won", true},
                                          {"none", nullptr},
                                          {"list", JavaArguments{}}});
    EXPECT_EQ(sent, "games=7;car=truck;coins=1099511627776;won=true;none=null;") << "a list is no value of an event";
}

TEST(Analytics, SendSomeEventsOnceOnAPhone) {
    ScriptedConsent::Start();
    const auto sendTwice = [] {
        for (int i = 0; i < 2; ++i) Core::GetService<IFirebaseService>()->LogEventOnce("FIRST_RUN");
        // Counts in the whole journal, which is why it is cleared before the second round.
        // Otherwise the call of the first run would be counted again.
        return std::ranges::count(Calls(), "logEvent(\"FIRST_RUN\")");
    };
    EXPECT_EQ(sendTwice(), 1);
    // The restart stands for a new run of the app with the same stored settings: the note that the
    // event was sent survives, so the count is 0.
    World::Restart();
    Journal::Clear();
    ScriptedConsent::Start();
    EXPECT_EQ(sendTwice(), 0);
}

TEST(Analytics, DropEventsWhereTheyCouldNotStart) {
    // With the Java class gone the service can't start. The three calls below then have to do
    // nothing, without throwing.
    Java::Remove("com.halvorn.sdk.firebase.core.Analytics");
    ScriptedConsent::Start();
    const auto analytics = FirebaseWrapper::Firebase();
    EXPECT_FALSE(analytics->IsInitialized());
    analytics->LogEvent("LEVEL_START_3");
    analytics->LogEvent("LEVEL_START_3", {{"games", 7}});
    analytics->LogEventOnce("FIRST_RUN");
    // The note may be written only when the event really went out, or it would be lost for good.
    EXPECT_FALSE(SettingsStore::Has("event_FIRST_RUN_tracked")) << "another start may do better";
}

TEST(Analytics, CutLongUserProperties) {
    ScriptedConsent::Start();
    auto* analytics = Core::GetService<IFirebaseService>();
    // The longest value that passes whole. With one more letter, 37 in all, it is cut back to
    // these 36, and a missing value is passed on as null.
    const std::string fits(36, 'a');
    const uint64_t mark = Journal::Mark();
    for (const std::optional<std::string>& value :
         {std::optional(fits), std::optional(fits + "b"), std::optional<std::string>()})
        analytics->SetUserPropertyString("car", value);
    EXPECT_THAT(Calls(mark),
                ElementsAre("setUserProperty(\"car\", \"" + fits + "\")", "setUserProperty(\"car\", \"" + fits + "\")",
                            "setUserProperty(\"car\", null)"));
}

TEST(Analytics, TellWhenTheConsentChanges) {
    ScriptedConsent::Start();
    auto* analytics = Core::GetService<IFirebaseService>();
    std::vector<bool> heard;
    analytics->HasConsentChanged.Subscribe([&](bool consents) { heard.push_back(consents); });
    const uint64_t mark = Journal::Mark();
    // The event is raised only when the value differs from the last one told, so the second true
    // is not heard. The library is told all three times.
    for (const bool consents : {false, true, true}) analytics->SetConsent(consents);
    EXPECT_THAT(heard, ElementsAre(false, true));
    EXPECT_THAT(Calls(mark), ElementsAre("setConsent(false)", "setConsent(true)", "setConsent(true)"));
}

TEST(Analytics, FollowTheLegalConsent) {
    auto* consents = ScriptedConsent::Start();
    auto* analytics = Core::GetService<IFirebaseService>();
    EXPECT_FALSE(analytics->HasAskedForConsent());
    // The cases run in order on one service. An answer of another kind is ignored even though it
    // grants analytics, while All includes Legal and counts. In the last case no analytics answer
    // exists, which is taken as a refusal, and an unavailable ads answer sets no property.
    const struct {
        const char* what;
        ConsentType kinds;
        ScriptedConsent::Answers answers;
        std::vector<std::string> calls;
    } cases[] = {
        {"another kind", ConsentType::AdvertisingIdentifier, {{analyticsId, Granted}}, {}},
        {"granted",
         ConsentType::Legal,
         {{analyticsId, Granted}, {adsId, Granted}},
         {"setConsent(true)", "setUserProperty(\"allow_personalized_ads\", \"true\")"}},
        {"no ads, among several kinds",
         ConsentType::All,
         {{analyticsId, Denied}, {adsId, Denied}},
         {"setConsent(false)", "setUserProperty(\"allow_personalized_ads\", \"false\")"}},
        {"asked without an answer", ConsentType::Legal, {{adsId, Unavailable}}, {"setConsent(false)"}},
    };
    for (const auto& [what, kinds, answers, calls] : cases) {
        const uint64_t mark = Journal::Mark();
        consents->Answer(answers, kinds);
        EXPECT_EQ(Calls(mark), calls) << what;
    }
    EXPECT_TRUE(analytics->HasAskedForConsent());
}

TEST(Analytics, TakeAnAnswerThatWasKnownBeforeTheStart) {
    // The answer is there before the service starts, so no change event will bring it. The service
    // has to read it during its start.
    ScriptedConsent::Start({{analyticsId, Granted}});
    EXPECT_TRUE(Core::GetService<IFirebaseService>()->HasConsent());
    EXPECT_THAT(Calls(), testing::Contains("setConsent(true)"));
}

TEST(Analytics, WorkAgainAfterTheSdkHasRestarted) {
    ScriptedConsent::Start();
    Core::Deinitialize();
    Core::Initialize();
    const uint64_t mark = Journal::Mark();
    // The services are fetched anew, since the restart replaces them. Exactly one call shows that
    // the old service no longer listens beside the new one.
    Core::GetService<ScriptedConsent>()->Answer({{analyticsId, Granted}});
    EXPECT_THAT(Calls(mark), ElementsAre("setConsent(true)"));
    // Given in seconds and passed on in milliseconds: 1800 becomes 1800000.
    Core::GetService<FirebaseService>()->SetSessionTimeoutDuration(1800);
    EXPECT_EQ(Calls().back(), "setSessionTimeoutDuration(1800000)");
}
