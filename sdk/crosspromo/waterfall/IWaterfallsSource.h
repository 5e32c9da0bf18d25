#pragma once
#include <functional>
#include <optional>

#include "engine/core/DateTime.h"
#include "engine/core/Task.h"
#include "sdk/crosspromo/core/IAdUnitController.h"
#include "sdk/crosspromo/core/SelectorData.h"
#include "sdk/crosspromo/waterfall/IAdSignature.h"

namespace Quorvane::CrossPromo {

/// Where the ads come from. The settings name the class; the service makes it without arguments. Main thread only.
class IWaterfallsSource {
public:
    using GetAdController = std::function<std::shared_ptr<IAdUnitController>(AdUnit)>;

    virtual ~IWaterfallsSource() = default;

    virtual bool IsInitialized() const = 0;  ///< some ads have come
    virtual void Initialize(GetAdController getAdController) = 0;
    /// `cache`: the last answer is kept in a file and serves when the server can't be reached.
    virtual void PrepareQueueByName(const std::string& queueName, bool cache) = 0;
    virtual void Deinitialize() = 0;
    virtual engine::Task<std::shared_ptr<IAdSignature>> GetSkAdNetworkSignatureAsync(std::string promotedAppId,
                                                                                     AdUnit adUnit,
                                                                                     uint16_t fidelityType) = 0;
    /// Nothing when the queue does not come in time, 30 seconds if not said otherwise.
    virtual engine::Task<std::optional<SelectorData>> GetPatternSelectorDataAsync(
        AdUnit adUnit, std::string queueName, engine::CancelToken token, std::optional<engine::TimeSpan> timeout) = 0;
};

}  // namespace Quorvane::CrossPromo
