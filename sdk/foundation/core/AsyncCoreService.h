#pragma once
#include <functional>

#include "engine/core/Ref.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/IAsyncCoreService.h"

namespace Quorvane {

/// Base of a service that reports its start and stop later, on the main thread. `Interface` derives IAsyncCoreService.
template <class Interface = IAsyncCoreService>
class AsyncCoreService : public Interface, public engine::Object {
public:
    bool IsInitialized() const final { return isInitialized; }
    void Initialize() final {
        if (isInitialized) return detail::WarnOfStart(*this);
        this->WillInitialize.Raise();
        OnInitialize([self = engine::Ref(this)](bool succeeded) {
            if (self) self->FinishInitialize(succeeded);
        });
    }
    /// Also answers when the service is stopped already, so that nobody waits in vain.
    void Deinitialize() final {
        if (!isInitialized) {
            detail::WarnOfStop(*this);
            return FinishDeinitialize();
        }
        this->WillDeinitialize.Raise();
        OnDeinitialize([self = engine::Ref(this)] {
            if (self) self->FinishDeinitialize();
        });
    }

protected:
    virtual void OnInitialize(std::function<void(bool succeeded)> callback) = 0;
    virtual void OnDeinitialize(std::function<void()> callback) = 0;

private:
    void FinishInitialize(bool succeeded) {
        isInitialized = succeeded;
        (succeeded ? this->InitializationSucceeded : this->InitializationFailed).Raise();
    }
    void FinishDeinitialize() {
        isInitialized = false;
        this->Deinitialized.Raise();
    }

    bool isInitialized = false;
};

/// Older name.
template <class Interface = IAsyncCoreService>
using AsyncCoreModule [[deprecated("AsyncCoreService")]] = AsyncCoreService<Interface>;

}  // namespace Quorvane
