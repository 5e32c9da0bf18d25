#pragma once
#include "engine/core/Event.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane {

/// A service that says later whether it could start. The facade waits for it.
class IAsyncCoreService : public ICoreService {
public:
    engine::Event<> WillInitialize, InitializationSucceeded, InitializationFailed, WillDeinitialize, Deinitialized;
};

using IAsyncCoreModule [[deprecated("IAsyncCoreService")]] = IAsyncCoreService;  ///< older name

}  // namespace Quorvane
