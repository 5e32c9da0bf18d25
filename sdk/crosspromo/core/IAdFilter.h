#pragma once
#include "sdk/crosspromo/core/AdFilterArgs.h"

namespace Quorvane::CrossPromo {

/// Says which apps may be offered on this device. The first described class that implements it is used.
class IAdFilter {
public:
    virtual ~IAdFilter() = default;

    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;
    virtual bool CanShowAd(const AdFilterArgs& args) = 0;
    virtual std::string GetIosSchema(const AdFilterArgs& args) = 0;
    virtual bool IsTargetAppNotInstalled(const AdFilterArgs& args) = 0;
    /// Never offered from now on.
    virtual void AddToFilter(const AdFilterArgs& args) = 0;
};

}  // namespace Quorvane::CrossPromo
