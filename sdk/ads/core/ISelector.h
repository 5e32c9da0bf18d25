#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "sdk/ads/core/IAdUnitProvider.h"

namespace Quorvane::Advertisements {

using AdUnitProviders = std::vector<std::shared_ptr<IAdUnitProvider>>;

/// Chooses which provider serves an ad unit's next request. The settings name the class for each unit; main thread.
class ISelector {
public:
    const engine::Type* AdResultType = nullptr;  ///< the kind of ad it chooses for; set by its maker

    virtual ~ISelector() = default;

    /// One of the providers or none. `immediate` asks for an answer without waiting. Cancelling ends what was begun for
    /// it. Whoever waits for the answer keeps the selector alive.
    virtual engine::Task<std::shared_ptr<IAdUnitProvider>> SelectProvider(AdUnitProviders providers,
                                                                          std::string placement, bool immediate,
                                                                          engine::CancelToken cancellationToken) = 0;
    /// Hears of every finished show of the unit.
    virtual void OnFinished(const IAdResult& result) = 0;
};

}  // namespace Quorvane::Advertisements
