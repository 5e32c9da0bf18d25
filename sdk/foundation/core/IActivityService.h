#pragma once
#include <concepts>
#include <functional>

#include "sdk/foundation/core/IAsyncCoreService.h"

namespace Quorvane {

/// Brackets long work: the player sees that something is going on until as many exits as entries have come.
class IActivityService : public IAsyncCoreService {
public:
    using Callback = std::function<void(bool succeeded)>;

    virtual bool IsEntered() const = 0;
    /// The callback comes when the activity is shown.
    virtual void Enter(bool withTransition, Callback callback) = 0;
    /// The callback comes when the activity is over; false without an entry.
    virtual void Exit(bool withTransition, Callback callback) = 0;

    void Enter(Callback callback = {}) { Enter(false, std::move(callback)); }
    // Not for functions, which turn into bools.
    void Enter(std::same_as<bool> auto withTransition) { Enter(withTransition, {}); }
    void Exit(Callback callback = {}) { Exit(false, std::move(callback)); }
    void Exit(std::same_as<bool> auto withTransition) { Exit(withTransition, {}); }
};

}  // namespace Quorvane
