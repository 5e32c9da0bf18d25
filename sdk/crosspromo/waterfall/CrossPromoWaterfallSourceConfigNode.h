/*
 * Holds the settings of the ad source with their defaults, next to the production address and the
 * server's routes. Other code gets the node from the config by its key, then reads the public
 * fields or the methods that derive a value from them. With the defaults, requests go to the
 * production server and ask for five kinds of ad unit.
 */
#pragma once
#include "sdk/foundation/core/ConfigurationValidator.h"

namespace Quorvane::CrossPromo::WaterfallSource {

/// The store that the app pretends to come from.
enum class EmulatedStore : int32_t { GooglePlay, AmazonApps, SamsungGalaxy };

class CrossPromoWaterfallSourceConfigNode : public Config::ConfigNode,
                                            public Tools::ConfigurationValidator::IPreBuildValidatedDataAsset {
public:
    // The lookup in the config and Key() share this constant, so the two can't drift apart.
    static constexpr const char* ConfigNodeKey = "CrossPromoWaterfallSourceConfigNode";
    static constexpr const char* ProductionServerUrl = "https://crosspromo.example.org";
    static constexpr const char* QueueApiRoute = "/api/runtime/queue";
    static constexpr const char* MoreGamesApiRoute = "/api/runtime/MoreGamesQueue";
    static constexpr const char* SkAdNSignatureApiRoute = "api/get-skad-signature";
    static constexpr const char* WhitelistsApiRoute = "api/Whitelists/{productId}";

    bool useProductionServer = true;
    std::string customServerUrl;  ///< otherwise
    bool queryForBanners = true, queryForEmbeddedSquare = true, queryForInterstitials = true, queryForRewarded = true;
    bool queryForMoreGames = false;
    bool queryForInteractiveIcons = true;
    bool useDifferentAppIdInEditor = false;                           ///< for the configuration tools
    std::string applicationIdentifier;                                ///< for the configuration tools
    std::string editorIdfa = "00000000-0000-0000-0000-000000000001";  ///< no longer read
    /// The page around pictures.
    std::string bannerHtmlContainer = "https://assets.example.org/templates/banner-container.html";
    // GetPlatformID heeds it in the editor too, while among debug builds it does so only on
    // Android.
    bool emulateTargetStore = false;  ///< in debug builds
    EmulatedStore emulatedTargetStore = EmulatedStore::GooglePlay;

    std::string Key() const override { return ConfigNodeKey; }
    std::string ServiceUrl() const;
    // The same server as for the queue, with the same fallback when the custom address is empty;
    // only the route differs.
    std::string MoreGamesServiceUrl() const { return ServiceUrl(); }
    /// The enabled units as the server calls them.
    std::vector<std::string> GetSupportedAdUnits() const;
    std::vector<Tools::ConfigurationValidator::ValidationResult> ValidatePrebuild(
        const Tools::ConfigurationValidator::ValidationContext& context) const override;
};

}  // namespace Quorvane::CrossPromo::WaterfallSource
