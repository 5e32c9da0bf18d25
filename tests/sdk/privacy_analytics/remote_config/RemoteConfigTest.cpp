/*
 * Checks the fetches of the remote config service: who shares one, how it ends on success, failure
 * or quitting, and how values are kept, changed, overridden or held back. The fixture counts the
 * fetches that reach the phone and the callbacks that come back, and keeps the latest shared
 * values. A test scripts the answers, calls Fetch and compares the counters. Settings have to be
 * given with Configure before Service is first used.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/JavaRemoteValues.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigConfigNode.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfigService.h"
#include "tests/support/Frames.h"

using namespace engine;
using namespace Quorvane::Firebase;
using testing::ElementsAre;
using Values = IFirebaseRemoteConfigService::Values;
using SharedValues = IFirebaseRemoteConfigService::SharedValues;

static constexpr const char* remoteWrapper = "com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper";

namespace {

/// Remote values in an SDK with these settings, and what comes of fetches.
struct RemoteConfig : testing::Test {
    int fetches = 0, successes = 0, failures = 0;
    SharedValues values;

    static void Configure(const std::string& settings) {
        Resources::Provide("Core/config.json", R"({"core_firebaseRemoteConfig":)" + settings + "}");
    }
    // The script runs later, so it holds its own copy of the values, while the count goes to the
    // fixture. With isFetched false the phone says that it has nothing new.
    void AnswerFetches(const Values& changed, bool isFetched = true) {
        Java::Script(remoteWrapper, "fetch", [=, this](const JavaCall& call) {
            ++fetches;
            call.Answer("FetchSucceeded", RemoteValues(changed, isFetched));
        });
    }
    static IFirebaseRemoteConfigService& Service() { return *Core::GetService<IFirebaseRemoteConfigService>(); }
    // With 0 frames the request is left under way, so that a test can add more requests or
    // interrupt it.
    void Fetch(int frames = 10) {
        Service().FetchRemoteConfig([this](const SharedValues& loaded) { values = loaded, ++successes; },
                                    [this] { ++failures; });
        RunFrames(frames);
    }
};

}  // namespace

TEST_F(RemoteConfig, ServesAllCallersWithOneFetch) {
    AnswerFetches({{"interval", "65"}});
    Fetch(0);
    Fetch(0);
    // A third request during the same fetch, this time as a task. It must receive the very values
    // that the two callbacks got, although the phone was asked only once.
    const auto task = Service().FetchRemoteConfigAsync();
    EXPECT_TRUE(Service().IsFetching());
    RunFrames(10);
    EXPECT_EQ(successes, 2);
    EXPECT_EQ(task.Result(), values);
    EXPECT_EQ(*values, (Values{{"interval", "65"}}));
    EXPECT_EQ(fetches, 1);
    Fetch();
    EXPECT_EQ(fetches, 2) << "a fetch that has ended serves nobody else";
    EXPECT_TRUE(Service().IsRemoteConfigInitialized());
}

TEST_F(RemoteConfig, ACallbackMayFetchAgain) {
    AnswerFetches({{"interval", "65"}});
    // The second request comes from within the callback of the first, so the first fetch must
    // already count as ended by then. The outer callback does not count itself, hence one success
    // but two fetches.
    Service().FetchRemoteConfig([this](const auto&) { Fetch(0); }, {});
    RunFrames(20);
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(fetches, 2);
}

TEST_F(RemoteConfig, KeepsItsValuesWhenThePhoneHasNoNewOnes) {
    AnswerFetches({});
    Fetch();
    EXPECT_EQ(failures, 1) << "no values at all";
    AnswerFetches({{"interval", "65"}});
    Fetch();
    // The answer is marked as not fetched, so its 30 is ignored and the earlier 65 stays. The
    // request still succeeds because there are values to give.
    AnswerFetches({{"interval", "30"}}, false);
    Fetch();
    EXPECT_EQ(successes, 2);
    EXPECT_EQ(*values->Find("interval"), "65");
    // A newly fetched set replaces the old one as a whole and is not merged into it, so "interval"
    // is gone afterwards.
    AnswerFetches({{"boards", "1,2"}});
    Fetch();
    EXPECT_EQ(*values, (Values{{"boards", "1,2"}}));
}

TEST_F(RemoteConfig, BringsLaterChangesToWhoeverKeepsTheValues) {
    AnswerFetches({{"interval", "65"}, {"boards", "1,2"}});
    Fetch();
    std::vector<std::string> changed;
    Service().RemoteConfigUpdated.Subscribe(
        [&](const SharedValues&, std::vector<std::string> names) { changed = names; });
    // "interval" is both changed and removed, and the removal wins, which leaves only "cars". The
    // reported names begin with the changed ones, followed by removed ones not yet listed, so
    // "interval" appears once.
    const std::vector<std::string> removed{"boards", "interval"};
    Java::Listener(remoteWrapper)
        ->Call("UpdateValues", RemoteValues({{"interval", "30"}, {"cars", "3"}}, true, removed));
    RunFrames(2);
    EXPECT_EQ(*values, (Values{{"cars", "3"}}));
    EXPECT_THAT(changed, ElementsAre("interval", "cars", "boards"));
}

TEST_F(RemoteConfig, EveryFetchEnds) {
    const struct {
        const char* what;
        JavaAnswer fetch;
    } cases[] = {
        {"the phone reports a failure", [](const JavaCall& call) { call.Answer("FetchFailed"); }},
        {"its answer cannot be read",
         [](const JavaCall& call) { call.Answer("FetchSucceeded", Java::New("java.lang.Object")); }},
        {"it cannot fetch", [](const JavaCall&) { throw JavaError("no network library"); }},
    };
    int reported = 0;
    Service().RemoteConfigLoadingFailed.Subscribe([&] { ++reported; });
    for (const auto& [what, fetch] : cases) {
        failures = reported = 0;
        Java::Script(remoteWrapper, "fetch", fetch);
        // This request has no callbacks and shares its fetch with the next one. The event must
        // therefore be raised once per fetch, not once per request.
        Service().FetchRemoteConfig();
        Fetch();
        EXPECT_EQ(failures, 1) << what;
        EXPECT_EQ(reported, 1) << what;
        EXPECT_FALSE(Service().IsFetching()) << what;
    }
}

TEST_F(RemoteConfig, QuittingEndsAFetchWithoutAWord) {
    AnswerFetches({{"interval", "65"}});
    Fetch(0);
    const auto task = Service().FetchRemoteConfigAsync();
    // Quitting ends the waiting task at once with an empty result. The callback of the first
    // request must stay silent, even in the frames that would have brought the answer.
    Core::HostComponent()->ApplicationQuit().Raise();
    EXPECT_TRUE(task.IsDone());
    EXPECT_FALSE(task.Result());
    RunFrames(10);
    EXPECT_EQ(successes + failures, 0);
}

TEST_F(RemoteConfig, TestersMayOverrideValues) {
    // An entry without "enabled" counts as switched on, one without a value gives an empty text,
    // and one with an empty key is skipped.
    Configure(R"({"overrideValues":[{"key":"interval","value":"1"},{"key":"boards","value":"9","enabled":false},
                                    {"key":"","value":"x"},{"key":"cars"}]})");
    AnswerFetches({{"interval", "65"}, {"boards", "1,2"}});
    Fetch();
    EXPECT_EQ(*values->Find("interval"), "65") << "not switched on on this phone";
    using Node = Configuration::FirebaseRemoteConfigConfigNode;
    // Overrides also need this switch. The next fetch then gives 1 instead of 65 for "interval",
    // while "boards" keeps the phone's "1,2" because its entry is disabled.
    Core::Config()->GetConfigNode<Node>(Node::ConfigKey)->SetUseOverrideValues(true);
    Fetch();
    EXPECT_EQ(*values, (Values{{"interval", "1"}, {"boards", "1,2"}, {"cars", ""}}));
}

TEST_F(RemoteConfig, CanWaitUntilThePlayerWasAskedForConsent) {
    Configure(R"({"delayFetchUntilConsent":true})");
    AnswerFetches({{"interval", "65"}});
    // Both requests are accepted and the service reports that it is fetching, but the phone is not
    // asked before the consent is answered.
    Fetch();
    Fetch();
    EXPECT_EQ(fetches, 0);
    EXPECT_TRUE(Service().IsFetching());
    // A refusal releases the held requests just as well, and both are served by one fetch.
    Core::GetService<IFirebaseService>()->SetConsent(false);
    RunFrames(10);
    EXPECT_EQ(fetches, 1) << "the answer does not matter";
    EXPECT_EQ(successes, 2);
}

TEST_F(RemoteConfig, FetchesNothingInTheEditor) {
    // In the editor the phone is left alone, and the overrides apply without the switch that the
    // test above needed.
    Device::facts.inEditor = true;
    Configure(R"({"overrideValues":[{"key":"interval","value":"1"}]})");
    AnswerFetches({{"interval", "65"}});
    // No frame is run, so the callback must have been called before FetchRemoteConfig returned.
    Fetch(0);
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(*values, (Values{{"interval", "1"}}));
    // The task variant gives an empty set here, unlike the callback variant, which brought the
    // override.
    EXPECT_TRUE(Service().FetchRemoteConfigAsync().Result()->IsEmpty());
    EXPECT_EQ(fetches, 0);
}
