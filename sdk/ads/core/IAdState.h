#pragma once
#include "engine/core/Event.h"
#include "sdk/ads/core/AdState.h"

namespace Quorvane::Advertisements {

/// What has a state: an ad unit or one of its providers.
class IAdState {
public:
    engine::Event<AdState> StateChanged;  ///< also when the same state is set again

    virtual ~IAdState() = default;
    virtual AdState State() const = 0;
};

}  // namespace Quorvane::Advertisements
