/*
 * Turns the settings of the ad source into what its requests need: a server address and the names
 * of the ad units to ask for. Both are worked out from the fields on each call, so a changed
 * setting counts from the next call on. A check before the build warns when the production server
 * is switched off.
 */
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceConfigNode.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/logging/Log.h"

using namespace Quorvane::Tools::ConfigurationValidator;

namespace Quorvane::CrossPromo::WaterfallSource {

// The flag wins over a custom address. The result is never empty: an empty custom address falls
// back to production, with a warning on each call.
std::string CrossPromoWaterfallSourceConfigNode::ServiceUrl() const {
    if (useProductionServer) return ProductionServerUrl;
    if (!customServerUrl.empty()) return customServerUrl;
    Log::Warning("Custom server url is empty. Will use production server url instead.");
    return ProductionServerUrl;
}

// Spelled as in GetAdUnitTypeString, so a new name belongs in both. queryForMoreGames adds
// nothing, as that page has its own query.
std::vector<std::string> CrossPromoWaterfallSourceConfigNode::GetSupportedAdUnits() const {
    std::vector<std::string> units;
    if (queryForBanners) units.push_back("banner");
    if (queryForEmbeddedSquare) units.push_back("embedded");
    if (queryForRewarded) units.push_back("rewarded");
    if (queryForInterstitials) units.push_back("interstitial");
    if (queryForInteractiveIcons) units.push_back("interactiveIcons");
    return units;
}

// Goes by the flag alone and warns even when customServerUrl is filled.
std::vector<ValidationResult> CrossPromoWaterfallSourceConfigNode::ValidatePrebuild(const ValidationContext&) const {
    if (useProductionServer) return {};
    return {{ValidationSeverity::Warning,
             "Production server usage is disabled. Ensure you have a valid server URL set up."}};
}

ENUM(EmulatedStore, GooglePlay, AmazonApps, SamsungGalaxy);

DESCRIBE(CrossPromoWaterfallSourceConfigNode, Config::ConfigNode, IPreBuildValidatedDataAsset) {
    FIELDS(useProductionServer, customServerUrl, queryForBanners, queryForEmbeddedSquare, queryForInterstitials,
           queryForRewarded, queryForMoreGames, queryForInteractiveIcons, useDifferentAppIdInEditor,
           applicationIdentifier, editorIdfa, bannerHtmlContainer, emulateTargetStore, emulatedTargetStore);
}

}  // namespace Quorvane::CrossPromo::WaterfallSource
