/*
 * Adds JSON to a GET request: it asks for JSON in the headers and turns the body of a successful
 * answer into a T. SendAsync and Send leave the sending to the base class and then hand out what
 * Data() reads from the stored answer.
 */
#pragma once
#include "engine/text/Text.h"
#include "sdk/crosspromo/waterfall/ApiGetRequest.h"
#include "sdk/foundation/config/Json.h"

namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking {

/// One that is answered by a T in JSON.
template <class T>
class JsonApiGetRequest : public ApiGetRequest {
public:
    const engine::HttpHeaders RequestHeaders;

    JsonApiGetRequest(const std::string& url, const Route& route,
                      const engine::HttpHeaders& additionalRequestHeaders = {})
        : ApiGetRequest(url, route, AcceptJson(additionalRequestHeaders)),
          RequestHeaders(AcceptJson(additionalRequestHeaders)) {}

    /// Read anew by each call; an empty T without success.
    T Data() const {
        using Serialization::Json::Json;
        return HasSucceeded() ? Json::DeserializeFromString<T>(engine::Text::Decode(Answer().body)) : T();
    }

    // self keeps the request alive during the wait, since Data() needs its answer afterwards.
    engine::Task<T> SendAsync() {
        const auto self = shared_from_this();
        co_await ApiGetRequest::SendAsync();
        co_return Data();
    }
    void Send(std::function<void(const T&)> callback) {
        // Refused before anything is sent, not when the answer arrives.
        if (!callback) throw std::invalid_argument("Cannot be null:callback");
        ApiGetRequest::Send([this, callback](const engine::HttpAnswer&) { callback(Data()); });
    }

private:
    // Static, as the constructor calls it before the base exists. The caller's headers are set
    // last, so their own "accept" takes precedence.
    static engine::HttpHeaders AcceptJson(const engine::HttpHeaders& others) {
        engine::HttpHeaders headers{{"accept", "application/json"}};
        for (const auto& [name, value] : others) headers.Set(name, value);
        return headers;
    }
};

}  // namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking
