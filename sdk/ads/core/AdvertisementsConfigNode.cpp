/*
 * Looks up the settings of one ad unit and describes the settings types to the engine, field by
 * field.
 */
#include "sdk/ads/core/AdvertisementsConfigNode.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/MediationProviderSourceSelectorAttribute.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Advertisements::Configuration {

AdvertisementsAdUnitConfiguration AdvertisementsConfigNode::GetConfigForAdUnit(const engine::Type& adResultType) const {
    const auto found =
        std::ranges::find(adUnitConfigs, adResultType.name, &AdvertisementsAdUnitConfiguration::adUnitResultType);
    // Returns a copy, so changing it does not change the node.
    if (found != adUnitConfigs.end()) return *found;
    Log::InfoFormat("[AdvertisementsConfigNode] No config found for {0}, default will be used.", adResultType.name);
    // A missing entry is no error here, unlike in `GetSelectorTypeForAdUnit`. The result has empty
    // names but the default switches.
    return {};
}

bool AdvertisementsConfigNode::HasExplicitMediationProviderSource() const {
    // A name of nothing but spaces, tabs or line ends counts as not set.
    return mediationProviderSource.find_first_not_of(" \t\r\n") != std::string::npos;
}

DESCRIBE(AdvertisementsAdUnitConfiguration) {
    FIELDS(adUnitName, adUnitResultType, selectorType, autoPrepare, autoPrepareOnFinished, autoRetryOnPrepareFailed);
}
DESCRIBE(AdvertisementsConfigNode, Quorvane::Config::ConfigNode) {
    // `initializeTypesRun` is left out of the description; a new field has to be added to it by
    // hand.
    FIELDS(adUnitConfigs, bannerRefreshTimeMs, timeoutPrepareAfterMs, timeoutShowPrepareAfterMs,
           useDummyProvidersOnDevice);
    FIELD(mediationProviderSource).With(MediationProviderSourceSelectorAttribute());
    FIELDS(enableSelectorLocking, destroyBannersOnFocusLost, debugProviderStateChanges);
}

}  // namespace Quorvane::Advertisements::Configuration
