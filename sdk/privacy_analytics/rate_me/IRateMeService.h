#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::RateMe {

/// Asks the player for a review in the store.
class IRateMeService : public ICoreService {
public:
    engine::Event<> ReviewFlowFinished;

    virtual void LaunchReviewFlow() = 0;
    /// The callback runs once, when the next flow has finished.
    virtual void LaunchReviewFlow(std::function<void()> callback) = 0;
};

}  // namespace Quorvane::RateMe
