/*
 * Carries parameters in the address instead of a body: the finished query is appended to the URL,
 * and the method defaults to GET.
 */
#pragma once
#include <memory>

#include "engine/core/Containers.h"
#include "sdk/foundation/web/IWebRequestPayload.h"

namespace Quorvane::Web {

/// Parameters as the query of the address.
class UrlEncodedPayload : public IWebRequestPayload {
public:
    static std::shared_ptr<UrlEncodedPayload> CreateFromDictionary(
        const engine::Map<std::string, std::string>& parameters);

    std::string Payload() const override { return payload; }
    std::string ContentType() const override { return "application/x-www-form-urlencoded"; }
    std::string DefaultMethod() const override { return "GET"; }
    bool AttachToUri() const override { return true; }
    // No body, as the parameters already travel in the address.
    std::optional<std::string> BinaryData() const override { return {}; }

private:
    // Starts with `?` unless it is empty.
    std::string payload;
};

}  // namespace Quorvane::Web
