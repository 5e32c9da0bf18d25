#pragma once
#include <optional>
#include <string>

namespace Quorvane::Web {

/// What a web request carries: in its address, or as its body.
class IWebRequestPayload {
public:
    virtual ~IWebRequestPayload() = default;

    virtual std::string Payload() const = 0;
    virtual std::string ContentType() const = 0;
    virtual std::string DefaultMethod() const = 0;
    /// Whether `Payload` follows the address.
    virtual bool AttachToUri() const = 0;
    /// The bytes of the body; nothing for a request without one.
    virtual std::optional<std::string> BinaryData() const = 0;
};

}  // namespace Quorvane::Web
