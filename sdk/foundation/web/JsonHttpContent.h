#pragma once
#include "engine/net/Http.h"
#include "sdk/foundation/config/Json.h"

namespace Quorvane::Serialization::Json {

/// An object as the JSON body of an HTTP request.
class JsonHttpContent {
public:
    template <class T>
    explicit JsonHttpContent(const T& jsonObject) : text(Json::SerializeToString(jsonObject)) {}

    void PutInto(engine::HttpRequest& request) const {
        request.headers.Set("Content-Type", "application/json");
        request.body = text;
    }

private:
    std::string text;
};

}  // namespace Quorvane::Serialization::Json
