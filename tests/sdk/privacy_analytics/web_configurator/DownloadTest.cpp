/*
 * Checks how the configurator downloads a config diff: which route it asks, what it tells the
 * server, when it waits, and what it hands back. Ask starts a download and runs a few frames, and
 * the callback turns each answer into a line of text in `outcomes`. Told reads the body of the
 * last request, and Asked lists the routes used. What a run stores on the phone survives Restart,
 * and several tests build on that, while `outcomes` also lasts across restarts unless it is
 * cleared.
 */
#include "AppWithServer.h"
#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "sdk/privacy_analytics/web_configurator/ConfigDiffCache.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

using namespace engine;
using Quorvane::Privacy::ConsentType;
using namespace Quorvane::WebConfigurator;
using testing::ElementsAre;

namespace {

class Download : public AppWithServer {
protected:
    /// Waits for the answer, if there is one.
    void Ask() {
        // Success and content are joined into one text, so a successful but empty answer reads
        // "diff " with nothing after it.
        Service().DownloadConfigDiff([this](bool success, const std::string& content) {
            outcomes.push_back((success ? "diff " : "failure ") + content);
        });
        RunFrames(3);
    }
    // Needs at least one request, as Body() takes the last one. A missing property reads
    // "nothing", which keeps it apart from an empty one.
    std::string Told(const std::string& path) const {
        const auto property = Body()->GetProperty(path);
        return property ? property->Value() : "nothing";
    }

    std::vector<std::string> outcomes;
};

}  // namespace

TEST_F(Download, AsksForTheVersionThatTheServerKnows) {
    // Adds a list with one uploaded version to the settings; the leading comma joins it to the
    // `atOnce` member.
    const auto known = [](const char* platform, const char* version) {
        return std::string(atOnce) + R"(, "platformVersionConfigs": [{"platformName": ")" + platform +
               R"(", "versionName": ")" + version + R"(", "platformVersionConfigUuid": "v1"}])";
    };
    Device::facts.version = "2.5";
    // Platform and version both match the device, so the short route is used with the uuid from
    // the settings.
    Start(known("Android", "2.5"));
    Ask();
    EXPECT_THAT(Asked(), ElementsAre("runtime/get-diff"));
    EXPECT_EQ(requests.back().method, "POST");
    EXPECT_EQ(requests.back().headers.Get("Content-Type"), "application/json");
    EXPECT_EQ(Told("version_config_uuid"), "v1");
    EXPECT_THAT(outcomes, ElementsAre("diff {}"));

    // With 2.4 uploaded and 2.5 running there is no uuid to send. The service logs the mismatch
    // and asks by name instead, with the application, the platform and the version.
    Restart(known("Android", "2.4"));
    Ask();
    EXPECT_TRUE(Journal::Has("uploaded for version '2.4', which is different from current version '2.5'"));
    EXPECT_THAT(Asked(), ElementsAre("runtime/get-diff-by-name"));
    EXPECT_EQ(Told("application_id") + Told("platform_id") + Told("version"), "appandroid-gp2.5");

    // The version matches but the platform does not, and that alone is enough to fall back to
    // asking by name.
    Restart(known("iOS", "2.5"));
    Ask();
    EXPECT_THAT(Asked(), ElementsAre("runtime/get-diff-by-name"));
}

TEST_F(Download, TellsOfThePlayerOnlyAfterTheQuestionForConsent) {
    Start();
    Service().SetTesterMode(true);
    Ask();
    EXPECT_EQ(Told("has_consent"), "false");
    EXPECT_EQ(Told("parameters/tester-mode"), "true");
    // Before the legal question is answered, the tester mode is the single parameter sent; nothing
    // about the device or the player goes along.
    EXPECT_EQ(Body()->GetPropertyTree("parameters")->Count(), 1u);
    const std::string seed = Told("player_seed");
    EXPECT_TRUE(SettingsStore::Has("playerSeed"));
    // The seed is stored as a float and sent as text. The invariant locale keeps the decimal sign
    // the same on any phone, so the two can be compared as strings.
    EXPECT_EQ(seed, ToText(SettingsStore::GetFloat("playerSeed"), "", Locale::Invariant()));

    AskForConsent(ConsentType::Legal);
    Ask();
    EXPECT_EQ(Told("has_consent"), "true");
    EXPECT_EQ(Told("parameters/new-user"), "true");
    EXPECT_EQ(Told("parameters/culture") + "-" + Told("parameters/country"), "en-us");
    EXPECT_EQ(Told("parameters/os-version"), Device::facts.osText);

    // The same phone again: the player is no longer new, while the tester mode and the seed come
    // back from storage.
    Restart();
    AskForConsent(ConsentType::Legal);
    Ask();
    EXPECT_EQ(Told("parameters/new-user"), "false");
    EXPECT_EQ(Told("parameters/tester-mode"), "true");
    EXPECT_EQ(Told("player_seed"), seed);
}

TEST_F(Download, WaitsForTheQuestionForConsentAndAnswersAllWhoAsked) {
    // Without `atOnce` the download waits for consent. Both calls to Ask join the one that waits,
    // so a single request later serves two callbacks.
    Start("");
    Ask();
    Ask();
    // Answering another kind of consent must not release the download.
    AskForConsent(ConsentType::AdvertisingIdentifier);
    RunFrames(3);
    EXPECT_TRUE(requests.empty());
    AskForConsent(ConsentType::Legal);
    RunFrames(3);
    EXPECT_THAT(Asked(), ElementsAre("runtime/get-diff-by-name"));
    EXPECT_THAT(outcomes, ElementsAre("diff {}", "diff {}"));
    EXPECT_TRUE(Service().HasDownloadedConfigDiff());
    EXPECT_FALSE(Service().IsDownloadingConfigDiff());
}

TEST_F(Download, IsForbiddenByARemoteValue) {
    // An absent key allows the download, but an empty value counts as a no. RemoteValues() is a
    // set of values that came without the key, whereas {} is an empty optional, meaning that no
    // values came at all.
    const struct {
        const char* what;
        std::optional<RemoteValues> values;
        bool isAllowed;
    } cases[] = {
        {"on", {{{"ENABLE_HALVORN_REMOTE_CONFIG", "True"}}}, true},
        {"off", {{{"ENABLE_HALVORN_REMOTE_CONFIG", "false"}}}, false},
        {"empty", {{{"ENABLE_HALVORN_REMOTE_CONFIG", ""}}}, false},
        {"absent", RemoteValues(), true},
        {"no values", {}, false},
    };
    for (const auto& [what, values, isAllowed] : cases) {
        Restart(std::string(atOnce) + R"(, "enableFirebaseFallback": true)");
        if (values) Provide(*values);
        Ask();
        EXPECT_EQ(!requests.empty(), isAllowed) << what;
        // A forbidden download does not fail: it still counts as running after the frames, and no
        // request is sent.
        EXPECT_EQ(Service().IsDownloadingConfigDiff(), !isAllowed) << what;
    }
}

TEST_F(Download, ReportsAFailure) {
    Start();
    reply = {.status = 503, .body = "later"};
    Ask();
    EXPECT_THAT(outcomes, ElementsAre("failure Failure during fetching config from '" + std::string(address) +
                                      "runtime/get-diff-by-name'. Error: 'HTTP status 503'\nResponse: 'later'"));
    EXPECT_FALSE(ConfigDiffCache::GetCachedConfigDiff());

    // Neither address can be used: one is empty, the other has no scheme. The callback must still
    // be called once and the service must leave its downloading state, or later downloads would be
    // stuck.
    for (const char* wrong : {"", "config.example.org/"}) {
        outcomes.clear();
        Restart();
        Settings<WebConfiguratorConfigNode>()->webRequestConfiguration.requestUrl = wrong;
        Ask();
        EXPECT_EQ(outcomes.size(), 1u) << wrong;
        EXPECT_FALSE(Service().IsDownloadingConfigDiff()) << "the next one can start";
    }
}

TEST_F(Download, KeepsTheLastDiffWhenTheAnswerIsNone) {
    Start();
    ConfigDiffCache::SaveConfigDiffCache("cached");
    // Status 200 is not enough. A web page, broken JSON and a JSON array are no diffs, so they are
    // reported as failures and the cached diff stays.
    for (const char* page : {"<html>Try later</html>", "{", "[1]"}) {
        reply = {.body = page};
        Ask();
        EXPECT_THAT(outcomes.back(), testing::HasSubstr("Error: 'no config diff'")) << page;
        EXPECT_EQ(ConfigDiffCache::GetCachedConfigDiff(), "cached") << page;
    }
    // An empty body is a valid answer, unlike the pages above: it succeeds and says that there is
    // no diff.
    reply = {.body = ""};
    Ask();
    EXPECT_EQ(outcomes.back(), "diff ");
}

TEST_F(Download, NeverGoesToAnotherServer) {
    Start();
    // The server's address is written in four ways: nested, wiped out with null, as one path with
    // slashes, and as a mix of both. Whichever is applied, the next request must still go to the
    // packed address.
    for (const char* diff :
         {R"({"ConfigServiceConfigNode":{"webRequestConfiguration":{"requestUrl":"https://other.example.org/",)"
          R"("timeoutSeconds":7}},"trial":{"value":"web"}})",
          R"({"ConfigServiceConfigNode":{"webRequestConfiguration":null}})",
          R"({"ConfigServiceConfigNode/webRequestConfiguration/requestUrl":"https://other.example.org/"})",
          R"({"ConfigServiceConfigNode":{"webRequestConfiguration/requestUrl":"https://other.example.org/"}})"}) {
        Service().ApplyConfigDiff(diff);
        requests.clear();
        Ask();
        EXPECT_THAT(Asked(), ElementsAre("runtime/get-diff-by-name")) << diff;
    }
    Service().ApplyConfigDiff(R"({"diffInfo":{"experimentUuid":"old"}})");
    Service().ScheduleNextExperimentDiffCancellation();
    // Put into the cancel route, these names would give
    // "runtime/cancel-diff-distribution/../get-diff", which resolves to "runtime/get-diff". No
    // cancel request may be sent for them.
    reply = {.body = R"({"diffInfo":{"experimentUuid":"..","diffUuid":"get-diff"}})"};
    requests.clear();
    Ask();
    EXPECT_THAT(Asked(), ElementsAre("runtime/get-diff-by-name")) << "and to no other route of this one";
}

TEST_F(Download, DeclinesTheNextExperimentWhenToldTo) {
    const auto diff = [](const std::string& experiment) {
        return R"({"diffInfo":{"experimentUuid":")" + experiment + R"(","diffUuid":"d/2"}})";
    };
    // A diff is declined only if it names an experiment and that name differs from the current
    // "old". An empty or missing name does not count as another experiment.
    const struct {
        const char* what;
        std::string diff;
        bool isDeclined;
    } cases[] = {
        {"another experiment", diff("new"), true},
        {"the same one", diff("old"), false},
        {"none", diff(""), false},
        {"no name", R"({"trial":{}})", false},
    };
    for (const auto& [what, next, isDeclined] : cases) {
        SCOPED_TRACE(what);
        Restart();
        Service().ApplyConfigDiff(diff("old"));
        ConfigDiffCache::SaveConfigDiffCache("cached");
        outcomes.clear();
        Service().ScheduleNextExperimentDiffCancellation();
        reply = {.body = next};
        Ask();
        // After declining, the caller gets the cached diff as a success, so it need not know that
        // the server offered something else.
        EXPECT_EQ(outcomes.back(), "diff " + (isDeclined ? "cached" : next));
        EXPECT_EQ(ConfigDiffCache::GetCachedConfigDiff(), isDeclined ? "cached" : next);
        // The slash in "d/2" is sent as %2F; left as it is, it would split the name into two parts
        // of the route.
        if (isDeclined)
            EXPECT_EQ(Asked().back(), "runtime/cancel-diff-distribution/new/d%2F2");
        else
            EXPECT_EQ(requests.size(), 1u);

        // The order is used up by the first answer, even if nothing was declined then, so this new
        // experiment is accepted.
        reply = {.body = diff("new")};
        Ask();
        EXPECT_EQ(outcomes.back(), "diff " + diff("new")) << "it holds for one diff";
    }
}
