#pragma once
#include "sdk/ads/core/IAdUnitController.h"

namespace Quorvane::Advertisements {

/// Stays on the screen until it is hidden.
class IBannerController : public virtual IAdUnitController<IBannerAdResult> {
public:
    virtual void Hide() = 0;
    virtual void Destroy() = 0;
};

}  // namespace Quorvane::Advertisements
