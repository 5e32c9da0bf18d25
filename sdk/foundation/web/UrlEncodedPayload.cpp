/*
 * Turns keys and values into an escaped query string with its leading `?`.
 */
#include "sdk/foundation/web/UrlEncodedPayload.h"

#include "engine/net/Url.h"

using namespace engine;

namespace Quorvane::Web {

std::shared_ptr<UrlEncodedPayload> UrlEncodedPayload::CreateFromDictionary(
    const Map<std::string, std::string>& parameters) {
    auto made = std::make_shared<UrlEncodedPayload>();
    // `a`=`1`, then `b`=`2` gives `?a=1&b=2`; no parameters leave it empty.
    for (const auto& [key, value] : parameters)
        made->payload += (made->payload.empty() ? "?" : "&") + Url::Escape(key) + "=" + Url::Escape(value);
    return made;
}

}  // namespace Quorvane::Web
