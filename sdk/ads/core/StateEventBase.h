#pragma once
#include "engine/core/Object.h"
#include "sdk/ads/core/IAdUnitProvider.h"

namespace Quorvane::Advertisements {

/// Base of every provider: holds its state and tells of it. Main thread.
class StateEventBase : public IAdUnitProvider, public engine::Object {
public:
    AdState State() const override { return state; }

protected:
    /// Tells everybody at once, also when the state stays the same.
    void SetState(AdState newState);
    void SetStateWithoutNotify(AdState newState);

private:
    void LogChange(AdState newState) const;

    AdState state = AdState::PreInitialization;
};

}  // namespace Quorvane::Advertisements
