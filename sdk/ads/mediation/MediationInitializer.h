#pragma once
#include <functional>

#include "sdk/privacy_analytics/business_logic/MainMediation.h"

namespace Quorvane::Advertisements::Mediation {

/// Starts the outside mediation once, after the player's consents are known and the attribution runs. Main thread.
class MediationInitializer {
public:
    /// In every impression record of the mediation; others know it by this name.
    static constexpr const char* MediationName = BusinessLogic::MainMediationName;

    static bool IsMediationInitialized();
    /// The callback runs once the mediation has started: at once when it has, else in the order of the calls.
    static void EnsureMediationIsInitialized(std::function<void()> callback = {});
};

}  // namespace Quorvane::Advertisements::Mediation
