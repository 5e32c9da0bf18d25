#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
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

    /// Does nothing when the configuration is loaded. Readers of one that can't be read get an empty one.
    void InitializeLocalConfig();

    /// The callback gets the result, whatever goes wrong.
    void Initialize(std::function<void(bool)> callback);
    void Deinitialize(bool clearServiceInstances, std::function<void()> callback);

    /// In order of start; empty while nothing is prepared.
    const std::vector<ICoreService*>& Services() const { return instances; }
    /// The facade's place for the service of an interface, given by its full name: a pointer to that interface or null.
    void* Slot(std::string_view identifyingType) const;
    const std::shared_ptr<IRemoteConfigHandler>& RemoteConfigHandler() const { return remoteConfigHandler; }

private:
    engine::Task<> Start(std::function<void(bool)> callback);
    engine::Task<> InitializeRemoteConfigHandler();
    bool PrepareServices();
    engine::Task<bool> StartServices();
    engine::Task<> Stop(bool clearServiceInstances, std::function<void()> callback);
    engine::Task<> StopServices();
    void ReportChangedConfig() const;
    void DropServices(bool clearServiceInstances);

    ServiceList services;  // in order of start
    std::vector<ICoreService*> instances;
    std::map<std::string, std::shared_ptr<void>, std::less<>> slots;  // by interface; they also hold what was shut down
    std::shared_ptr<IRemoteConfigHandler> remoteConfigHandler;
    bool isConfigReadable = false;
};

}  // namespace Quorvane::Initialization
