/*
 * Checks web requests from payload to response, mostly over real HTTP to a loopback server that
 * records what it receives. A payload decides whether it goes into the address or the body and
 * which method is the default. When the answer is there, the request raises Succeeded or Failed,
 * then Executed, then calls the callback given to Send. With dispatch switched on this happens on
 * the main thread in a later frame, otherwise on a worker. The tests also cover how long a request
 * stays alive when its caller has let go of it.
 */
#include "sdk/foundation/web/WebRequest.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "engine/core/Threads.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/web/JsonHttpContent.h"
#include "sdk/foundation/web/JsonPayload.h"
#include "sdk/foundation/web/UrlEncodedPayload.h"
#include "tests/support/Frames.h"
#include "tests/support/LoopbackServer.h"

using namespace engine;
using namespace Quorvane::Web;
using Quorvane::Utility::ThreadUtility;
using testing::ElementsAre;

namespace {

class WebRequests : public testing::Test {
protected:
    WebRequests() {
        Http::allowReal = true;
        ThreadUtility::SetMainThreadId();
        ThreadUtility::InvokeAwaitingCallbacks();
    }

    /// Sends it and notes what is heard until the answer is there.
    void Send(const std::shared_ptr<WebRequest>& request) {
        // Because the handlers run on the main thread, within the frame at the end, they can fill
        // the list without a lock.
        request->DispatchEventsInMainThread = true;
        request->Succeeded.Subscribe([this] { heard.push_back("succeeded"); });
        request->Failed.Subscribe([this] { heard.push_back("failed"); });
        request->Executed.Subscribe([this] { heard.push_back("executed"); });
        request->Send([this] { heard.push_back("callback"); });
        EXPECT_TRUE(Http::WaitForNext(10));
        RunFrames(1);
    }
    std::vector<std::string> heard;
};

// The counterpart of the form parameters: AttachToUri is false, so the bytes of BinaryData become
// the body, and the content type and method are taken from here as well.
struct TextPayload : IWebRequestPayload {
    std::string Payload() const override { return "in the body"; }
    std::string ContentType() const override { return "text/plain"; }
    std::string DefaultMethod() const override { return "POST"; }
    bool AttachToUri() const override { return false; }
    std::optional<std::string> BinaryData() const override { return Payload(); }
};

struct Plan {
    std::string name = "żółw";
};
DESCRIBE(Plan) {
    FIELDS(name);
}

}  // namespace

TEST(JsonBody, HoldsAnObject) {
    using namespace Quorvane::Serialization::Json;
    EXPECT_EQ(JsonPayload::CreatePostFromObject(Plan())->BinaryData(), R"({"name":"żółw"})");
    HttpRequest request;
    JsonHttpContent(Plan()).PutInto(request);
    EXPECT_EQ(request.body, R"({"name":"żółw"})");
    EXPECT_EQ(request.headers.Get("content-type"), "application/json");
}

TEST_F(WebRequests, ParametersGoIntoTheAddressAndOtherPayloadsIntoTheBody) {
    LoopbackServer server([](const auto&) { return LoopbackServer::Reply{.body = "żółw"}; });
    // The second key and its value contain "&", which would split the pair if it went out as it
    // is. Escaped, "b&c" with "1&2" becomes b%26c=1%262, and the space in "x y" becomes %20.
    const auto query = std::make_shared<WebRequest>(
        server.Url("/get"), UrlEncodedPayload::CreateFromDictionary({{"a", "x y"}, {"b&c", "1&2"}}));
    query->SetRequestHeader("X-Build", "1");
    // Setting a header again replaces its value, so the server sees just "2".
    query->SetRequestHeader("X-Build", "2");
    query->Authorization = "Bearer 7";
    Send(query);
    Send(std::make_shared<WebRequest>(server.Url("/post"), std::make_shared<TextPayload>()));

    EXPECT_THAT(heard, ElementsAre("succeeded", "executed", "callback", "succeeded", "executed", "callback"));
    EXPECT_EQ(query->Response->Text, "żółw");
    EXPECT_EQ(query->Response->code, 200);
    const auto requests = server.Requests();
    // An assertion that stops the test, since the lines below index into this list.
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].method + " " + requests[0].path, "GET /get?a=x%20y&b%26c=1%262");
    EXPECT_EQ(requests[0].headers.at("x-build"), "2");
    EXPECT_EQ(requests[0].headers.at("authorization"), "Bearer 7");
    EXPECT_EQ(requests[1].method + " " + requests[1].path, "POST /post");
    EXPECT_EQ(requests[1].headers.at("content-type"), "text/plain");
    EXPECT_EQ(requests[1].body, "in the body");
}

TEST_F(WebRequests, FailuresStillHaveAResponse) {
    LoopbackServer server([](const auto&) { return LoopbackServer::Reply{.status = 404, .body = "no such page"}; });
    const auto missing = std::make_shared<WebRequest>(server.Url());
    Send(missing);
    EXPECT_THAT(heard, ElementsAre("failed", "executed", "callback"));
    // An HTTP error still carries the server's code and body, so callers can read the Response in
    // a Failed handler as well.
    EXPECT_EQ(missing->Response->code, 404);
    EXPECT_EQ(missing->Response->Text, "no such page");

    // Nothing is expected to listen on this port, so no HTTP status ever arrives: the code stays 0
    // and the message tells the reason.
    const auto unreachable = std::make_shared<WebRequest>("http://127.0.0.1:1/");
    Send(unreachable);
    EXPECT_EQ(unreachable->Response->code, 0);
    EXPECT_NE(unreachable->Response->message, "");

    // The scheme is checked in Send, and a wrong one throws at the caller instead of raising
    // Failed.
    EXPECT_THROW(std::make_shared<WebRequest>("file:///etc/passwd")->Send(), std::invalid_argument);
}

TEST_F(WebRequests, AHandlerCanSendItAgain) {
    LoopbackServer server([](const auto&) { return LoopbackServer::Reply{}; });
    int answers = 0;
    {
        const auto request = std::make_shared<WebRequest>(server.Url());
        // The handler holds a plain pointer. A shared one, stored in the request's own event,
        // would make the request own itself and never be freed.
        request->Executed.Subscribe([&, again = request.get()] {
            if (++answers == 1) again->Send();
        });
        Send(request);
    }
    // The caller's pointer is gone by now, so the second sending has to keep the request alive by
    // itself. Its answer raises the count to 2, and the handler sends no third.
    EXPECT_TRUE(Http::WaitForNext(10));
    RunFrames(1);
    EXPECT_EQ(answers, 2);
}

TEST_F(WebRequests, WithoutDispatchTheHandlersRunOnAWorkerThoughNobodyHoldsTheRequest) {
    LoopbackServer server([](const auto&) { return LoopbackServer::Reply{}; });
    // Atomic, because the handlers add to it from another thread while the test waits on this one.
    std::atomic<int> onWorker = 0;
    const auto count = [&] { onWorker += !IsMainThread(); };
    {
        const auto request = std::make_shared<WebRequest>(server.Url());
        request->Succeeded.Subscribe(count);
        request->Send(count);
    }
    EXPECT_TRUE(Http::WaitForNext(10));
    // The answer being there doesn't mean that the handlers have run. They refer to locals of this
    // test, so it must not end before the workers are done.
    Workers::WaitIdle();
    // One from the Succeeded handler and one from the callback, each counted only if it ran off
    // the main thread.
    EXPECT_EQ(onWorker, 2);
}
