#pragma once
#include <memory>

#include "engine/core/Task.h"
#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/core/IAdInfo.h"

namespace Quorvane::CrossPromo {

/// Does what a tap on an ad is for. Every described class that implements this is made once by the service.
class IClickTarget {
public:
    virtual ~IClickTarget() = default;

    virtual int32_t Priority() const = 0;  ///< the highest is asked first, until one answers true
    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;
    virtual engine::Task<bool> ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) = 0;
    /// On one app of a page with several.
    virtual engine::Task<bool> ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo, std::string appId,
                                            std::vector<std::string> trackingEndpoints) = 0;
};

}  // namespace Quorvane::CrossPromo
