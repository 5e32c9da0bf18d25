/*
 * Sends one GET request and keeps its answer, either as a coroutine or with a callback. Both ways
 * start the call in Begin, which makes the task that IsDone and Answer read, and end in Finish,
 * which settles HasSucceeded. A second send starts nothing and logs a warning.
 */
#include "sdk/crosspromo/waterfall/ApiGetRequest.h"

#include <thread>

#include "sdk/foundation/logging/Log.h"

using engine::HttpAnswer;
using engine::HttpRequest;

namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking {

ApiGetRequest::ApiGetRequest(const std::string& url, const Route& route, engine::HttpHeaders headers) {
    // The slash is added whatever the url ends with: "base" and a route "ads" give "base/ads".
    request.url = url + "/" + route.Build();
    request.headers = std::move(headers);
    request.timeout = 0;
}

void ApiGetRequest::SetTimeout(int value) {
    if (value < 0) throw std::out_of_range("value");
    request.timeout = value;
}

std::string ApiGetRequest::Error() const {
    const HttpAnswer answer = Answer();
    // An error status goes before the answer's own error text: 404 gives "HTTP status 404", while
    // 200 gives `answer.error`.
    return answer.status >= 400 ? "HTTP status " + std::to_string(answer.status) : answer.error;
}

void ApiGetRequest::Begin(HttpRequest::Deliver deliverOn) {
    const engine::Completion<HttpAnswer> completion;
    request.deliverOn = deliverOn;
    call = engine::Http::Send(request, [completion](const HttpAnswer& answer) { completion.Set(answer); });
    operation = completion.GetTask();
    // Set last, when `operation` is there for IsDone() to ask. If sending throws, the request
    // still counts as unsent.
    isSent = true;
}

void ApiGetRequest::Finish() {
    // RequestSucceeded logs the failures itself, so success is all that is left to log here.
    hasSucceeded = RequestSucceeded();
    if (hasSucceeded)
        Log::InfoFormat("{0} Api get request succeeded with code {1}. Full Url: {2}.", LOGPrefix, ResponseCode(),
                        request.url);
}

void ApiGetRequest::WarnOfSecondSend() {
    Log::WarningFormat("{0} Request has already been sent. To see if the request has been finished check {1} property.",
                       LOGPrefix, "IsDone");
}

engine::Task<> ApiGetRequest::SendAsync() {
    // Keeps the request alive until the answer is there, even if the caller drops it.
    const auto self = shared_from_this();
    if (IsSent()) {
        WarnOfSecondSend();
        co_return;
    }
    if (BlockThread) {
        Begin(HttpRequest::Deliver::Worker);  // this thread would wait for itself
        while (!IsDone()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    } else {
        Begin(HttpRequest::Deliver::Main);
        co_await operation;
    }
    Finish();
}

void ApiGetRequest::Send(std::function<void(const HttpAnswer&)> requestCallback) {
    if (!requestCallback) throw std::invalid_argument("Cannot be null:requestCallback");
    if (IsSent()) {
        WarnOfSecondSend();
        // A finished request gives its stored answer at once, without a new call.
        if (IsDone()) requestCallback(Answer());
        return;
    }
    Begin(HttpRequest::Deliver::Main);
    operation.WhenEnded([self = shared_from_this(), requestCallback] {
        // Goes before the callback, which may already ask HasSucceeded().
        self->Finish();
        requestCallback(self->Answer());
    });
}

bool ApiGetRequest::RequestSucceeded() const {
    if (!IsDone()) {
        Log::ErrorFormat("{0} Request has not finished yet.", LOGPrefix);
        return false;
    }
    switch (Answer().outcome) {
        case HttpAnswer::Outcome::Answered:
            // An answer alone is not success: 204 or 302 passes, 404 or 500 is logged and falls
            // through to false.
            if (ResponseCode() < 400) return true;
            Log::ErrorFormat(
                "{0} The request succeeded in communicating with the server, but received an error defined by "
                "connection protocol. Error: {1}.",
                LOGPrefix, Error());
            break;
        case HttpAnswer::Outcome::Refused:
        case HttpAnswer::Outcome::SaveFailed:
            Log::ErrorFormat(
                "{0} The request succeeded in communicating with the server, but encountered an error while processing "
                "the data. Error: {1}.",
                LOGPrefix, Error());
            break;
        default:
            Log::ErrorFormat("{0} A connection error occured during a network call. Error: {1}", LOGPrefix, Error());
    }
    return false;
}

}  // namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking
