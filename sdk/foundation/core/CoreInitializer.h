#pragma once
#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/IRemoteConfigHandler.h"
#include "sdk/foundation/core/ServiceOrder.h"

namespace Quorvane::Initialization {

/// Finds, orders, starts and stops the services of the facade.
class CoreInitializer {
public:
    bool IsInitialized = false;
    bool IsInitializing = false;
    bool IsDeinitializing = false;
    std::shared_ptr<Quorvane::Config::Config> Config;

    /// Does nothing when the configuration is loaded. One that can't be read counts as empty; false then.
    bool InitializeLocalConfig();

    /// The callback gets the result, whatever goes wrong.
    void Initialize(std::function<void(bool)> callback);
    void Deinitialize(bool clearServiceInstances, std::function<void()> callback);

    /// In order of start; empty while nothing is prepared.
    const std::vector<ICoreService*>& Services() const { return instances; }
    /// What the facade shows as the service of an interface; null when empty.
    ICoreService* Slot(const engine::Type& identifyingType) const;
    const std::shared_ptr<IRemoteConfigHandler>& RemoteConfigHandler() const { return remoteConfigHandler; }

private:
    engine::Task<> Start(std::function<void(bool)> callback);
    engine::Task<> InitializeRemoteConfigHandler();
    bool PrepareServices();
    engine::Task<bool> StartServices();
    engine::Task<> Stop(bool clearServiceInstances, std::function<void()> callback);
    void DropServices(bool clearServiceInstances);

    ServiceList services;  // in order of start
    std::vector<ICoreService*> instances;
    std::unordered_map<const engine::Type*, std::shared_ptr<ICoreService>> slots;
    std::shared_ptr<IRemoteConfigHandler> remoteConfigHandler;
};

}  // namespace Quorvane::Initialization
