/*
 * Turns an object into JSON text when the payload is made and offers that text to a web request as
 * the body of a POST.
 */
#pragma once
#include <memory>
#include <string>

#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/web/IWebRequestPayload.h"

namespace Quorvane::Serialization::Json {

/// An object as the JSON body of a web request.
class JsonPayload : public Web::IWebRequestPayload {
public:
    template <class T>
    static std::shared_ptr<JsonPayload> CreatePostFromObject(const T& payload) {
        // Serialized once, here: later changes to the object don't reach the request.
        return std::make_shared<JsonPayload>(JsonSerializer::Serialize(payload));
    }
    explicit JsonPayload(std::string payload) : payload(std::move(payload)) {}

    std::string Payload() const override { return payload; }
    std::string ContentType() const override { return "application/json"; }
    std::string DefaultMethod() const override { return "POST"; }
    // The text goes out through `BinaryData`, so the address stays as it is.
    bool AttachToUri() const override { return false; }
    /// The text's UTF-8 bytes.
    std::optional<std::string> BinaryData() const override { return payload; }

private:
    std::string payload;
};

}  // namespace Quorvane::Serialization::Json
