#pragma once
#include <memory>
#include <string>
#include <vector>

#include "sdk/crosspromo/core/IAd.h"
#include "sdk/crosspromo/core/WaterfallEntry.h"

namespace Quorvane::CrossPromo {

/// Makes the ads of one unit. Main thread only.
class IAdUnitController {
public:
    virtual ~IAdUnitController() = default;

    virtual bool IsAvailable() const = 0;
    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;
    /// Null without any.
    virtual std::shared_ptr<IAd> GetAdForPlacement(const std::string& placement) = 0;
    virtual void SetWaterfallsData(std::vector<WaterfallEntry> entries) = 0;
    /// Looks for a downloaded one, and may start downloads.
    virtual bool IsAdAvailableForPlacement(const std::string& placement) = 0;
    /// The ad in front has been seen.
    virtual void AdvanceQueue(const std::string& placement) = 0;
};

}  // namespace Quorvane::CrossPromo
