#pragma once
#include "engine/net/Http.h"

namespace engine {

/// The rules that answer in place of the network. Any thread.
class HttpScript {
public:
    using Answering = std::function<Http::Reply(const HttpRequest&)>;

    static void Add(std::string_view method, std::string_view urlPrefix, Answering answer);
    /// Nothing when no rule fits.
    static std::optional<Http::Reply> Find(const HttpRequest& request);
};

}  // namespace engine
