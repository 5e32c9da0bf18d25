#pragma once
#include <functional>

namespace Quorvane::WebConfigurator::Fallback {

/// A remote value can keep all phones away from the configuration server.
class ConfigHandlerFirebaseFallback {
public:
    static constexpr const char* FirebaseRemoteConfigParameterName = "ENABLE_HALVORN_REMOTE_CONFIG";

    /// Calls `send` once it is known that the server may be asked, else never.
    static void SendIfAllowed(std::function<void()> send);
};

}  // namespace Quorvane::WebConfigurator::Fallback
