#pragma once
#include <functional>
#include <memory>

#include "engine/core/Task.h"
#include "engine/net/Http.h"
#include "sdk/crosspromo/waterfall/Route.h"

namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking {

/// One GET to the server's programming interface, sent once. Made by `std::make_shared`. Main thread only.
class ApiGetRequest : public std::enable_shared_from_this<ApiGetRequest> {
public:
    static constexpr const char* LOGPrefix = "[ApiConnector]";

    bool BlockThread = false;  ///< `SendAsync` returns when all is done

    ApiGetRequest(const std::string& url, const Route& route, engine::HttpHeaders headers = {});
    virtual ~ApiGetRequest() = default;

    bool IsSent() const { return isSent; }
    bool IsDone() const { return isSent && operation.IsDone(); }
    bool HasSucceeded() const { return hasSucceeded; }
    float Progress() const { return call.Progress(); }
    int64_t ResponseCode() const { return Answer().status; }
    std::string Error() const;
    /// Seconds; 0 is none. A negative one throws `std::out_of_range`.
    int Timeout() const { return int(request.timeout); }
    void SetTimeout(int value);

    engine::Task<> SendAsync();
    /// Not called for a request that somebody else has under way. Throws `std::invalid_argument` without a callback.
    void Send(std::function<void(const engine::HttpAnswer&)> requestCallback);
    /// The log says why not.
    bool RequestSucceeded() const;

protected:
    /// Empty until it is done.
    engine::HttpAnswer Answer() const { return IsDone() ? operation.Result() : engine::HttpAnswer(); }

private:
    void Begin(engine::HttpRequest::Deliver deliverOn);
    void Finish();
    static void WarnOfSecondSend();

    engine::HttpRequest request;
    engine::HttpCall call;
    engine::Task<engine::HttpAnswer> operation;
    bool isSent = false;
    bool hasSucceeded = false;
};

}  // namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking
