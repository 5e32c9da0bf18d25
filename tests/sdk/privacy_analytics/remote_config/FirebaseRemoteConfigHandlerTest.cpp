/*
 * Checks how a patch from the remote values gets into the core configuration, and when the
 * services start in relation to it. A test scripts the phone's answer first, then StartApp packs a
 * configuration and loads the first scene; TrialValue tells whether "packed" or "remote" holds.
 * With waitForRemoteConfig the services hold back until the fetch has ended or taken too long,
 * otherwise they start at once and the patch follows.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/device/JavaRemoteValues.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/core/Core.h"
#include "tests/support/Frames.h"
#include "tests/support/PackedConfig.h"

using namespace engine;
using Quorvane::Config::ConfigTools;
using RemoteTexts = Map<std::string, std::string>;

static constexpr const char* wrapper = "com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper";

/// Opens the first scene of an app that takes patches from its remote values.
static void StartApp(const std::string& facade, const std::string& remoteConfig = "{}") {
    // The facade text continues the open servicesFacade object, so it must be empty or begin with
    // a comma. The remoteConfig text is a whole JSON object of its own.
    PackConfig(
        R"({"servicesFacade":{"remoteConfigHandlerTypeName":"Quorvane.Firebase.FirebaseRemoteConfigHandler")" + facade +
            R"(},"core_firebaseRemoteConfig":)" + remoteConfig +
            R"(,"trial":{"value":"packed"},
                              "logger":{"releaseBuildFilterSettings":{"typeFilter":7,"autogenerateCategories":false}}})");
    Resources::Provide("Scenes/Main.json", R"({"scene": "Main", "objects": []})");
    Scenes::Load("Main");
    // One frame is enough to bring up services that do not wait, so tests may check IsInitialized
    // right after StartApp.
    RunFrames(1);
}
static void AnswerFetches(const RemoteTexts& values) {
    // An empty map is sent with the flag set to false, which makes the download count as failed.
    Java::Script(wrapper, "fetch",
                 [=](const JavaCall& call) { call.Answer("FetchSucceeded", RemoteValues(values, !values.IsEmpty())); });
}
/// Where the first such line stands in the journal.
static uint64_t LogPlace(const std::string& part) {
    for (const auto& entry : Journal::Since(0, {Journal::Kind::Log}))
        if (entry.text.find(part) != std::string::npos) return entry.number;
    // A line that was not logged sorts behind all others, so comparing its place with EXPECT_LT
    // fails if the patch was never logged.
    return UINT64_MAX;
}
static std::string TrialValue() {
    return Core::Config()->GetProperty("trial/value")->Value();
}
static constexpr const char* waiting = R"(,"waitForRemoteConfig":true)";

TEST(RemotePatch, ComesBeforeTheServicesThatWaitForIt) {
    AnswerFetches({{"CORE_CONFIG_DIFF", R"({"trial":{"value":"remote"}})"}});
    StartApp(waiting);
    EXPECT_FALSE(Core::IsInitialized());
    RunFrames(20);
    ASSERT_TRUE(Core::IsInitialized());
    EXPECT_EQ(TrialValue(), "remote");
    EXPECT_LT(LogPlace("Core Config patched"), LogPlace("Initialize service of type"));
    // Because the patch is kept in this file, the second Initialize below shows "remote" before a
    // frame has run and a new answer could arrive.
    EXPECT_TRUE(Files::Exists(Paths::Persistent() + "/" + ConfigTools::LastPatchFilename)) << "for the next start";

    Core::Deinitialize();
    // An empty patch is a valid answer, not a failure: it cancels the stored one, and the packed
    // value returns once the fetch has ended.
    AnswerFetches({{"CORE_CONFIG_DIFF", ""}});
    Core::Initialize();
    EXPECT_EQ(TrialValue(), "remote");
    RunFrames(20);
    EXPECT_EQ(TrialValue(), "packed") << "taken back";
}

TEST(RemotePatch, ComesAfterTheServicesThatDoNotWait) {
    AnswerFetches({{"PATCH", R"({"trial":{"value":"remote"}})"}});
    // The key set here must be the name under which the remote values carry the patch; otherwise
    // CORE_CONFIG_DIFF is looked up.
    StartApp("", R"({"coreDiffKey":"PATCH"})");
    EXPECT_TRUE(Core::IsInitialized());
    EXPECT_EQ(TrialValue(), "packed");
    RunFrames(10);
    EXPECT_EQ(TrialValue(), "remote");
}

TEST(RemotePatch, TheServicesStartWithoutOne) {
    // A failed download, a missing key and an empty patch are told apart in the log only. The
    // empty one is even logged as patched, but in all three cases the services start with the
    // packed value.
    const struct {
        const char* what;
        RemoteTexts values;
        const char* log;
    } cases[] = {
        {"failed", {}, "Downloading Firebase Remote Config failed."},
        {"no patch", {{"other", "1"}}, "No Core Config diff with key: CORE_CONFIG_DIFF"},
        {"empty", {{"CORE_CONFIG_DIFF", ""}}, "Core Config patched with remote diff"},
    };
    for (const auto& [what, values, log] : cases) {
        World::StartAfresh();
        AnswerFetches(values);
        StartApp(waiting);
        RunFrames(20);
        EXPECT_TRUE(Core::IsInitialized()) << what;
        EXPECT_EQ(TrialValue(), "packed") << what;
        EXPECT_TRUE(Journal::Has(log)) << what;
    }
}

TEST(RemotePatch, WithoutAKeyTheServicesStartAllTheSame) {
    // Without a key there is nothing to wait for, so even the services that would wait are up
    // after the single frame of StartApp.
    for (const char* facade : {waiting, ""}) {
        World::StartAfresh();
        StartApp(facade, R"({"coreDiffKey":""})");
        EXPECT_TRUE(Core::IsInitialized()) << facade;
        EXPECT_TRUE(Journal::Has("Core remote config key is empty"));
    }
}

TEST(RemotePatch, APhoneThatHasNoneHoldsNobodyUp) {
    Java::Remove(wrapper);
    // The remote config service fails without its Java class; listing it here keeps that failure
    // from stopping the whole start.
    StartApp(std::string(waiting) +
             R"(,"ignoredInitializationFailureTypes":["Quorvane.Firebase.FirebaseRemoteConfigService"])");
    RunFrames(3);
    EXPECT_TRUE(Core::IsInitialized());

    World::StartAfresh();
    // This fetch never answers. The start still waits after RunFor(9) and has given up after two
    // more, so its time limit lies between 9 and about 11.
    Java::Script(wrapper, "fetch", [](const JavaCall&) {});
    StartApp(waiting);
    RunFor(9);
    EXPECT_FALSE(Core::IsInitialized()) << "the answer may still come";
    RunFor(2);
    EXPECT_TRUE(Core::IsInitialized());
}

TEST(RemotePatch, AStartCanFollowAStop) {
    AnswerFetches({{"other", "1"}});
    StartApp(waiting);
    RunFrames(20);
    Core::Deinitialize();
    // The second start has to go through the waiting again, although a fetch has already ended in
    // the first one.
    Core::Initialize();
    RunFrames(20);
    EXPECT_TRUE(Core::IsInitialized());
}

TEST(RemotePatch, AStartCanBeRepeatedAfterAFailure) {
    AnswerFetches({{"other", "1"}});
    // The unknown type makes the start fail after the remote values have been dealt with, and the
    // test needs it to end as failed, not to hang.
    StartApp(std::string(waiting).append(R"(,"servicesConfig":{"hostComponentServiceType":"Missing"})"));
    RunFrames(20);
    ASSERT_FALSE(Core::IsInitialized() || Core::IsInitializing());
    // The setting is replaced in the loaded configuration, so the repeated start must read it from
    // there and not hold on to what the failed one had read.
    Core::Config()->GetProperty("servicesFacade/servicesConfig/hostComponentServiceType")->SetValue("");
    Core::Initialize();
    RunFrames(20);
    EXPECT_TRUE(Core::IsInitialized());
}
