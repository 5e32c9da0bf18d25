/*
 * Joins the general workings of AdUnitController with the interface that callers ask for, adding
 * only the full-screen announcements and a default result.
 */
#pragma once
#include "sdk/ads/core/AdUnitController.h"
#include "sdk/ads/core/IInterstitialController.h"

namespace Quorvane::Advertisements {

/// Ads between two runs.
class InterstitialController : public AdUnitController<IInterstitialAdResult>, public IInterstitialController {
public:
    InterstitialController();

protected:
    std::shared_ptr<IAdResult> GetDefaultResult() const override;
};

}  // namespace Quorvane::Advertisements
