/*
 * Checks the requests that fetch settings from an API, from the route through sending to the
 * parsed answer. A Route fills named gaps in a path, ApiGetRequest sends it once and passes the
 * answer to callbacks, and JsonApiGetRequest turns the body into a value through a future.
 * Scripted answers arrive while frames run; the blocking case uses a loopback server instead.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "sdk/crosspromo/waterfall/JsonApiGetRequest.h"
#include "tests/support/Frames.h"
#include "tests/support/LoopbackServer.h"

using namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking;
using engine::Http;
using engine::Journal;
using Texts = engine::Map<std::string, std::string>;

// The key is the whole gap, braces included; without them Build doesn't find the value and throws,
// as the last check of the next test shows.
static const Route whitelist("api/Whitelists/{productId}", {{"{productId}", "com.demo"}});

TEST(Route, FillsItsGaps) {
    EXPECT_EQ(whitelist.Build(), "api/Whitelists/com.demo");
    EXPECT_EQ(Route("a/{b c}").Build(), "a/{b c}");
    // Values are escaped, so "a/b?c" stays a single path segment and can't start a query.
    EXPECT_EQ(Route("api/{id}/x", {{"{id}", "a/b?c"}}).Build(), "api/a%2Fb%3Fc/x");
    EXPECT_THROW(Route("api/{productId}", {{"productId", "com.demo"}}).Build(), std::out_of_range);
}

TEST(ApiGetRequest, ReadsTheAnswerAsJson) {
    std::string headers;
    Http::Answer("GET", "https://api.example.org/api/Whitelists/com.demo", [&](const engine::HttpRequest& request) {
        // The request sets the accept header by itself, while "key" comes from the caller; both
        // end up in one text, "application/json 1".
        headers = request.headers.Get("accept") + " " + request.headers.Get("key");
        return Http::Reply{.body = R"({"a": "b"})"};
    });
    const auto request = std::make_shared<JsonApiGetRequest<Texts>>("https://api.example.org", whitelist,
                                                                    engine::HttpHeaders{{"key", "1"}});
    // A refused timeout leaves the request usable, so it can still be sent below.
    EXPECT_THROW(request->SetTimeout(-1), std::out_of_range);
    const auto data = request->SendAsync();
    EXPECT_FALSE(request->IsDone());
    RunFor(0.2);
    ASSERT_TRUE(data.IsDone());
    EXPECT_EQ(data.Result()["a"], "b");
    EXPECT_EQ(headers, "application/json 1");
}

TEST(ApiGetRequest, CanHoldUpItsThread) {
    const LoopbackServer server([](const LoopbackServer::Request& request) {
        return LoopbackServer::Reply{.body = R"({"path": ")" + request.path + "\"}"};
    });
    Http::allowReal = true;
    const auto request = std::make_shared<JsonApiGetRequest<Texts>>(server.Url("/base"), whitelist);
    request->BlockThread = true;
    const auto data = request->SendAsync();
    // No frames run in this test, so the answer must have arrived before SendAsync returned.
    ASSERT_TRUE(data.IsDone());
    // The path of the base address is kept in front of the route, with one slash between them.
    EXPECT_EQ(data.Result()["path"], "/base/api/Whitelists/com.demo");
}

TEST(ApiGetRequest, IsSentOnce) {
    Http::Answer("GET", "https://api.example.org/", {{.body = "{}"}});
    const auto request = std::make_shared<ApiGetRequest>("https://api.example.org", whitelist);
    // A missing callback is refused before the request counts as sent; the next Send still works.
    EXPECT_THROW(request->Send({}), std::invalid_argument);
    int calls = 0;
    const auto count = [&](const engine::HttpAnswer&) { ++calls; };
    request->Send(count);
    request->Send(count);
    RunFor(0.2);
    EXPECT_EQ(calls, 1) << "the second came while the first was under way";
    // The request has finished, so this callback is served at once from the answer it holds: the
    // count rises to 2 without a frame, and the journal still shows a single request.
    request->Send(count);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(Journal::Since(0, {Journal::Kind::Http}).size(), 1u);
}

TEST(ApiGetRequest, SaysWhyItFailed) {
    using Outcome = engine::HttpAnswer::Outcome;
    const struct {
        Http::Reply reply;
        const char* line;
    } cases[] = {
        {{.status = 404, .body = R"({"a": "b"})"}, "received an error defined by connection protocol"},
        {{.outcome = Outcome::NoConnection}, "A connection error occured"},
        {{.outcome = Outcome::Refused}, "encountered an error while processing the data"},
    };
    for (const auto& one : cases) {
        const uint64_t mark = Journal::Mark();
        // The mark makes the host different in each case, so a case can't pick up the answer
        // scripted for another.
        const std::string address = "https://" + std::to_string(mark) + ".example.org";
        Http::Answer("GET", address, {one.reply});
        const auto request = std::make_shared<JsonApiGetRequest<Texts>>(address, whitelist);
        const auto data = request->SendAsync();
        RunFor(0.2);
        EXPECT_FALSE(request->HasSucceeded());
        // A failure still completes the future, with an empty map. That holds for the 404 too,
        // although its body is valid JSON.
        EXPECT_TRUE(data.IsDone() && data.Result().IsEmpty());
        EXPECT_TRUE(Journal::Has(one.line, mark)) << one.line;
    }
}
