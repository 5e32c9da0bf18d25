#pragma once
#include "engine/core/Object.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane {

namespace detail {
void WarnOfStart(const engine::Object& service);
void WarnOfStop(const engine::Object& service);
}  // namespace detail

/// Base of a service that is started when `Initialize` returns. `Interface` is what it is looked up by:
///
///     class AssetsService : public CoreService<IAssetsService> { ... };
///     DESCRIBE(AssetsService, IAssetsService) {
///         MARK(RequiredServicesAttribute{"Quorvane.Engine.IHostComponentService"});
///     }
///
/// A service that is looked up by its own class derives `CoreService<>` and is described with ICoreService.
template <class Interface = ICoreService>
class CoreService : public Interface, public engine::Object {
public:
    bool IsInitialized() const final { return isInitialized; }
    /// An error of the start work comes out; the service stays stopped then.
    void Initialize() final {
        if (isInitialized) return detail::WarnOfStart(*this);
        OnInitialize();
        isInitialized = true;
    }
    void Deinitialize() final {
        if (!isInitialized) return detail::WarnOfStop(*this);
        OnDeinitialize();
        isInitialized = false;
    }

protected:
    virtual void OnInitialize() = 0;
    virtual void OnDeinitialize() = 0;

private:
    bool isInitialized = false;
};

/// Older name.
template <class Interface = ICoreService>
using CoreModule [[deprecated("CoreService")]] = CoreService<Interface>;

}  // namespace Quorvane
