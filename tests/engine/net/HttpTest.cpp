/*
 * Drives the real HTTP client against small servers on this machine, whose handlers build a reply
 * from each request. Most tests go through Ask, which sends, waits for the transfer and runs
 * frames until the callback has delivered the answer. What a server received is read from its
 * request list. The cases cover headers, redirects, certificates, time limits, saving to files,
 * cancelling and unpacking.
 */
#include "engine/net/Http.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include "engine/storage/Paths.h"
#include "tests/support/Frames.h"
#include "tests/support/LoopbackServer.h"

using namespace engine;
using Outcome = HttpAnswer::Outcome;

namespace {

/// The real client against servers on this machine.
class HttpTest : public testing::Test {
protected:
    using Reply = LoopbackServer::Reply;
    using Request = LoopbackServer::Request;

    // Googletest builds a new fixture for each test, so this is set again before a test sends
    // anything.
    HttpTest() { Http::allowReal = true; }

    // Sends a request and returns its answer. The wait lets the transfer finish, and the frames
    // then run the callback on this thread. Answers are gathered in a list, so that a second
    // delivery in those frames fails the test. The callback refers to that local list, so it has
    // to run before this returns.
    static HttpAnswer Ask(HttpRequest request) {
        std::vector<HttpAnswer> answers;
        Http::Send(std::move(request), [&](const HttpAnswer& answer) { answers.push_back(answer); });
        EXPECT_TRUE(Http::WaitForNext(10));
        RunFrames(2);
        EXPECT_EQ(answers.size(), 1u);
        return answers.empty() ? HttpAnswer() : answers[0];
    }

    const std::string target = Paths::Persistent() + "/downloads/file";
    std::string Saved() const { return std::string(ByteView(Files::Read(target)).AsText()); }
};

}  // namespace

TEST_F(HttpTest, AnyStatusIsAnAnswer) {
    // Echoes what arrived, so that the answer's body shows how the request was sent.
    LoopbackServer server([](const Request& request) {
        return Reply{.status = request.path == "/" ? 200 : 404,
                     .body = request.method + " " + request.path + " " + request.body,
                     .headers = {{"X-Twice", "a"}, {"x-twice", "b"}}};
    });
    EXPECT_EQ(Ask({.url = server.Url()}).body, "GET / ");
    const HttpAnswer missing = Ask({.url = server.Url("/a b?c"), .method = "POST", .body = "text"});
    EXPECT_EQ(missing.outcome, Outcome::Answered);
    EXPECT_EQ(missing.status, 404);
    // The space in the path was escaped on the way, while the question mark still begins the
    // query.
    EXPECT_EQ(missing.body, "POST /a%20b?c text");
    // Headers whose names differ only in case are joined in their order, and the lookup ignores
    // case as well.
    EXPECT_EQ(missing.headers.Get("X-TWICE"), "a, b");

    // Names under .invalid are reserved and do not resolve. Without a response the status stays 0,
    // and the error text says more.
    const HttpAnswer unknown = Ask({.url = "http://no-such-host.invalid/"});
    EXPECT_EQ(unknown.outcome, Outcome::NoConnection);
    EXPECT_EQ(unknown.status, 0);
    EXPECT_NE(unknown.error, "");
}

TEST_F(HttpTest, SendsWhatTheCallerWroteAndNoMore) {
    LoopbackServer server([](const Request&) { return Reply(); });
    // Of two headers with the same name the later one wins. An empty header is still sent, and the
    // empty body is announced with length 0.
    Ask({.url = server.Url(), .method = "PUT", .headers = {{"x-a", "1"}, {"X-A", "2"}, {"X-Empty", ""}}, .body = ""});
    const auto headers = server.Requests().at(0).headers;
    EXPECT_EQ(headers.at("x-a"), "2");
    EXPECT_EQ(headers.at("x-empty"), "");
    EXPECT_EQ(headers.at("content-length"), "0");
    EXPECT_FALSE(headers.contains("expect") || headers.contains("content-type") || headers.contains("accept-encoding"));

    // In turn: another scheme, no host, a line break in the URL, a space in the method, a line
    // break in a header value and a space in a header name. Send throws at once instead of calling
    // back with an outcome.
    const HttpRequest wrong[] = {{.url = "ftp://h/"},
                                 {.url = "/relative"},
                                 {.url = server.Url("/\r\nX: y")},
                                 {.url = server.Url(), .method = "GET /x"},
                                 {.url = server.Url(), .headers = {{"X-A", "1\r\nX-B: 2"}}},
                                 {.url = server.Url(), .headers = {{"X A", "1"}}}};
    for (const HttpRequest& request : wrong)
        EXPECT_THROW(Http::Send(request, {}), std::invalid_argument) << request.url;
    EXPECT_EQ(server.Requests().size(), 1u);
}

TEST_F(HttpTest, RedirectsKeepSecretsAtHome) {
    // Comes before the server whose handler uses it, so that it is destroyed after that one.
    LoopbackServer other([](const Request&) { return Reply{.body = "other"}; });
    LoopbackServer server([&](const Request& request) {
        const std::map<std::string, Reply> replies = {
            {"/near", {.status = 302, .body = "moved", .headers = {{"Location", "/here"}}}},
            {"/far", {.status = 307, .headers = {{"Location", other.Url("/there")}}}},
            {"/round", {.status = 301, .headers = {{"Location", "/round"}}}},
            {"/file", {.status = 302, .headers = {{"Location", "file:///etc/passwd"}}}},
        };
        const auto reply = replies.find(request.path);
        return reply != replies.end() ? reply->second : Reply{.body = request.method + request.body};
    });
    const auto ask = [&](const char* path) {
        return Ask({.url = server.Url(path), .method = "POST", .headers = {{"Authorization", "key"}}, .body = "text"});
    };
    const HttpAnswer near = ask("/near");
    // After a 302 the POST goes on as a GET without its body; the handler would have echoed the
    // text.
    EXPECT_EQ(near.body, "GET");
    EXPECT_EQ(near.finalUrl, server.Url("/here"));
    // The same server gets the caller's authorization header again.
    EXPECT_EQ(server.Requests().at(1).headers.at("authorization"), "key");

    EXPECT_EQ(ask("/far").body, "other");
    // A 307 keeps method and body. The target is another server, though, so the authorization
    // header must stay behind.
    EXPECT_EQ(other.Requests().at(0).method + other.Requests().at(0).body, "POSTtext");
    EXPECT_FALSE(other.Requests().at(0).headers.contains("authorization"));

    // The first address leads back to itself without end, the second leaves HTTP for a local file.
    EXPECT_EQ(ask("/round").outcome, Outcome::Refused);
    EXPECT_EQ(ask("/file").outcome, Outcome::Refused);
    EXPECT_EQ(Ask({.url = server.Url("/near"), .followRedirects = false}).body, "moved");
}

TEST_F(HttpTest, SecureConnectionsStaySecure) {
    LoopbackServer plain([](const Request&) { return Reply(); });
    LoopbackServer server(
        [&](const Request& request) {
            if (request.path == "/") return Reply{.body = "secret"};
            return Reply{.status = 302, .headers = {{"Location", plain.Url()}}};
        },
        LoopbackServer::Kind::Secure);
    // The server's certificate is not known yet, so no connection comes about until trustFile
    // names it.
    EXPECT_EQ(Ask({.url = server.Url()}).outcome, Outcome::NoConnection);
    Http::trustFile = server.CertificateFile();
    EXPECT_EQ(Ask({.url = server.Url()}).body, "secret");
    // This redirect leads from a secure address to a plain one. The answer keeps the status of the
    // redirect, and the plain server must not see a request.
    const HttpAnswer refused = Ask({.url = server.Url("/down")});
    EXPECT_EQ(refused.outcome, Outcome::Refused);
    EXPECT_EQ(refused.status, 302);
    EXPECT_TRUE(plain.Requests().empty());
}

TEST_F(HttpTest, StalledBrokenAndEndlessAnswersEndOnce) {
    const std::string body(1000, 'x');
    LoopbackServer server([&](const Request& request) {
        if (request.path == "/silent") return Reply{.delay = 3600};
        // 65 MiB, more than the client accepts for this request.
        if (request.path == "/endless") return Reply{.body = std::string(size_t(65) << 20, 'x')};
        // Only 400 of the 1000 bytes are sent. After that the connection either stalls or breaks
        // off, depending on the path.
        return Reply{.body = body, .sent = 400, .stalls = request.path == "/stalls"};
    });
    // A timeout of 0 sets no limit on the whole transfer, so only the idle limit can end it.
    const HttpAnswer stalled = Ask({.url = server.Url("/stalls"), .timeout = 0, .idleTimeout = 0.2, .saveTo = target});
    EXPECT_EQ(stalled.outcome, Outcome::TimedOut);
    EXPECT_EQ(stalled.status, 200);
    // The part that came before the timeout stays in the file.
    EXPECT_EQ(Saved().size(), 400u);
    EXPECT_EQ(Ask({.url = server.Url("/silent"), .timeout = 0.2}).outcome, Outcome::TimedOut);
    EXPECT_EQ(Ask({.url = server.Url("/endless")}).outcome, Outcome::Refused);
    const HttpAnswer broken = Ask({.url = server.Url("/breaks")});
    EXPECT_EQ(broken.outcome, Outcome::NoConnection);
    // The status line had already arrived, so it is kept although the body broke off.
    EXPECT_EQ(broken.status, 200);
}

TEST_F(HttpTest, SavesGoodBodiesAndLeavesTheFileAloneElse) {
    LoopbackServer server([](const Request& request) {
        return Reply{.status = request.path == "/" ? 200 : 404, .body = request.path == "/" ? "new" : "missing"};
    });
    // The old text is longer than the new one, so a file that was not cut to length would show.
    Files::Write(target, "old and longer");
    EXPECT_EQ(Ask({.url = server.Url("/x"), .saveTo = target}).body, "missing");
    EXPECT_EQ(Saved(), "old and longer");
    EXPECT_EQ(Ask({.url = server.Url(), .saveTo = target}).body, "");
    EXPECT_EQ(Saved(), "new");
    // The target is a file by now, so nothing can be created below it.
    const HttpAnswer failed = Ask({.url = server.Url(), .saveTo = target + "/below a file"});
    EXPECT_EQ(failed.outcome, Outcome::SaveFailed);
    EXPECT_TRUE(failed.fileError);
}

TEST_F(HttpTest, CancelStopsATransfer) {
    // Half the body comes and then nothing more, which leaves the call open for Cancel to end.
    LoopbackServer server([](const Request&) { return Reply{.body = "12345678", .sent = 4, .stalls = true}; });
    std::vector<Outcome> outcomes;
    const HttpCall call =
        Http::Send({.url = server.Url()}, [&](const HttpAnswer& answer) { outcomes.push_back(answer.outcome); });
    while (server.Requests().empty()) std::this_thread::yield();
    // The server has the request by now, so this stops a transfer under way. The second call must
    // not add another outcome.
    call.Cancel();
    call.Cancel();
    EXPECT_TRUE(Http::WaitForNext(10));
    // The outcome is ready, but its callback waits for the next frame.
    EXPECT_TRUE(outcomes.empty());
    RunFrames(2);
    EXPECT_EQ(outcomes, std::vector{Outcome::Cancelled});
}

TEST_F(HttpTest, UnpacksAndReportsProgressOnAWorker) {
    const std::string text(100'000, 'a');
    std::string packed(1000, '\0');
    z_stream stream{};
    // Adding 16 to the window bits makes zlib write a gzip header and trailer, which is what the
    // reply claims to hold.
    deflateInit2(&stream, 9, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = uInt(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);

    LoopbackServer server([&](const Request&) {
        return Reply{.body = packed, .headers = {{"Content-Encoding", "gzip"}}};
    });
    // Unless asked to unpack, the client hands over the bytes as they came, despite the encoding
    // header.
    EXPECT_EQ(Ask({.url = server.Url()}).body, packed);
    EXPECT_EQ(Ask({.url = server.Url(), .unpack = true}).body, text);

    // Atomic because the callbacks can run on other threads than the one that reads the result.
    std::atomic<float> progress = 0, atEnd = 0;
    Http::Send({.url = server.Url(),
                .deliverOn = HttpRequest::Deliver::Worker,
                .onProgress = [&](float now) { progress = now; }},
               [&](const HttpAnswer&) { atEnd = IsMainThread() ? 0 : progress.load(); });
    EXPECT_TRUE(Http::WaitForNext(10));
    // The answer may be there before its callback has run on the worker, and that callback uses
    // the locals above.
    Workers::WaitIdle();
    // Only 1 if the callback ran off the main thread and the progress had already reached its end.
    EXPECT_EQ(atEnd, 1);
}
