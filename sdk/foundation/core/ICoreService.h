#pragma once

namespace Quorvane {

/// What the facade asks of every service.
class ICoreServiceBase {
public:
    virtual ~ICoreServiceBase() = default;

    /// True while the service is started.
    virtual bool IsInitialized() const = 0;
    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;
};

/// The mark of a service. Every service interface derives it; classes derive `CoreService` or `AsyncCoreService`.
class ICoreService : public ICoreServiceBase {};

// Older names.
using ICoreModuleBase [[deprecated("ICoreServiceBase")]] = ICoreServiceBase;
using ICoreModule [[deprecated("ICoreService")]] = ICoreService;

}  // namespace Quorvane
