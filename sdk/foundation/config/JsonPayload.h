#pragma once
#include <memory>
#include <string>

#include "sdk/foundation/config/Json.h"

namespace Quorvane::Serialization::Json {

/// An object as the JSON body of a web request.
class JsonPayload {
public:
    template <class T>
    static std::shared_ptr<JsonPayload> CreatePostFromObject(const T& payload) {
        return std::make_shared<JsonPayload>(JsonSerializer::Serialize(payload));
    }
    explicit JsonPayload(std::string payload) : payload(std::move(payload)) {}

    std::string Payload() const { return payload; }
    std::string ContentType() const { return "application/json"; }
    std::string DefaultMethod() const { return "POST"; }
    bool AttachToUri() const { return false; }
    /// The text's UTF-8 bytes.
    std::string BinaryData() const { return payload; }

private:
    std::string payload;
};

}  // namespace Quorvane::Serialization::Json
