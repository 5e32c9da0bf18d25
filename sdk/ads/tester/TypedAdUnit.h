#pragma once
#include "sdk/ads/core/IAdUnitController.h"
#include "sdk/crosspromo/provider/IMoreGamesAdResult.h"

namespace Quorvane::Advertisements::TesterGUI {

/// Calls with the ad unit as an `IAdUnitController` of its own results, for panels that know its kind only at run time.
template <class Call>
void WithTypedUnit(IAdUnitControllerBase* unit, const Call& call) {
    const auto tryAs = [&]<class Result>(const Result*) {
        if (auto* typed = dynamic_cast<IAdUnitController<Result>*>(unit)) call(*typed);
    };
    tryAs(static_cast<const IBannerAdResult*>(nullptr));
    tryAs(static_cast<const IInterstitialAdResult*>(nullptr));
    tryAs(static_cast<const IRewardedAdResult*>(nullptr));
    tryAs(static_cast<const CrossPromo::AdvertisementsProvider::IMoreGamesAdResult*>(nullptr));
}

}  // namespace Quorvane::Advertisements::TesterGUI
