#pragma once
#include <functional>

namespace Quorvane::Initialization {

/// Brings remote patches of the configuration in. The facade makes the one that the configuration names, starts it
/// before the services and stops it after them.
class IRemoteConfigHandler {
public:
    virtual ~IRemoteConfigHandler() = default;

    /// Whether the facade may wait for the callback before it starts the services.
    virtual bool IsAwaitable() const = 0;
    virtual void Initialize(std::function<void()> configDownloadedCallback) = 0;
    /// The callback must come.
    virtual void Deinitialize(std::function<void()> callback) = 0;
};

}  // namespace Quorvane::Initialization
