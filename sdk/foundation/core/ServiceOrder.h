#pragma once
#include <memory>
#include <vector>

#include "sdk/foundation/core/CoreServiceInitializer.h"

namespace Quorvane::Initialization {

using ServiceList = std::vector<std::shared_ptr<CoreServiceInitializer>>;

/// Finds out who starts after whom.
class ServiceOrder {
public:
    /// `configuredIdentities`: all configurable interfaces, also those that nothing implements.
    ServiceOrder(ServiceList services, std::vector<const engine::Type*> configuredIdentities)
        : services(std::move(services)), configuredIdentities(std::move(configuredIdentities)) {}

    /// Whether every declared need is met exactly once; logs those that are not.
    bool CheckRequiredServices() const;
    /// Each service behind those it depends on, else as given. Throws std::runtime_error for a circle.
    ServiceList Sort() const;

private:
    ServiceList FindDependencies(const CoreServiceInitializer& service) const;
    bool CheckRequiredServices(const CoreServiceInitializer& service) const;

    ServiceList services;
    std::vector<const engine::Type*> configuredIdentities;
};

}  // namespace Quorvane::Initialization
