/*
 * Checks what happens to a diff after its download: how handlers apply it over the packed
 * configuration, keep it for the next run, and report it to analytics and attribution. A test sets
 * the server's reply, starts the app with a handler named in the configuration, and reads the
 * `trial` settings before and after running frames. What was in force at the end of a run is in
 * force again right after Restart, until a new answer replaces it. The merging handler puts a diff
 * from the remote values on top of the server's.
 */
#include "AppWithServer.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffCache.h"
#include "sdk/privacy_analytics/web_configurator/TrackEventsBehaviour.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorAttributionAdditionalDataSource.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorRemoteConfigHandler.h"

using namespace Quorvane::WebConfigurator;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char *alone = "WebConfiguratorRemoteConfigHandler",
                     *merging = "WebConfiguratorAndFirebaseRemoteConfigHandler";

// Both arguments are raw JSON members without the braces around them; an empty one gives an empty
// object.
std::string Diff(const std::string& info, const std::string& trial) {
    return R"({"diffInfo":{)" + info + R"(},"trial":{)" + trial + "}}";
}
const std::string forGroup = R"("diffUuid":"g1")";
const std::string experiment = R"("experimentUuid":"e1","experimentDiffShortId":"7","diffUuid":"d1")";

}  // namespace

using Handlers = AppWithServer;

TEST_F(Handlers, TheServersDiffIsAppliedOnceAndReported) {
    reply.body = Diff(forGroup, R"("value":"web")");
    Start(atOnce, alone);
    std::vector<bool> wasLoaded;
    // The flag is read at the moment of applying. The single false shows that the event comes once
    // and before the handler counts as loaded, so a listener must not expect the flag to be set.
    Service().ConfigDiffApplied.Subscribe(
        [&] { wasLoaded.push_back(WebConfiguratorRemoteConfigHandler::IsRemoteConfigLoaded()); });
    EXPECT_TRUE(WebConfiguratorRemoteConfigHandler::IsLoadingRemoteConfig());
    EXPECT_EQ(Trial(), "packed");
    RunFrames(3);
    EXPECT_EQ(Trial(), "web");
    EXPECT_THAT(wasLoaded, ElementsAre(false)) << "applied once, then loaded";
    EXPECT_TRUE(WebConfiguratorRemoteConfigHandler::IsRemoteConfigLoaded());
    EXPECT_FALSE(WebConfiguratorRemoteConfigHandler::IsLoadingRemoteConfig());
    // A diff for a group sets its own property, empties the experiment's and sends an event. The
    // experiment further down does the reverse and sends no event.
    EXPECT_THAT(Heard(), ElementsAre("groupDiffUuid=g1", "diffUuid=", "groupDiff: uuid=g1"));

    reply.body = Diff(experiment, R"("value":"trial")");
    Service().DownloadConfigDiff();
    RunFrames(3);
    EXPECT_EQ(Trial(), "trial");
    EXPECT_THAT(Heard(), ElementsAre("diffUuid=d1", "groupDiffUuid="));

    reply.body = "";
    Restart(atOnce, alone);
    // The last diff is in force before the server has answered; the empty answer then removes it.
    EXPECT_EQ(Trial(), "trial");
    RunFrames(3);
    EXPECT_EQ(Trial(), "packed") << "the server has taken it back";
}

TEST_F(Handlers, WithoutAnAnswerTheLastDiffHolds) {
    reply = {.status = 500};
    Start(atOnce, alone);
    RunFrames(3);
    // A failed download with nothing cached still ends in the applied state, so code that waits
    // for it is not held up.
    EXPECT_TRUE(Service().HasAppliedConfigDiff()) << "there is none";
    EXPECT_EQ(Trial(), "packed");

    ConfigDiffCache::SaveConfigDiffCache(Diff(forGroup, R"("value":"cached")"));
    Restart(atOnce, alone);
    RunFrames(3);
    EXPECT_EQ(Trial(), "cached");

    // Emptying the download cache does not undo the diff, because what was applied is stored apart
    // from it.
    ConfigDiffCache::ClearCache();
    Restart(atOnce, alone);
    RunFrames(3);
    EXPECT_EQ(Trial(), "cached") << "only an answer takes it back";
}

TEST_F(Handlers, ADownloadThatNeverEndedDoesNotBlockTheNextStartOfTheSdk) {
    Start("", alone);  // waits for the consent
    // The loading state outlives the SDK unless Deinitialize resets it. Were it left set, the
    // second start would take a download for running, and no request would follow the consent.
    Core::Deinitialize();
    EXPECT_FALSE(WebConfiguratorRemoteConfigHandler::IsLoadingRemoteConfig());
    Core::Initialize();
    AskForConsent(Quorvane::Privacy::ConsentType::Legal);
    RunFrames(3);
    EXPECT_EQ(requests.size(), 1u);
}

TEST_F(Handlers, ARemoteValueGoesBeforeTheServersDiff) {
    reply.body = Diff(forGroup, R"("value":"web","other":"web")");
    Provide({{"CORE_CONFIG_DIFF", Diff("", R"("value":"remote")")}});
    Start(atOnce, merging);
    // The texts of `value` and `other` are joined: the remote diff sets just the first, so the
    // second is still the packed one.
    EXPECT_EQ(Trial("value") + Trial("other"), "remotepacked") << "the server has not answered yet";
    RunFrames(3);
    EXPECT_EQ(Trial("value") + Trial("other"), "remoteweb");

    Update({{"CORE_CONFIG_DIFF", Diff("", R"("value":"later")")}});
    EXPECT_EQ(Trial("value") + Trial("other"), "laterweb");
    for (const char* broken : {"{ broken", R"({"trial/value":{"a":"b"}})"}) {
        // A sound diff goes first, so that the broken one has something to remove. One text cannot
        // be parsed; the other can, but puts an object where a plain value belongs. In both cases
        // the whole remote layer goes and the server's stays.
        Update({{"CORE_CONFIG_DIFF", Diff("", R"("value":"sound")")}});
        Update({{"CORE_CONFIG_DIFF", broken}});
        EXPECT_EQ(Trial("value") + Trial("other"), "webweb") << "the server's diff must not suffer";
    }

    Update({{"CORE_CONFIG_DIFF", Diff("", R"("other":"kept")")}});
    reply = {.status = 500};
    Restart(atOnce, merging);  // now both fail
    RunFrames(3);
    // Each layer is restored on its own: "web" from the server's last diff and "kept" from the
    // last remote one. Values without the key then remove just the remote layer.
    EXPECT_EQ(Trial("value") + Trial("other"), "webkept");
    Update({});
    EXPECT_EQ(Trial("value") + Trial("other"), "webweb");
}

TEST_F(Handlers, TheAttributionWaitsForTheDiff) {
    WebConfiguratorAttributionAdditionalDataSource source;
    // Without a handler there is no diff to wait for, so the source stays disabled.
    Start();
    EXPECT_FALSE(source.Enabled());
    reply.body = Diff(experiment, "");
    for (const char* handler : {alone, merging}) {
        Restart(atOnce, handler);
        EXPECT_TRUE(source.Enabled());
        // A question asked before the answer stays open until the diff is in; one asked afterwards
        // is done at once. Both carry the short id "7" from the diff.
        const auto early = source.GetAdditionalDataAsync();
        EXPECT_FALSE(early.IsDone());
        RunFrames(4);
        ASSERT_TRUE(early.IsDone());
        const auto late = source.GetAdditionalDataAsync();
        ASSERT_TRUE(late.IsDone());
        for (const auto& data : {early, late}) EXPECT_THAT(*data.Result(), ElementsAre(std::pair("di", "7")));
    }
}

TEST_F(Handlers, AfterTheReportOfTheInstallNoExperimentBegins) {
    reply.body = Diff(experiment, R"("value":"trial")");
    Start(atOnce, alone);
    // This has to happen before the frames run. It gives up waiting and returns no data, and from
    // then on an experiment would be missing from the report, so the one that arrives is declined
    // at the server.
    EXPECT_THAT(*WebConfiguratorAttributionAdditionalDataSource().GetAdditionalDataAfterTimeout(), IsEmpty());
    RunFrames(3);
    EXPECT_EQ(Trial(), "packed");
    EXPECT_EQ(Asked().back(), "runtime/cancel-diff-distribution/e1/d1");
}

TEST_F(Handlers, AnAppCanTakeAndReportDiffsItself) {
    reply.body = Diff(experiment, "");
    Start();
    // No handler is named and the test starts no download, so the reports below come from this
    // object. The experiment's property is later sent once more.
    const Analytics::TrackEventsBehaviour behaviour;
    RunFrames(3);
    EXPECT_THAT(Heard(), ElementsAre("diffUuid=d1", "groupDiffUuid="));
    RunFrames(10);
    EXPECT_THAT(Heard(), ElementsAre("diffUuid=d1"));
}
