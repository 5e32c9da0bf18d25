#pragma once
#include <memory>

#include "engine/core/Task.h"
#include "sdk/crosspromo/core/AdUnit.h"
#include "sdk/crosspromo/core/IAdInfo.h"

namespace Quorvane::CrossPromo {

/// Reports that an ad has been seen. Every described class that implements this is made once by the service.
class IImpressionTarget {
public:
    virtual ~IImpressionTarget() = default;

    virtual int32_t Priority() const = 0;  ///< the highest is asked first, until one answers true
    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;
    /// To the ad's own addresses.
    virtual engine::Task<bool> ExecuteImpression(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) = 0;
    virtual engine::Task<bool> ExecuteImpression(std::shared_ptr<IAdInfo> adInfo,
                                                 std::vector<std::string> impressionEndpoints) = 0;
    /// `processUrls`: they still lack what the ad's tracking events put in.
    virtual engine::Task<bool> ExecuteImpression(std::shared_ptr<IAdInfo> adInfo,
                                                 std::vector<std::string> impressionEndpoints, bool processUrls) = 0;
};

}  // namespace Quorvane::CrossPromo
