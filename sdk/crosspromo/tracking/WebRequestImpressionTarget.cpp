/*
 * Tries each impression address with a single request and reports whether it was heard. `Call`
 * filters blank addresses, `Ask` sends the request, and `ErrorOf` judges the answer, where an
 * empty text means success. A false from here can lead to the address being called again by the
 * next target.
 */
#include "sdk/crosspromo/tracking/WebRequestImpressionTarget.h"

#include "engine/core/Describe.h"
#include "engine/net/Http.h"
#include "sdk/foundation/logging/Log.h"

using engine::HttpAnswer;

namespace Quorvane::CrossPromo {

static constexpr double TimeoutSeconds = 10;

// The redirect has to be tested first, since its outcome is `Refused` and would otherwise count as
// an error. A refused 302 gives 302 / 100 = 3 and so no error; an answered 404 gives "HTTP status
// 404", an answered 204 nothing.
static std::string ErrorOf(const HttpAnswer& answer) {
    // A redirect that isn't followed: the tracker has counted, and the next target would call it again.
    if (answer.outcome == HttpAnswer::Outcome::Refused && answer.status / 100 == 3) return "";
    if (answer.outcome != HttpAnswer::Outcome::Answered) return answer.error;
    return answer.status >= 400 ? "HTTP status " + std::to_string(answer.status) : "";
}

static engine::Task<HttpAnswer> Ask(const std::string& url) {
    return engine::Http::Fetch({.url = url, .timeout = TimeoutSeconds});
}

engine::Task<bool> WebRequestImpressionTarget::Call(std::string url) {
    // `npos` means that no other character was found, which holds for an empty text, too.
    if (url.find_first_not_of(" \t\r\n\f\v") == url.npos) {
        Log::Warning("[CP] Skipping null, empty, or whitespace impression URL.");
        co_return false;
    }
    try {
        const HttpAnswer answer = co_await Ask(url);
        const std::string error = ErrorOf(answer);
        if (error.empty())
            Log::InfoFormat("[CP] Impression tracking link fired -> {0}", url);
        else
            Log::WarningFormat("[CP] Impression tracking failed -> URL: {0}, Error: {1}", url, error);
        co_return error.empty();
    } catch (const std::exception& error) {
        Log::ErrorFormat("[CP] Exception during impression tracking for URL: {0}, Error: {1}", url, error.what());
        co_return false;
    }
}

DESCRIBE(WebRequestImpressionTarget, IImpressionTarget) {}

}  // namespace Quorvane::CrossPromo
