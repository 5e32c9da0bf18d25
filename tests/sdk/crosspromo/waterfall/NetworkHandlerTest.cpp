/*
 * Pins down when NetworkHandler asks again, when it stops and what its callers get. The server's
 * answers are scripted and time only passes as the tests run frames, so minutes of waiting can be
 * checked exactly. Lost connections are tried in rounds with growing pauses, failing servers up to
 * a fixed number of attempts, and plain refusals such as 404 once. The static Offline flag is
 * shared by all handlers, and the tests read it after the last attempt.
 */
#include "sdk/crosspromo/waterfall/NetworkHandler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"

using engine::Http;
using engine::Journal;
using testing::ElementsAre;
using Outcome = engine::HttpAnswer::Outcome;
using namespace Waterfalls;

namespace {

const std::string Address = "https://track.example.org/seen?id=1";

/// When the server was asked, in half seconds since the start.
std::vector<int> AttemptsUntil(double seconds, double frame, Http::Reply reply, bool isPost) {
    engine::World::StartAfresh();
    StartSdk();
    // The answering function keeps its own share of the list, so it can still write to it if it is
    // called after this function has returned.
    auto times = std::make_shared<std::vector<int>>();
    const double start = engine::Clock::RealTime();
    Http::Answer("", Address, [=](const engine::HttpRequest&) {
        // Doubling turns seconds into half seconds, and the 0.1 keeps rounding errors from losing
        // one: 1.4999 s gives 3.0998 and so 3, not 2.
        times->push_back(int((engine::Clock::RealTime() - start) * 2 + 0.1));
        return reply;
    });
    const auto handler = std::make_shared<NetworkHandler>();
    if (isPost)
        (void)handler->SendJsonPostAsync(Address, "/seen", engine::Map<std::string, std::string>(), "[Test]");
    else
        (void)handler->SendGetAsync(Address, "[Test]");
    RunFrames(int(seconds / frame), frame);
    return *times;
}

}  // namespace

TEST(NetworkHandler, TriesAgainWithGrowingPausesWhileThereIsNoConnection) {
    const Http::Reply missing{.outcome = Outcome::NoConnection};
    for (const bool isPost : {true, false}) {
        const auto times = AttemptsUntil(64, 0.01, missing, isPost);
        // Six attempts fall within the first 15.5 s, then come 61.5, 62 and 63 s. With doubling
        // pauses the next would be at 65 s, after the end.
        ASSERT_EQ(times.size(), 9u) << isPost;
        // In seconds these are 0, 0.5, 1.5, 3.5, 7.5 and 15.5: each pause is twice the one before.
        EXPECT_THAT(std::vector(times.begin(), times.begin() + 6), ElementsAre(0, 1, 3, 7, 15, 31));
        // Counted from the sixth attempt at 15.5 s, a further doubled pause of 16 s and 30 s on
        // top make 61.5 s.
        EXPECT_NEAR(times[6], 2 * 61.5, 1) << "after half a minute";
        EXPECT_EQ(times[7] - times[6], 1) << "short pauses again";
        EXPECT_TRUE(NetworkHandler::Offline);
    }
}

TEST(NetworkHandler, GivesUpOnAServerThatKeepsFailing) {
    // With pauses that double from 0.5 s, the twelfth attempt comes at 1023.5 s and a thirteenth
    // would come at 2047.5 s. Running 2100 s is thus long enough to see that there is none.
    EXPECT_EQ(AttemptsUntil(2100, 0.5, {.status = 503}, true).size(), 12u);
    EXPECT_TRUE(Journal::Has("[Test] Could not retrieve data from the server after 12 attempts. No further attempts"));
    // A failing status is still an answer, so the phone does not count as offline.
    EXPECT_FALSE(NetworkHandler::Offline);
    EXPECT_THAT(AttemptsUntil(20, 0.01, {.status = 500}, false), ElementsAre(0, 1, 3, 7, 15, 31));
}

TEST(NetworkHandler, PostsJsonAndGivesTheAnswersText) {
    // `text` is what SendJsonPostAsync gives, `textOfOneAttempt` what SendJsonPostAsyncNoRetries
    // gives. An empty optional means no text, which differs from "": a 204 gives none in the first
    // and an empty string in the second. With `returnEarly`, a lost connection or a timeout ends
    // the call after one attempt, while 302 and 500 are tried again even so and get "late".
    const struct {
        Http::Reply reply;
        bool returnEarly;
        std::optional<std::string> text, textOfOneAttempt;
        size_t attempts;
    } cases[] = {
        {{.status = 200, .body = "{}"}, false, "{}", "{}", 1},
        {{.status = 204}, false, {}, "", 1},
        {{.status = 404, .body = "gone"}, false, {}, {}, 1},
        {{.outcome = Outcome::NoConnection}, true, {}, {}, 1},
        {{.outcome = Outcome::TimedOut}, true, {}, {}, 1},
        {{.outcome = Outcome::Refused}, false, {}, {}, 1},
        {{.status = 302}, true, "late", {}, 2},
        {{.status = 500}, true, "late", {}, 2},
    };
    for (const auto& one : cases) {
        engine::World::StartAfresh();
        SCOPED_TRACE(std::to_string(one.reply.status) + NameOf(one.reply.outcome));
        const std::string address = "https://server.example.org:81/api/queue?key=1";
        // The second answer is only reached by a retry, so "late" in the result proves that there
        // was one.
        Http::Answer("POST", address, {one.reply, {.status = 200, .body = "late"}});
        const engine::Map<std::string, std::string> payload{{"a", "b"}};
        // Host, port and query of the given address are kept; only its path gives way to
        // "/api/queue".
        const auto text = std::make_shared<NetworkHandler>()->SendJsonPostAsync(
            "https://server.example.org:81/old/path?key=1", "/api/queue", payload, "[Test]", one.returnEarly);
        RunFor(2);
        ASSERT_TRUE(text.IsDone());
        EXPECT_EQ(text.Result(), one.text);
        // Counted before the call without retries below, which adds a request of its own.
        EXPECT_EQ(Journal::Since(0, {Journal::Kind::Http}).size(), one.attempts);

        if (one.reply.outcome == Outcome::Refused) continue;  // thrown there
        Http::Answer("POST", "https://once.example.org", {one.reply});
        const auto once = std::make_shared<NetworkHandler>()->SendJsonPostAsyncNoRetries("https://once.example.org",
                                                                                         "/api", payload, "[Test]");
        RunFor(2);
        EXPECT_EQ(once.Result(), one.textOfOneAttempt);
    }
}

TEST(NetworkHandler, CountsAnAddressAsCalledByItsStatus) {
    const std::map<int, bool> isCalled{{200, true}, {302, true}, {400, false}, {404, false}};
    for (const auto& [status, expected] : isCalled) {
        engine::World::StartAfresh();
        StartSdk();
        // Some redirects are not followed: they have been called all the same.
        Http::Answer("GET", Address,
                     {{.status = status, .outcome = status == 302 ? Outcome::Refused : Outcome::Answered}});
        const auto called = std::make_shared<NetworkHandler>()->SendGetAsync(Address, "[Test]");
        RunFor(1);
        ASSERT_TRUE(called.IsDone()) << status;
        EXPECT_EQ(called.Result(), expected) << status;
    }
    // Text that is no address fails within the call itself: no frame runs before the error is
    // read.
    const auto called = std::make_shared<NetworkHandler>()->SendGetAsync("no address", "[Test]");
    EXPECT_TRUE(called.Error());
}

TEST(NetworkHandler, CallsAnAddressUntilItIsHeardAndThenNoMore) {
    for (const Http::Reply& failure : {Http::Reply{.outcome = Outcome::NoConnection}, Http::Reply{.status = 500}}) {
        engine::World::StartAfresh();
        StartSdk();
        Http::Answer("GET", Address, {failure, {.status = 200}});
        const auto called = std::make_shared<NetworkHandler>()->SendGetAsync(Address, "[Test]");
        RunFor(5);
        EXPECT_TRUE(called.IsDone() && called.Result());
        EXPECT_EQ(Journal::Since(0, {Journal::Kind::Http}).size(), 2u);
        // In the round that begins without a connection, the answered second attempt leaves the
        // flag cleared.
        EXPECT_FALSE(NetworkHandler::Offline);
    }
}

TEST(NetworkHandler, WaitsWhileThePhoneHasNoNetwork) {
    StartSdk();
    Http::Answer("GET", Address, {{.status = 200}});
    engine::Device::facts.network = engine::Network::None;
    const auto called = std::make_shared<NetworkHandler>()->SendGetAsync(Address, "[Test]");
    RunFrames(1000, 1);
    // One attempt is made although the phone reports no network. After it 1000 s pass without
    // another, so here the handler waits for the network and not just for its pauses.
    EXPECT_EQ(Journal::Since(0, {Journal::Kind::Http}).size(), 1u);
    engine::Device::facts.network = engine::Network::Carrier;
    RunFor(2);
    EXPECT_TRUE(called.IsDone() && called.Result());
    EXPECT_EQ(Journal::Since(0, {Journal::Kind::Http}).size(), 2u);
}

TEST(NetworkHandler, EndsBeforeTheNextRoundWhenCancelled) {
    Http::Answer("POST", Address, {{.outcome = Outcome::NoConnection}});
    const auto handler = std::make_shared<NetworkHandler>();
    const auto text = handler->SendJsonPostAsync(Address, "/seen", engine::Map<std::string, std::string>(), "[Test]");
    handler->CancelRequests();
    RunFrames(60, 1);
    // Cancelling does not cut the running round short. The call goes on through the pauses and the
    // half minute after them, and ends without a text where the next round would begin.
    EXPECT_FALSE(text.IsDone());
    RunFrames(10, 1);
    EXPECT_TRUE(text.IsDone() && !text.Result());
}

TEST(CachedRequests, DropsWhatIsTooMuch) {
    CachedRequests requests;
    // The last two numbers, 18 and 19, become "0" and "1" again, so 18 different texts and two
    // repeats go in. The test checks how many come out, not which.
    for (int i = 0; i < 20; ++i) requests.AddRequest(std::to_string(i % 18));
    size_t count = 0;
    while (requests.ConsumeRequest()) ++count;
    EXPECT_EQ(count, 15u);
}
