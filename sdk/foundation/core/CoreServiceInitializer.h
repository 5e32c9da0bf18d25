#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Types.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane {
class IAsyncCoreService;
class PropertyTree;
}  // namespace Quorvane

namespace Quorvane::Initialization {

/// A service that another one has declared by name.
struct ServiceName {
    std::string name;
    const engine::Type* type;  ///< null when nobody knows the name
};

/// Creates, starts and stops one service.
class CoreServiceInitializer {
public:
    /// For a service class.
    static CoreServiceInitializer ForType(const engine::Type& serviceType);
    /// For a service interface whose implementation the configuration names.
    static CoreServiceInitializer ForConfigurableType(const engine::Type& interface, const PropertyTree& config);

    const engine::Type* ServiceType = nullptr;  ///< null when the interface has no implementation
    const engine::Type* ServiceIdentifyingType = nullptr;
    std::shared_ptr<ICoreService> ServiceInstance;
    bool wasAskedToStart = false;

    std::vector<ServiceName> RequiredServices;
    bool hasRequiredServices = false;  ///< it has said what it needs; else it needs all configurable services
    std::vector<ServiceName> InitializeAfterServices;

    bool CanCreateInstance() const { return ServiceType != nullptr; }
    bool FailCoreInitializationOnServiceInitializationFail() const;
    /// Whether a dependency on `type` means this service.
    bool Matches(const engine::Type* type) const;
    /// For error lines.
    std::string Describe() const;

    void CreateServiceInstance();
    /// Whether it could start. Its errors are logged.
    engine::Task<bool> InitializeService();
    engine::Task<> DeinitializeService();

private:
    CoreServiceInitializer(const engine::Type& identifyingType, const engine::Type* serviceType, const char* kind);
    void ReadDependencies();
    engine::Task<bool> InitializeAsyncService(IAsyncCoreService& service);

    const char* kind;
};

}  // namespace Quorvane::Initialization
