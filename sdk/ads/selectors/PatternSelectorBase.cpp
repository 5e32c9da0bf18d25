/*
 * Maps the selector's result type to an ad unit and loads that unit's parameters on the first
 * selection. Parameters given to the constructor are used as they are and don't enter
 * ParameterDict.
 */
#include "sdk/ads/selectors/PatternSelectorBase.h"

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/ads/selectors/ParametersLoader.h"

namespace Quorvane::Advertisements::Selectors {

using CrossPromo::AdUnit;

AdUnit PatternSelectorBase::CrossPromoAdUnit() const {
    if (Serves<IInterstitialAdResult>()) return AdUnit::Interstitial;
    if (Serves<IRewardedAdResult>()) return AdUnit::Rewarded;
    return Serves<IBannerAdResult>() ? AdUnit::Banner : NonLoadedAdUnit;
}

std::string PatternSelectorBase::LogPrefix() const {
    return engine::Format("[PatternSelector : {0}]", CrossPromoAdUnit());
}

engine::Task<> PatternSelectorBase::EnsureConfigLoaded(engine::CancelToken token) {
    if (parameters) co_return;
    const AdUnit adUnit = CrossPromoAdUnit();
    const auto loader = std::make_shared<ParametersLoader>(adUnit);
    // Set before the wait, so a selection that starts meanwhile returns at the check above instead
    // of creating a second loader. It may then find no current player yet.
    parameters = loader;
    co_await loader->EnsureConfigLoaded(token);
    ParameterDict[adUnit] = loader;
    loader->SetCurrentPlayer(loader->DefaultPatternPlayer());
    loader->ParametersChanged.Subscribe([] { parameterDictUpdated.Raise(); });
    parameterDictUpdated.Raise();
}

DESCRIBE(PatternSelectorBase, ISelector) {}

}  // namespace Quorvane::Advertisements::Selectors
