#pragma once
#include "sdk/foundation/web/IWebRequestPayload.h"

namespace Quorvane::WebConfigurator::Testing {

/// The text of a file as the body of a request.
class UploadConfigDiffPayload : public Web::IWebRequestPayload {
public:
    explicit UploadConfigDiffPayload(std::string text) : text(std::move(text)) {}

    std::string Payload() const override { return text; }
    std::string ContentType() const override { return "application/octet-stream"; }
    std::string DefaultMethod() const override { return "POST"; }
    bool AttachToUri() const override { return false; }
    std::optional<std::string> BinaryData() const override { return text; }

private:
    std::string text;
};

}  // namespace Quorvane::WebConfigurator::Testing
