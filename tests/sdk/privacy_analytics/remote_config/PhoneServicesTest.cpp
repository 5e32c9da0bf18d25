/*
 * Checks the remote config, analytics and consent services as an app would use them, each obtained
 * from Core. Answers of the phone need some frames to arrive, so the tests run frames between a
 * request and its result. Results are read from callbacks, from the services' state or from the
 * Java entries of the journal.
 */
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/device/JavaRemoteValues.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "tests/support/Frames.h"

using namespace engine;
using namespace Quorvane::Firebase;

static constexpr const char* wrapper = "com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper";

TEST(RemoteConfig, BringsValuesAndTheirChanges) {
    Java::Script(wrapper, "fetch", [](const JavaCall& call) {
        call.Answer("FetchSucceeded", RemoteValues({{"interval", "65"}, {"boards", "1,2"}}));
    });
    auto* service = Core::GetService<IFirebaseRemoteConfigService>();
    IFirebaseRemoteConfigService::SharedValues values;
    int calls = 0;
    // Keeps the shared values themselves, not a copy, so that the update further down can be seen
    // through them.
    const auto take = [&](const auto& loaded) { values = loaded, ++calls; };
    service->FetchRemoteConfig(take, {});
    // Asked while the first fetch is still under way; one answer must serve both callers.
    service->FetchRemoteConfig(take, {});
    EXPECT_TRUE(service->IsFetching());
    RunFrames(10);
    ASSERT_EQ(calls, 2) << "both callers of one fetch";
    EXPECT_EQ(*values->Find("interval"), "65");
    EXPECT_TRUE(service->IsRemoteConfigInitialized() && service->IsRemoteConfigLoaded());

    const std::vector<std::string> removed{"boards"};
    // The phone sends this change without a fetch. It brings a new value for "interval" and names
    // "boards" as removed, and both must show in the values taken earlier.
    Java::Listener(wrapper)->Call("UpdateValues", RemoteValues({{"interval", "30"}}, true, removed));
    RunFrames(2);
    EXPECT_EQ(*values->Find("interval"), "30") << "whoever kept the values sees the change";
    EXPECT_FALSE(values->Contains("boards"));
}

TEST(RemoteConfig, AnEmptyAnswerIsAFailure) {
    // The phone reports success but sends no values, and this must end in the failure callback.
    Java::Script(wrapper, "fetch", [](const JavaCall& call) { call.Answer("FetchSucceeded", RemoteValues({})); });
    bool hasFailed = false;
    Core::GetService<IFirebaseRemoteConfigService>()->FetchRemoteConfig([](const auto&) {}, [&] { hasFailed = true; });
    RunFrames(10);
    EXPECT_TRUE(hasFailed);
}

TEST(Analytics, SendEventsWithTheirValues) {
    auto* analytics = Core::GetService<IFirebaseService>();
    analytics->LogEvent("LEVEL_START_3", {{"GAMES_PLAYED", 7}, {"CAR", "truck"}});
    // The same name is logged twice but sent once, so that with LEVEL_START_3 exactly two events
    // are expected below.
    analytics->LogEventOnce("FIRST_RUN");
    analytics->LogEventOnce("FIRST_RUN");
    std::vector<std::string> events;
    // The journal's Java entries show what really went to the phone; entries other than logEvent
    // calls are left out.
    for (const auto& entry : Journal::Since(0, {Journal::Kind::Java}))
        if (entry.text.find("logEvent") != std::string::npos) events.push_back(entry.text);
    ASSERT_EQ(events.size(), 2u);
    EXPECT_THAT(events[0], testing::AllOf(testing::HasSubstr("LEVEL_START_3"), testing::HasSubstr("GAMES_PLAYED")));
}

TEST(Consent, IsKnownOnceThePlayerWasAsked) {
    using namespace Quorvane::Privacy;
    auto* consent = Core::GetService<IConsentService>();
    const std::string analytics = "42vRvlulK96R-F";
    EXPECT_EQ(consent->GetConsentStatus(analytics), ConsentStatus::Unknown);
    (void)consent->OpenConsentManagementAsync();
    RunFrames(10);
    EXPECT_EQ(consent->GetConsentStatus(analytics), ConsentStatus::Granted);
    EXPECT_TRUE(consent->DidAskForConsent(ConsentType::Legal));
}
