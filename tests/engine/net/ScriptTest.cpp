/*
 * Runs requests against scripted rules instead of a network. Http::Answer or a JSON text sets the
 * rules, Asked sends a request and collects its answers, and RunFrames or RunFor moves the
 * engine's clock on. Delays and time limits follow that clock, so minutes pass in moments. Rules
 * have to be set before the requests they should answer.
 */
#include <gtest/gtest.h>

#include "engine/core/FormatError.h"
#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/storage/Paths.h"
#include "tests/support/Frames.h"

using namespace engine;
using Outcome = HttpAnswer::Outcome;

namespace {

/// Sends a GET and keeps what comes.
struct Asked {
    std::vector<HttpAnswer> answers;
    HttpCall call;

    // The callback keeps this pointer, so an Asked must stay where it is while its call can still
    // be answered.
    explicit Asked(HttpRequest request) {
        call = Http::Send(std::move(request), [this](const HttpAnswer& answer) {
            EXPECT_TRUE(IsMainThread());
            answers.push_back(answer);
        });
    }
    // Throws if no answer has come yet, which fails the test.
    Outcome HowItEnded() const { return answers.at(0).outcome; }
};

}  // namespace

TEST(ScriptedServer, AnswersByRuleInLaterFrames) {
    Http::Answer("POST", "https://a.com/", {{.status = 201, .body = "made", .headers = {{"X-One", "1"}}}});
    // An empty method fits any, and the URL is a beginning to match. The answers are used up in
    // order and the last one repeats: first gets the 404, second and third both get the delayed
    // one.
    Http::Answer("", "https://a.com/", {{.status = 404}, {.body = "now", .delay = 0.5}});
    Asked post({.url = "https://a.com/x", .method = "POST"}), first({.url = "https://a.com/x"});
    Asked second({.url = "https://a.com/x"}), third({.url = "https://a.com/x"}), other({.url = "https://b.com/"});
    // Even an answer without delay waits for a frame and does not arrive inside Send.
    EXPECT_TRUE(post.answers.empty());

    RunFrames(1);
    ASSERT_EQ(post.answers.size(), 1u);
    EXPECT_EQ(post.answers[0].status, 201);
    EXPECT_EQ(post.answers[0].headers.Get("x-one"), "1");
    EXPECT_EQ(first.answers.at(0).status, 404);
    // No rule fits this address, which counts as having no connection.
    EXPECT_EQ(other.HowItEnded(), Outcome::NoConnection);
    EXPECT_TRUE(second.answers.empty());

    RunFor(0.5);
    EXPECT_EQ(second.answers.at(0).body, "now");
    EXPECT_EQ(third.answers.at(0).body, "now");
    EXPECT_TRUE(third.call.IsDone());
    EXPECT_TRUE(Journal::Has("POST https://a.com/x"));
}

TEST(ScriptedServer, LimitsAndOutcomesFollowTheClock) {
    Http::Answer("", "https://slow/", {{.delay = 30}});
    Http::Answer("", "https://bad/", {{.outcome = Outcome::Refused}});
    Asked limited({.url = "https://slow/", .timeout = 5}), idle({.url = "https://slow/", .idleTimeout = 2});
    Asked patient({.url = "https://slow/", .timeout = 0}), cancelled({.url = "https://slow/"}),
        bad({.url = "https://bad/"});
    cancelled.call.Cancel();
    EXPECT_TRUE(cancelled.answers.empty());
    // 2.5 seconds are past the idle limit of 2 but not past the timeout of 5. The next frame
    // brings the clock to 5.5.
    RunFrames(1, 2.5);
    EXPECT_EQ(cancelled.HowItEnded(), Outcome::Cancelled);
    EXPECT_EQ(bad.HowItEnded(), Outcome::Refused);
    EXPECT_EQ(idle.HowItEnded(), Outcome::TimedOut);
    EXPECT_TRUE(limited.answers.empty());
    RunFrames(1, 3);
    EXPECT_EQ(limited.HowItEnded(), Outcome::TimedOut);
    RunFrames(2, 30);
    // A timeout of 0 means no limit, so this call outlasts the delay of 30 seconds.
    EXPECT_EQ(patient.HowItEnded(), Outcome::Answered);
    // One answer each, so the later frames did not deliver a second one.
    EXPECT_EQ(cancelled.answers.size() + limited.answers.size() + idle.answers.size(), 3u);
}

// Asks twelve times and doubles the pause after each answer, from 0.25 to 512 seconds, which adds
// up to 1023.75. The list is taken by reference and must outlive the task.
static Task<> AskAgain(std::vector<double>& times) {
    for (double pause = 0.25; times.size() < 12; pause *= 2) {
        HttpRequest request;
        request.url = "https://busy/";
        const HttpAnswer answer = co_await Http::Fetch(std::move(request));
        EXPECT_EQ(answer.status, 503);
        times.push_back(Clock::RealTime());
        co_await Delay(pause * 1000);
    }
}

TEST(ScriptedServer, RetriesOverManyMinutesTakeNoTime) {
    Http::Answer("GET", "https://busy/", {{.status = 503}});
    std::vector<double> times;
    const Task<> asking = AskAgain(times);
    // The real clock, to show that more than a thousand seconds of engine time pass in under two.
    const auto start = std::chrono::steady_clock::now();
    while (!asking.IsDone() && Clock::RealTime() < 2000) RunFrames(1, 0.25);
    EXPECT_EQ(times.size(), 12u);
    EXPECT_GT(Clock::RealTime(), 1023);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
}

TEST(ScriptedServer, SavesOnlyGoodBodies) {
    // The folder does not exist yet, so saving has to create it.
    const std::string path = Paths::Persistent() + "/new/file";
    Http::Answer("", "https://a/", {{.body = "good"}, {.status = 500, .body = "bad"}});
    Asked good({.url = "https://a/", .saveTo = path}), bad({.url = "https://a/", .saveTo = path});
    RunFrames(2);
    EXPECT_EQ(ByteView(Files::Read(path)).AsText(), "good");
    // A saved body is not kept in the answer as well. The failed request gets its body in the
    // answer and leaves the file alone.
    EXPECT_EQ(good.answers.at(0).body, "");
    EXPECT_EQ(bad.answers.at(0).body, "bad");
}

TEST(ScriptedServer, NothingPassesOffline) {
    Http::Answer("", "https://a/", {{.delay = 1}});
    Asked early({.url = "https://a/"});
    // The network goes away with one call under way and before the other is sent. The early one
    // fails too, once its delay is over.
    Device::facts.network = Network::None;
    Asked late({.url = "https://a/"});
    RunFrames(1);
    EXPECT_EQ(late.HowItEnded(), Outcome::NoConnection);
    RunFrames(1, 1);
    EXPECT_EQ(early.HowItEnded(), Outcome::NoConnection);
}

TEST(ScriptedServer, ReadsItsRulesFromJson) {
    Http::LoadRules(R"([
        {"url": "https://a/", "answers": [{"status": 503}, {"body": {"n": [1, 2]}, "headers": {"ETag": "x"}}]},
        {"method": "POST", "url": "https://b/", "answers": [{"outcome": "TimedOut"}]}])");
    Asked busy({.url = "https://a/"}), ok({.url = "https://a/1"}), post({.url = "https://b/", .method = "POST"});
    RunFrames(1);
    EXPECT_EQ(busy.answers.at(0).status, 503);
    // A body written as JSON in the rules is sent as its compact text.
    EXPECT_EQ(ok.answers.at(0).body, R"({"n":[1,2]})");
    EXPECT_EQ(post.HowItEnded(), Outcome::TimedOut);
    // A text cut short, a rule without a URL and an unknown outcome.
    for (const char* json : {"{", R"([{"answers": []}])", R"([{"url": "x", "answers": [{"outcome": "Maybe"}]}])"})
        EXPECT_THROW(Http::LoadRules(json), FormatError) << json;
}

TEST(ScriptedServer, ThePackageServesFilesAndNamesTheApp) {
    // The package path is shared by the whole program, so the old one is kept and put back before
    // the checks, which may throw.
    const std::string package = Paths::Root() + "/other package", before = Paths::Package();
    Files::Write(package + "/app.json", R"({"packageId": "com.a"})");
    Files::Write(package + "/outside/art/x.gif", "GIF");
    Files::Write(
        package + "/outside/server.json",
        R"([{"url": "https://a/", "folder": "art"}, {"url": "https://b/", "answers": [{"body": "$packageId$"}]}])");
    // The rules are read from this package, so it must be chosen before they are loaded.
    Paths::UsePackage(package);
    Http::LoadPackagedRules();
    Asked file({.url = "https://a/x.gif"}), missing({.url = "https://a/y.gif"}),
        outside({.url = "https://a/../server.json"});
    Asked name({.url = "https://b/"});
    RunFrames(1);
    Paths::UsePackage(before);
    EXPECT_EQ(file.answers.at(0).body, "GIF");
    EXPECT_EQ(file.answers.at(0).headers.Get("Content-Type"), "image/gif");
    EXPECT_EQ(missing.answers.at(0).status, 404);
    // The file does exist one level above the art folder, so the 404 shows that a path cannot
    // climb out of it.
    EXPECT_EQ(outside.answers.at(0).status, 404);
    // The placeholder in the body was replaced by the id from app.json.
    EXPECT_EQ(name.answers.at(0).body, "com.a");
}

TEST(ScriptedServer, ANewLifeHearsNothingOfTheOldOne) {
    Http::Answer("", "https://a/", {{.delay = 1}});
    Asked asked({.url = "https://a/"});
    // The restart drops the waiting call. The frames after it run well past its delay of one
    // second, so a leftover callback would show.
    World::Restart();
    RunFrames(3, 1);
    EXPECT_TRUE(asked.answers.empty());
}
