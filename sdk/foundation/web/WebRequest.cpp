/*
 * Runs an HTTP exchange from the request's fields to its events. `Send` copies the fields into an
 * engine request and keeps the object alive. The network's callback leads to `Finish`, which
 * stores the response and lets go of the object; `RaiseEvents` then tells the listeners on the
 * chosen thread.
 */
#include "sdk/foundation/web/WebRequest.h"

#include "engine/text/Text.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/web/UrlEncodedPayload.h"

using namespace engine;
using Quorvane::Utility::ThreadUtility;

namespace Quorvane::Web {

// An empty query leaves the address unchanged and makes the method GET.
WebRequest::WebRequest(std::string url) : WebRequest(std::move(url), UrlEncodedPayload::CreateFromDictionary({})) {}

// Members are initialized in the order of their declaration, so the content type and method are
// read before `payload` is moved from. `Payload` must stay declared after them.
WebRequest::WebRequest(std::string url, std::shared_ptr<IWebRequestPayload> payload)
    : Url(std::move(url)),
      ContentType(payload->ContentType()),
      Method(payload->DefaultMethod()),
      Payload(std::move(payload)) {}

std::string WebRequest::FullUrl() const {
    return Payload->AttachToUri() ? Url + Payload->Payload() : Url;
}

HttpHeaders WebRequest::Headers() const {
    HttpHeaders headers;
    if (!ContentType.empty()) headers.Set("Content-Type", ContentType);
    for (const auto& [name, value] : customHeaders) headers.Set(name, value);
    if (!Authorization.empty()) headers.Set("Authorization", Authorization);
    headers.Remove("Content-Length");  // the body's true one is sent
    return headers;
}

void WebRequest::Send(std::function<void()> givenCallback) {
    HttpRequest request;
    request.url = FullUrl();
    request.method = Method;
    request.headers = Headers();
    request.body = Payload->BinaryData();
    // Seconds from milliseconds: 2500 becomes 2.5, and a negative timeout counts as 0.
    request.timeout = std::max(Timeout, 0) / 1000.0;
    request.unpack = AutomaticDecompression;
    request.deliverOn = DispatchEventsInMainThread ? HttpRequest::Deliver::Main : HttpRequest::Deliver::Worker;

    callback = std::move(givenCallback);
    Sent = true;
    Keep();
    try {
        call = Http::Send(std::move(request), [weak = Weak(this)](const HttpAnswer& answer) {
            if (const auto self = weak.lock()) self->Finish(answer);
        });
    } catch (const std::invalid_argument&) {
        // The send was refused, so no `Finish` will come to release the request.
        Release();
        throw;
    }
}

void WebRequest::Finish(const HttpAnswer& answer) {
    responseHeaders = answer.headers;
    WebResponse response;
    response.Text = Text::Decode(answer.body);
    response.code = answer.status;
    // Needs both an answer and a status below 400: 204 succeeds, 404 fails.
    response.success = answer.outcome == HttpAnswer::Outcome::Answered && answer.status < 400;
    if (!response.success)
        response.message = answer.error.empty() ? "HTTP status " + std::to_string(answer.status) : answer.error;
    Response = std::move(response);

    Release();  // a handler may send it again
    // The lambda's `self` keeps the request alive until the main thread runs it, as the kept
    // reference has just been dropped.
    if (DispatchEventsInMainThread)
        ThreadUtility::ExecuteOnMainThread([self = shared_from_this(), this] { RaiseEvents(); });
    else
        RaiseEvents();
}

void WebRequest::RaiseEvents() {
    (Response->success ? Succeeded : Failed).Raise();
    Executed.Raise();
    // Emptied before the call, so a callback that sends again can set a new one.
    if (const auto last = std::exchange(callback, nullptr)) last();
}

std::optional<std::string> WebRequest::GetResponseHeader(const std::string& name) const {
    return responseHeaders.Has(name) ? std::optional(responseHeaders.Get(name)) : std::nullopt;
}

}  // namespace Quorvane::Web
