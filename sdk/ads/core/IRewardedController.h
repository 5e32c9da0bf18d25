/*
 * Gives rewarded units a type of their own to be cast to.
 */
#pragma once
#include "sdk/ads/core/IAdUnitController.h"

namespace Quorvane::Advertisements {

class IRewardedController : public virtual IAdUnitController<IRewardedAdResult> {};

}  // namespace Quorvane::Advertisements
