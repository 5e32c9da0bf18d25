#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/net/Http.h"
#include "sdk/foundation/web/IWebRequestPayload.h"
#include "sdk/foundation/web/KeptRequest.h"

namespace Quorvane::Web {

struct WebResponse {
    std::string Text;     ///< the whole body
    std::string message;  ///< of a failure
    int code = 0;         ///< HTTP status; 0 when no server answered
    bool success = false;
};

/// One HTTP request, sent once and never repeated by itself:
///
///     auto request = std::make_shared<WebRequest>(url, JsonPayload::CreatePostFromObject(report));
///     request->Executed.Subscribe([answered = request.get()] { ... });
///     request->Send();
///
/// It keeps itself until its events have come; a handler that holds it, too, keeps it for ever.
/// The events come on a worker thread unless `DispatchEventsInMainThread` is set.
class WebRequest : public KeptRequest {
public:
    static inline engine::Static<bool> DispatchEventsToMainThreadByDefault = false;

    std::string Url;  ///< without the payload's query
    std::string ContentType, Method;
    int Timeout = 10000;        ///< milliseconds for the whole exchange
    std::string Authorization;  ///< header of that name; empty: none
    bool DispatchEventsInMainThread = DispatchEventsToMainThreadByDefault;
    std::shared_ptr<IWebRequestPayload> Payload;
    std::optional<WebResponse> Response;  ///< nothing until it has finished
    bool Sent = false;
    bool AutomaticDecompression = false;  ///< takes gzip and deflate

    engine::Event<> Succeeded, Failed;  ///< one of them,
    engine::Event<> Executed;           ///< then this one

    explicit WebRequest(std::string url);
    WebRequest(std::string url, std::shared_ptr<IWebRequestPayload> payload);

    std::string FullUrl() const;
    void SetRequestHeader(const std::string& name, const std::string& value) { customHeaders[name] = value; }
    /// `callback` follows `Executed`. Throws `std::invalid_argument` for anything but an http or https address.
    void Send(std::function<void()> callback = {});
    void Abort() { call.Cancel(); }

    bool HasResponse() const { return Response.has_value(); }
    std::optional<std::string> GetResponseHeader(const std::string& name) const;

private:
    engine::HttpHeaders Headers() const;
    void Finish(const engine::HttpAnswer& answer);
    void RaiseEvents();

    std::map<std::string, std::string> customHeaders;
    std::function<void()> callback;
    engine::HttpCall call;
    engine::HttpHeaders responseHeaders;
};

}  // namespace Quorvane::Web
