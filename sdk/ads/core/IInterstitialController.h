/*
 * Gives interstitial units a type of their own to be cast to.
 */
#pragma once
#include "sdk/ads/core/IAdUnitController.h"

namespace Quorvane::Advertisements {

class IInterstitialController : public virtual IAdUnitController<IInterstitialAdResult> {};

}  // namespace Quorvane::Advertisements
